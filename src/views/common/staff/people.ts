import type { DiggerStaff } from '@/api/endpoints/digMachine'
import { useUserStore } from '@/store/user'
import { listOf } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'
import { invitationLink } from '../invitations/invitation'
import type { StaffKind } from './kinds'

const pictures: Record<string, string> = {
  工地管理员: 'siteadmin',
  泥头车老板: 'carboss',
  泥头车司机: 'driver',
  油站管理员: 'oiladmin',
  挖机司机: 'digmachine',
  料场管理员: 'warehouseAdmin',
  渣土场管理员: 'plateAdmin',
  挖机老板: 'diggerBoss',
  挖机管理员: 'diggerManage',
}

export const pictureOf = (topName: string) =>
  topName in pictures ? `static/images/${pictures[topName]}.png` : undefined

/** The person whom a staff record is about. */
export function contactOf(record: DiggerStaff) {
  const people = [record.driver_user, record.captain_user, record.driver, record]
  return {
    username: people.map((person) => person?.username).find(Boolean) ?? '',
    mobile: people.map((person) => person?.mobile).find(Boolean) ?? '',
  }
}

/** The sites of an excavator administrator; "-" without any. */
export const sitesOf = ({ projects, project, project_ids }: DiggerStaff) => ({
  projectName:
    listOf(projects)
      .map(({ title }) => title)
      .join(';') ||
    project?.title ||
    '-',
  projectId: project_ids || project?.id || '-',
})

/** What the page of a person is opened with. Excavator staff are known by their record, others by their user. */
export function memberQuery({ showRoleId, topName }: StaffKind, record: DiggerStaff) {
  const { driver_user, captain_user, user_id, id, digger_user_id } = record
  const ids = isRole(showRoleId, Role.diggerDriver, Role.diggerBoss, Role.diggerAdmin)
    ? { id, diggeruserid: digger_user_id }
    : { id: driver_user?.id || captain_user?.id || user_id || id }
  return { showRoleId, topName, ...contactOf(record), ...ids }
}

/** The invitation that the share sheet sends to a future member of this staff. */
export function invitationTo({ showRoleId, topName, place }: StaffKind) {
  const { name, mobile } = useUserStore().info
  const site = place?.()
  const isDigger = isRole(showRoleId, Role.diggerDriver, Role.diggerBoss, Role.diggerAdmin)

  const group = site ? (site.title ?? '') : isDigger ? '挖机车队' : '车队'
  const role = site ? `的${topName}` : ''
  const offer = isDigger ? `成为${topName}` : `加入${group}${role}`
  return {
    title: `${name}邀请您${offer}`,
    content: `立即申请加入“${group}”，享受一体自动化工地管理。`,
    target_url: invitationLink({
      title: topName,
      // Staff lists use the yard boss's role id for yard administrators; an invitation needs their own.
      roleId: isRole(showRoleId, Role.wareBoss) ? `${Role.wareAdmin}` : showRoleId,
      inviteName: name,
      projectId: site?.id,
      proTitle: site?.title,
      mobile: site && !isDigger ? site.create_user?.mobile : mobile,
      inviteRole: site && isRole(showRoleId, Role.driver) ? 1 : undefined,
    }),
  }
}
