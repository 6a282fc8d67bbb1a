import { colouredText } from '@/components/sheets/colouredText'
import { isRole, Role } from '@/utils/roles'
import type { readInvitation } from './invitation'

type Invitation = ReturnType<typeof readInvitation>

const marked = (text = '') => ({ text, colour: 'main' as const })

/** What the invited person reads in his browser. */
export function landingText({ title = '', roleId = '', inviteName, inviteRole, proTitle }: Invitation) {
  const name = marked(inviteName)
  if (isRole(roleId, Role.diggerDriver)) return colouredText(name, ' 正在邀请您成为挖机司机 ，请您确认。')
  if (isRole(roleId, Role.diggerAdmin)) return colouredText(name, ' 正在邀请您成为挖机管理员 ，请您确认。')
  const isToFleet = title === '泥头车司机' || (isRole(roleId, Role.diggerBoss) && title === '挖机司机')
  if (!isRole(inviteRole, Role.siteBoss) && isToFleet)
    return colouredText(name, ' 正在邀请您加入他的车队，请您确认。')
  return colouredText(name, ' 正在邀请您加入', marked(proTitle), ' 的', marked(title), ' ，请您确认。')
}

/** What the invited person reads in the app before he confirms. */
export function confirmationText({ title = '', inviteName, inviteRole, proTitle }: Invitation) {
  const name = marked(inviteName)
  const isToFleet = ['泥头车司机', '挖机管理员', '挖机司机'].includes(title)
  if (!inviteRole && isToFleet) return colouredText(name, '正在邀请您加入他的车队，请您确认。')
  return colouredText(name, '正在邀请您加入', marked(proTitle), '的', marked(title), '，请您确认。')
}

/** What the user's own invitation would say. */
export function previewText({ title = '', roleId = '', inviteName, proTitle }: Invitation) {
  const name = marked(inviteName)
  const isToFleet = title === '泥头车司机' || (isRole(roleId, Role.diggerBoss) && title === '挖机司机')
  if (isToFleet) return colouredText(name, '正在邀请您加入他的车队，请您确认。')
  return colouredText(name, '正在邀请您加入', marked(proTitle), '的', marked(title), '，请您确认。')
}

/** An invitation to join a person rather than a place has the app's name as its title. */
export const invitationTitle = (
  { roleId = '', proTitle = '', inviteName = '' }: Invitation,
  withoutPlace: string[],
) => `${withoutPlace.includes(roleId) ? 'Terravo' : proTitle}(${inviteName})`
