import type { JoinApplication } from '@/api/endpoints/common'
import { is, listOf } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'
import { pictureOf, type Card } from '../cards/card'

const sources: Record<string, string> = { app: 'APP', web: 'Web', userback: '用户后台' }
const otherTitles: Record<string, string> = {
  [Role.diggerBoss]: '挖机老板',
  [Role.diggerAdmin]: '挖机管理员',
}
const pictures: Record<string, string> = {
  [Role.carBoss]: 'carboss',
  [Role.siteAdmin]: 'siteadmin',
  [Role.diggerDriver]: 'digmachine',
  [Role.diggerBoss]: 'diggerBoss',
}

/** The bosses who decide only about some roles; those of a place decide about all. */
const ownStaff: Record<number, number[]> = {
  [Role.carBoss]: [Role.driver],
  [Role.diggerBoss]: [Role.diggerDriver, Role.diggerAdmin],
}

export const decides = (role: number, { userrole_id_FK }: JoinApplication) =>
  isRole(role, Role.siteBoss, Role.oilBoss, Role.placeBoss, Role.wareBoss) ||
  !!ownStaff[role]?.some((staff) => is(userrole_id_FK, staff))

/** The site, station, yard or dumping site applied to; a boss may be asked without one. */
export const placeOf = ({ building_project, oil_project, material_project, muck_place }: JoinApplication) =>
  building_project || oil_project || material_project || muck_place || undefined

const roleOf = ({ user_role, userrole_id_FK }: JoinApplication) => user_role?.id ?? userrole_id_FK

function approverPart({ approval_step: steps }: JoinApplication, selectedRole: number) {
  const shown = selectedRole === Role.driver ? listOf(steps).some(({ user }) => user) : steps
  return shown ? `${steps?.[0]?.user?.username ?? ''}的` : ''
}

/** The card of an application. Site bosses get a variant with a picture for one that names no site. */
export function describeJoin(application: JoinApplication, selectedRole: number): Card {
  const { user, user_related, user_role, userrole_id_FK, notes, create_time, from } = application
  const place = placeOf(application)
  const people = [user?.username, user_related?.username].filter(Boolean).join(' ')
  const name = { text: people, colour: 'main' } as const
  const title = user_role?.title || otherTitles[userrole_id_FK ?? ''] || '车队司机'
  const role = approverPart(application, selectedRole) + title
  const source = from && (sources[from] ?? '运营后台')
  const facts: Card['facts'] = [['附言：', notes]]

  if (!place && selectedRole === Role.siteBoss) {
    return {
      head: [`${role} `, name, ' 申请加入 '],
      subtitle: [create_time, source && `来源：${source}`].filter(Boolean).join(' '),
      picture: pictureOf(user, pictures[roleOf(application) ?? '']),
      facts,
    }
  }
  if (place) facts.unshift(['申请项目：', place.title])
  facts.push(['申请时间：', create_time])
  if (source) facts.push(['来源：', source])
  return { head: [name, ` 申请成为 ${role}`], facts }
}

/** The application for which the boss chooses sites, as the parent's site choice needs it. */
export interface SiteQuestion {
  /** It is another application than before, so the earlier ticks are cleared. */
  del: boolean
  /** The id of the application. */
  data: JoinApplication['id']
  /** The boss wants to see the sites. */
  showSiteList: boolean
  /** The role applied for. */
  userRoleId?: JoinApplication['id']
}

export const siteQuestion = (application: JoinApplication, isSameAsBefore: boolean): SiteQuestion => ({
  del: !isSameAsBefore,
  data: application.id,
  showSiteList: isSameAsBefore,
  userRoleId: roleOf(application),
})
