import type { Id } from '@/utils/loose'
import { getPageBaseUrl } from '@/utils/page'

/** What an invitation link tells the invited one. */
export interface Invitation {
  /** Name of the role that is offered. */
  title: string
  roleId: Id
  inviteName: string
  /** The place to work at; missing when the role is one of the inviter's own staff. */
  projectId?: Id
  proTitle?: string
  /** Who decides about the application. */
  mobile?: string
  /** 1: a site boss invites truck drivers. */
  inviteRole?: 1
}

/** Values are encoded with `escape`, the only encoding that every version of the app reads. */
export function invitationLink(invitation: Invitation) {
  const pairs = Object.entries(invitation).filter(([, value]) => (value ?? '') !== '')
  return `${getPageBaseUrl()}common/share?${pairs.map(([name, value]) => `${name}=${escape(String(value))}`).join('&')}`
}

/** The invitation in the query of the page that its link opens. */
export const readInvitation = (query: Record<string, string>) =>
  Object.fromEntries(Object.entries(query).map(([name, value]) => [name, unescape(value)])) as {
    [Field in keyof Invitation]?: string
  }
