/*
 * Files requests to join a place or to alter a site, lists them for the boss and for the sender,
 * and records the boss's decision. A request is built from the sender, the boss and the place,
 * then put at the front of its list in approvalsOf. Decisions pass through settle, which throws
 * unless the request is still open. Only after that do the effects follow: a new role for the
 * applicant, or a new title and address for the site.
 */
import { sameId, type Id } from '../../../src/utils/loose.ts'
import { isRole, Role } from '../../../src/utils/roles.ts'
import {
  approvals,
  changeRequest,
  joinApplication,
  siteApplied,
  siteConcerned,
  siteValues,
} from '../../data/approvals.ts'
import { contactOf } from '../../data/people.ts'
import { refuse } from '../../server/reply.ts'
import { serve, type Sent } from '../../server/serve.ts'
import { perWorld, type World } from '../../world.ts'
import { siteOf } from '../find.ts'
import { fuelOf } from '../oil/world.ts'
import { dumpingSiteOf } from '../place/world.ts'

export const approvalsOf = perWorld(approvals)

/**
 * Only 2 and 3 close a request, so one with status 0 stays in the boss's lists.
 */
export const isOpen = ({ status }: { status?: Id }) => !sameId(status, 2) && !sameId(status, 3)

/** Answers a request once; a second answer gets an error. */
export function settle<Row extends { id: Id; status?: Id }>(
  rows: Row[],
  id: Id | undefined,
  status: Id | undefined,
) {
  const row = rows.find((one) => sameId(one.id, id))
  if (!row) throw refuse('申请不存在')
  // Thrown, not returned, so that callers stop before they give a role or rename a site a second
  // time.
  if (!isOpen(row)) throw refuse('该申请已处理', -3)
  row.status = status
  return row
}

function decideJoin(world: World, { approvalId, approvalStatus }: Sent<'/api/approval/audit'>) {
  const { user, userrole_id_FK } = settle(approvalsOf(world).joins, approvalId, approvalStatus)
  const applicant = world.people.find(({ id }) => id === user?.id)
  const role = Number(userrole_id_FK)
  // Only status 2 grants the role, and not twice to someone who has it. If the applicant is no
  // longer in world.people, the request stays settled and no role is given.
  if (Number(approvalStatus) === 2 && !applicant?.roles.includes(role)) applicant?.roles.push(role)
}

export const decideChange = (world: World, { id, status }: { id: Id; status: Id }) =>
  settle(approvalsOf(world).changes, id, status)

serve({
  '/api/approval/apply': (world, fields, user) => {
    const boss = world.people.find(({ mobile }) => mobile === fields.mobile)
    if (!boss) return refuse('该手机号未注册', -2)
    if (!user) return
    const placeIds = String(fields.projectId).split(',')
    // projectId may hold several ids joined by commas: '12,15' gives ['12', '15'], and the first
    // site in world.sites with either id is taken.
    const site = world.sites.find(({ id }) => placeIds.includes(String(id)))
    const station = fuelOf(world).stations.find(({ id }) => placeIds.includes(String(id)))
    // Only the first id is looked up, and only for a place administrator; otherwise dump is false
    // and its spread below adds nothing.
    const dump = isRole(fields.roleId, Role.placeAdmin) && dumpingSiteOf(world, placeIds[0])
    // A fuel station wins over a dumping site, and a building site wins over both. With none of
    // them the application keeps project_id_FK 0.
    const elsewhere = station
      ? { oil_project: { id: station.id, title: station.title } }
      : {
          project_id_FK: 0,
          ...(dump && { muck_place: { id: dump.id, title: dump.title, user: contactOf(boss) } }),
        }
    const place = site ? siteApplied(site) : elsewhere
    const application = { ...place, notes: fields.remark ?? '' }
    approvalsOf(world).joins.unshift(joinApplication(user, Number(fields.roleId), boss, application))
  },
  '/api/project/applyUpdateProject': (world, { id, title, address, lng, lat, ...fields }, user) => {
    const site = siteOf(world, id)
    const boss = world.people.find((person) => person.id === site.create_user_id_FK)
    const { dumperCompanyId, dumperCompanyName } = fields
    const company = dumperCompanyId ? { dumperCompanyId, dumperCompanyName: String(dumperCompanyName) } : {}
    const wish = { title: String(title), address: String(address), lng, lat, ...company }
    if (user && boss)
      approvalsOf(world).changes.unshift(
        changeRequest(user, boss, [siteValues(site), wish], siteConcerned(site)),
      )
  },

  '/api/approval/list_new': (world, { userId }) =>
    approvalsOf(world).joins.filter((join) => sameId(join.boss, userId) && isOpen(join)),
  '/api/approval/listByUserNew': (world, { userId }) =>
    approvalsOf(world).joins.filter(({ user }) => sameId(user?.id, userId)),
  '/api/approval/audit': decideJoin,
  '/api/approval/bossCheckProjectAudit': decideJoin,
  '/api/approval/getProjectByApproval': (world, { title }) =>
    world.sites
      .filter((site) => site.title.includes(String(title)))
      .map((site) => ({ id: site.id, title: site.title })),

  '/api/approval/getInfoList': (world, { userId }) =>
    approvalsOf(world).changes.filter((change) => sameId(change.boss, userId) && isOpen(change)),
  '/api/approval/getInfoListByUser': (world, { userId }) =>
    approvalsOf(world).changes.filter(({ user }) => sameId(user?.id, userId)),
  '/api/approval/getAuditInfo': (world, { id }) =>
    approvalsOf(world).changes.find((change) => sameId(change.id, id)),
  '/api/project/auditModifyProject': (world, fields) => {
    // Has to come first: it throws for an unknown or already handled request, and the site then
    // keeps its title and address.
    decideChange(world, fields)
    const { status, projectId, title, address } = fields
    if (Number(status) === 2)
      Object.assign(siteOf(world, projectId), { title: String(title), address: String(address) })
  },

  '/oilapi/Oilorder/oilOrderApprove': (world) => approvalsOf(world).fuelOrders.filter(isOpen),
})
