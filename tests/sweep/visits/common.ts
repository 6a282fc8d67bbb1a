/*
 * Lists visits to pages that several roles use, so most entries differ in role or in the way that
 * leads to the page.
 */
import { Role } from '../../../src/utils/roles'
import type { Visits } from '../plan'

/**
 * Makes one visit for each role, in the given order: as(Role.siteBoss, Role.carBoss) gives [{
 * role: Role.siteBoss }, { role: Role.carBoss }].
 */
const as = (...roles: Role[]) => roles.map((role) => ({ role }))

const invitation = {
  title: '工地管理员',
  roleId: Role.siteAdmin,
  inviteName: '陈建国',
  mobile: '13800000001',
}
/**
 * The invitation with its site added. share, downLoad and shareinfo read the same fields, so a
 * change here reaches all three.
 */
const toSite = { ...invitation, projectId: 101, proTitle: '滨江新城一期土石方工程' }

export default {
  '*': { role: Role.siteBoss },
  siteinformation: [{ query: { id: 101 } }, { query: { creat: 1 } }],
  joinProject: { role: Role.siteAdmin },
  staffmanage: as(Role.siteBoss, Role.carBoss, Role.diggerBoss),
  managemodify: { role: Role.carBoss, via: ['/common/staffmanage', '刘德福'] },
  share: { query: toSite },
  downLoad: { query: toSite },
  shareinfo: { query: toSite },
  todobusinessinfo: { via: ['/common/mymsg', '工地审批', '查看工地修改详情'] },
  oilTodobusiness: { role: Role.oilBoss, via: ['/common/mymsg', '工单审批', '修改详情'] },
  mymsg: as(Role.siteBoss, Role.carBoss, Role.siteAdmin, Role.oilBoss, Role.diggerBoss),
} satisfies Visits
