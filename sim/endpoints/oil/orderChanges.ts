/*
 * Changes and deletes fuel orders, either at once or after the boss has agreed. A wish from the
 * oilAdmin role becomes an open request that holds the values before and after; decide later
 * settles it. Both ways end in change or remove, which correct the stock before they touch the
 * order. A status of 2 marks a deletion that awaits its decision, 1 a live order and -1 a deleted
 * one, which stays in the list.
 */
import type { Contact } from '@/api/endpoints/common'
import type { FuelOrder, FuelOrderValues } from '@/api/endpoints/oil'
import { is, sameId, toNumber, type Id } from '../../../src/utils/loose.ts'
import { isRole, Role } from '../../../src/utils/roles.ts'
import { contactOf, type Person } from '../../data/people.ts'
import { newId } from '../../data/sites.ts'
import { refuse } from '../../server/reply.ts'
import { serve, type Sent } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { approvalsOf, isOpen, settle } from '../account/approvals.ts'
import { bookStock, fuelOf, fuelOrderOf, stationOf } from './world.ts'

/**
 * The position of a field is the material number that rebook hands to bookStock, so oil must stay
 * at 0 and urea at 1.
 */
const amounts = ['oil_amount', 'urea_amount'] as const

const openRequestOf = (world: World, id?: Id) =>
  approvalsOf(world).fuelOrders.find((request) => isOpen(request) && sameId(request.info?.before?.id, id))

/**
 * Leaves out the history, so that entries do not nest older ones, and the status, so that an
 * approved change cannot bring back an old one.
 */
const valuesOf = ({ operate_related: _history, status: _status, ...values }: FuelOrder) => values

/**
 * Stops work on a deleted order, whose amounts have already gone back into the tanks.
 */
function liveOrder(world: World, id?: Id) {
  const order = fuelOrderOf(world, id)
  if (is(order.status, -1)) throw refuse('订单已删除')
  return order
}

/** Books the difference between the order's amounts and those that are left of it. */
function rebook(world: World, order: FuelOrder, left: FuelOrderValues, in_type: 1 | 2) {
  const station = stationOf(world, order.oilproject_id_FK)
  amounts.forEach((field, material) => {
    // An order cut from 100 to 80 gives 20 back to the tank; raised from 80 to 100 it gives -20,
    // which goes out. Equal amounts give 0, which bookStock skips.
    const back = toNumber(order[field], 0) - toNumber(left[field], 0)
    bookStock(station, material, back, {
      oilorder_id_FK: order.id,
      ...(back > 0 ? { in_type } : { out_type: 3 }),
    })
  })
}

function change(world: World, order: FuelOrder, update: FuelOrderValues, operator?: Contact) {
  // Runs before the assignment below, as it needs the old amounts. The update is laid over the
  // order because a missing amount would count as 0 and return all of it.
  rebook(world, order, { ...order, ...update }, 1)
  const content = { before: valuesOf(order), update: { ...update } }
  const entry = { operation_type: 3, operator, operation_time: timeText(), content }
  Object.assign(order, update, { operate_related: [entry, ...(order.operate_related ?? [])] })
}

function remove(world: World, order: FuelOrder) {
  // With nothing left of the order, its full amounts go back. They stay readable on the order
  // itself.
  rebook(world, order, {}, 2)
  order.status = -1
}

function askBoss(world: World, order: FuelOrder, wish: FuelOrderValues, user: Person) {
  // One open request per order is the rule that lets openRequestOf find the right one by the
  // order's id alone.
  if (openRequestOf(world, order.id)) throw refuse('此工单的修改或删除正在审核中')
  const { boss } = stationOf(world, order.oilproject_id_FK)
  const before = valuesOf(order)
  approvalsOf(world).fuelOrders.unshift({
    id: newId(),
    status: 0,
    user: contactOf(user),
    auditor: contactOf(world.people.find(({ id }) => id === boss)!),
    create_time: timeText(),
    info: { before, after: { ...before, ...wish } },
  })
}

/** From the order's own page the decision comes without its request. */
function decide(world: World, { id, approve, isConfirm }: Sent<'/oilapi/Oilorder/cancelConfirm'>) {
  // A given approve is the request's id; without it the open request is looked up by the order's
  // id.
  const requestId = approve ?? openRequestOf(world, id)?.id
  const request = settle(approvalsOf(world).fuelOrders, requestId, is(isConfirm, 1) ? 2 : 3)
  // The order comes from the request's own snapshot, since id may be absent or unused when approve
  // is given.
  return { request, order: liveOrder(world, request.info?.before?.id), agrees: is(isConfirm, 1) }
}

serve({
  '/oilapi/Oilorder/oilOrderApproveStatus': (world, { oilOrderId }) =>
    openRequestOf(world, oilOrderId) ? refuse('审核中') : null,

  '/oilapi/Oilorder/update': (world, { userId: _user, roleId, ...update }, user) => {
    const order = liveOrder(world, update.id)
    const needsBoss = isRole(roleId ?? 0, Role.oilAdmin)
    if (needsBoss) askBoss(world, order, update, user!)
    else change(world, order, update, contactOf(user!))
    // Here 1 means that the change waits for the boss and 0 that it is done; cancel answers the
    // other way round.
    return Number(needsBoss)
  },
  '/oilapi/Oilorder/updateConfirm': (world, decision) => {
    const { request, order, agrees } = decide(world, decision)
    if (agrees) change(world, order, valuesOf({ ...request.info?.after, id: order.id }), request.user)
  },

  '/oilapi/Oilorder/cancel': (world, { id, roleId, cancelRemark: cancel_remark }, user) => {
    const order = liveOrder(world, id)
    if (isRole(roleId ?? 0, Role.oilAdmin)) {
      // Asking comes first: if a request is already open it throws, and the order keeps its
      // status.
      askBoss(world, order, { cancel_remark, delete_time: timeText() }, user!)
      Object.assign(order, { status: 2, cancel_remark })
      return 0
    }
    // A direct deletion closes a waiting request with 3, the code decide uses for a refusal, so it
    // is no longer left waiting.
    const overtaken = openRequestOf(world, id)
    if (overtaken) overtaken.status = 3
    remove(world, order)
    return 1
  },
  '/oilapi/Oilorder/cancelConfirm': (world, decision) => {
    const { order, agrees } = decide(world, decision)
    // A refused deletion takes the order from 2 back to 1; its stock was never touched while it
    // waited.
    if (agrees) remove(world, order)
    else order.status = 1
  },

  '/oilapi/OilStock/remark': (world, { id, remarks }) => {
    const record = fuelOf(world)
      .stations.flatMap(({ stock }) => stock)
      .find((one) => sameId(one.id, id))
    if (!record) return refuse('记录不存在')
    record.remarks = remarks
  },
})
