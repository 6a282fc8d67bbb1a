/*
 * Keeps the requests that need someone's consent and answers them: joining a site, altering a
 * site, station or dumping site, fuel orders, hailing and excavator work. They live in the lists
 * of approvalsOf. Joins, changes and fuel orders are decided through settle, which refuses those
 * already closed, and follow-up edits to people and sites come after it. Hailing and work rows are
 * updated directly, with status numbers of their own.
 */
import dayjs from 'dayjs'
import { sameId, type Id } from '../../src/utils/loose.ts'
import { isRole, Role } from '../../src/utils/roles.ts'
import {
  approvals,
  changeRequest,
  joinApplication,
  siteApplied,
  siteConcerned,
  siteValues,
} from '../data/approvals.ts'
import { pageOf, refuse } from '../server/reply.ts'
import { serve, type Sent } from '../server/serve.ts'
import { perWorld, type World } from '../world.ts'
import { siteOf } from './find.ts'

export const approvalsOf = perWorld(approvals)

const now = () => dayjs().format('YYYY-MM-DD HH:mm:ss')

/**
 * For joins, changes and fuel orders 2 and 3 are final. Hailing rows don't follow this: there 2 is
 * the status that hailingList counts as pending.
 */
const isOpen = ({ status }: { status?: Id }) => !sameId(status, 2) && !sameId(status, 3)

/** Answers a request once; whoever comes later is told so. */
function settle<Row extends { id: Id; status?: Id }>(
  rows: Row[],
  id: Id | undefined,
  status: Id | undefined,
) {
  const row = rows.find((one) => sameId(one.id, id))
  if (!row) throw refuse('申请不存在')
  if (!isOpen(row)) throw refuse('该申请已处理', -3)
  row.status = status
  return row
}

function decideJoin(world: World, { approvalId, approvalStatus }: Sent<'/api/approval/audit'>) {
  // The request is closed before the applicant is looked up; if that person has gone, it stays
  // closed and the ?. below skips the role.
  const { user, userrole_id_FK } = settle(approvalsOf(world).joins, approvalId, approvalStatus)
  const applicant = world.people.find(({ id }) => id === user?.id)
  const role = Number(userrole_id_FK)
  if (Number(approvalStatus) === 2 && !applicant?.roles.includes(role)) applicant?.roles.push(role)
}

const decideChange = (world: World, { id, status }: { id: Id; status: Id }) =>
  settle(approvalsOf(world).changes, id, status)

const decideFuelOrder = (world: World, { approve, isConfirm }: Sent<'/oilapi/Oilorder/cancelConfirm'>) => {
  // Number is needed because the string '0' would count as true: '1' gives 2, '0' gives 3.
  settle(approvalsOf(world).fuelOrders, approve, Number(isConfirm) ? 2 : 3)
}

const hailingList = (world: World, fields: Sent<'/truckapi/project/getApplyList'>) => {
  const rows = approvalsOf(world).hailing
  // A car boss counts the rows with from 1, everybody else those with from 0. The total covers all
  // rows, not only the page returned.
  const decider = isRole(fields.roleId, Role.carBoss) ? 1 : 0
  const pendingTotal = rows.filter(({ from, status }) => status === 2 && from === decider).length
  return { ...pageOf(rows, fields), pendingTotal }
}

serve({
  '/api/approval/apply': (world, fields, user) => {
    const boss = world.people.find(({ mobile }) => mobile === fields.mobile)
    if (!boss) return refuse('该手机号未注册', -2)
    if (!user) return
    const site = world.sites.find(({ id }) => String(fields.projectId).split(',').includes(String(id)))
    // If none of the ids in projectId is a building site, the application is still filed, with
    // project_id_FK 0.
    const place = site ? siteApplied(site) : { project_id_FK: 0 }
    const application = { ...place, notes: fields.remark ?? '' }
    approvalsOf(world).joins.unshift(joinApplication(user, Number(fields.roleId), boss, application))
  },
  '/api/project/applyUpdateProject': (world, { id, title, address, lng, lat, ...fields }, user) => {
    const site = siteOf(world, id)
    const boss = world.people.find((person) => person.id === site.create_user_id_FK)
    const { dumperCompanyId, dumperCompanyName } = fields
    // Spreads to nothing without a company id, so the wish then has no company keys at all.
    const company = dumperCompanyId ? { dumperCompanyId, dumperCompanyName: String(dumperCompanyName) } : {}
    const wish = { title: String(title), address: String(address), lng, lat, ...company }
    // Without a signed-in user or a known creator of the site, nothing is filed and no error is
    // given.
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
    // A request that can't be settled throws here, before the site below is touched. Only status 2
    // copies the title and address.
    decideChange(world, fields)
    const { status, projectId, title, address } = fields
    if (Number(status) === 2)
      Object.assign(siteOf(world, projectId), { title: String(title), address: String(address) })
  },
  '/oilapi/OilProject/auditModifyOilProject': (world, fields) => void decideChange(world, fields),
  '/api/muckplace/auditModifyMuckPlace': (world, fields) => void decideChange(world, fields),

  '/oilapi/Oilorder/oilOrderApprove': (world) => approvalsOf(world).fuelOrders.filter(isOpen),
  '/oilapi/Oilorder/cancelConfirm': decideFuelOrder,
  '/oilapi/Oilorder/updateConfirm': decideFuelOrder,

  '/truckapi/project/getApplyList': hailingList,
  '/truckapi/truck/getApplyList': hailingList,
  '/truckapi/project/carbossstatus': (world, { id, type }) => {
    const row = approvalsOf(world).hailing.find((one) => sameId(one.id, id))
    // An unknown id is passed over in silence, and unlike settle this lets a row be answered
    // again.
    if (row) row.status = type
  },

  '/diggerapi/digger/getWorkApplyList': (world, fields) => {
    const { work } = approvalsOf(world)
    // Rows with apply_type 0 are waiting, and auditWork sets 1. The count covers the whole list,
    // whichever page is asked for.
    return { ...pageOf(work, fields), pendingTotal: work.filter((row) => row.apply_type === 0).length }
  },
  '/diggerapi/digger/auditWork': (world, { id }) => {
    const row = approvalsOf(world).work.find((one) => sameId(one.id, id))
    if (!row) return refuse('申请不存在')
    row.apply_type = 1
    // Answering again replaces the time of the earlier answer.
    row.att_ext = { create_time: now() }
    return row.att_ext
  },
})
