/*
 * Finds, lists, corrects and deletes weighing orders, with one factory per request kind that is
 * bound to a direction when served. Reading goes through yardOrderOf and yardOrdersOf, which hand
 * out the stored order objects, so a change here shows in later answers. Correcting and deleting
 * also write a history entry and keep the yard's stock movements in step with the order.
 */
import type { YardOrderChange, YardOrderQuery } from '@/api/endpoints/ware'
import type { YardTruck } from '@/api/endpoints/wareAdmin'
import { is, sameId, type Id } from '../../../src/utils/loose.ts'
import type { Direction } from '../../../src/utils/yard.ts'
import type { Person } from '../../data/people.ts'
import type { WeighedOrder } from '../../data/yards.ts'
import { refuse } from '../../server/reply.ts'
import { serveYard } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { groupBy, ordersOf, type Filter } from '../find.ts'
import { bookYardOrder, yardOf, yardOrderOf, yardOrdersOf, type YardFilter } from './world.ts'

const one = (direction: Direction) => (world: World, which: { id?: Id; sn?: string }) =>
  yardOrderOf(world, direction, which)

/**
 * Status -1 asks for the deleted orders alone; otherwise they are left out. A set `normal` keeps
 * just the orders with an abnormal_remark.
 */
const list = (direction: Direction) => (world: World, query: YardOrderQuery) =>
  yardOrdersOf(world, direction, query, { deleted: is(query.status, -1) })
    .filter((order) => !query.normal || order.abnormal_remark)
    .filter((order) => !query.managerUserId || sameId(order.managerId, query.managerUserId))

const trucks = (direction: Direction) => (world: World, query: YardFilter) => ({
  list: Object.values(groupBy(yardOrdersOf(world, direction, query), (order) => order.car_plate_number)).map(
    (orders): YardTruck => ({
      ...orders[0],
      project: orders[0].project_related?.title,
      total: orders.length,
    }),
  ),
})

/**
 * The plate is compared here in full, because the plateNumber filter of yardOrdersOf also accepts
 * a part of a plate.
 */
const ofTruck =
  (direction: Direction) =>
  (world: World, { projectId, plateNumber, startDate, endDate }: Filter) =>
    yardOrdersOf(world, direction, { projectId, startDateTime: startDate, endDateTime: endDate }).filter(
      (order) => order.car_plate_number === plateNumber,
    )

/**
 * yardOrderOf also finds deleted orders. Stopping them here keeps a second delete from giving the
 * same tonnes back twice.
 */
function liveOrder(world: World, direction: Direction, id: Id) {
  const order = yardOrderOf(world, direction, { id })
  if (order.status === -1) throw refuse('工单已删除')
  return order
}

/**
 * Call this before undoing a booking: bookYardOrder copies update_remark into the movement that
 * reverses it.
 */
function note(order: WeighedOrder, operation_type: number, reason: string, user?: Person) {
  const entry = { operation_type, operator: { username: user?.username }, operation_time: timeText() }
  order.update_remark = reason
  order.operate_related = [...(order.operate_related ?? []), { ...entry, operation_remark: reason }]
}

const update = (direction: Direction) => (world: World, change: YardOrderChange, user?: Person) => {
  const order = liveOrder(world, direction, change.id)
  const { materialId, clientId, carTypeId, plateNumber, checkOut, settlement, remark } = change
  // A field missing from the request stays undefined here and is dropped below, so the order keeps
  // its old value. Null or an empty text does overwrite it.
  const fields = {
    car_plate_number: plateNumber,
    material_id_FK: materialId,
    material: materialId && { id: materialId, material: change.material },
    client_id_FK: clientId,
    client: clientId && { id: clientId, title: change.client },
    car_type_id_FK: carTypeId,
    car_type: carTypeId && { id: carTypeId, title: change.carType },
    checkout: checkOut,
    settlement,
    remark,
  }
  // Looked up before anything changes, since yardOf may throw.
  const yard = yardOf(world, order.project_id_FK)
  note(order, 3, change.updateRemark, user)
  // The undo must run while the order still has its old material, and the new booking after the
  // assignment. Moving an incoming 10 tonnes from one sold material to another books -10 on the
  // first and 10 on the second.
  if (materialId) bookYardOrder(yard, order, true)
  Object.assign(order, Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)))
  if (materialId) bookYardOrder(yard, order)
}

const remove =
  (direction: Direction) =>
  (world: World, { id, remark }: { id: Id; remark: string }, user?: Person) => {
    const order = liveOrder(world, direction, id)
    // The order stays in the list, so that the list of deleted orders can still show it.
    order.status = -1
    note(order, 7, remark, user)
    bookYardOrder(yardOf(world, order.project_id_FK), order, true)
  }

serveYard({
  '/api/inOrder/getOrderById': one('in'),
  '/api/outOrder/getOrderById': one('out'),
  '/api/inOrder/getOrderBySn': one('in'),
  '/api/outOrder/getOrderBySn': one('out'),
  '/api/inOrder/list': list('in'),
  '/api/outOrder/list': list('out'),
  '/api/inOrder/carOrderCount': trucks('in'),
  '/api/outOrder/carOrderCount': trucks('out'),
  '/api/inOrder/carCountList': ofTruck('in'),
  '/api/outOrder/carCountList': ofTruck('out'),
  '/api/inOrder/updateOrder': update('in'),
  '/api/outOrder/updateOrder': update('out'),
  '/api/inOrder/deleteOrder': remove('in'),
  '/api/outOrder/deleteOrder': remove('out'),
  '/api/muckorder/getMuckOrderBySn': (world, { sn }) =>
    ordersOf(world, {}).find((order) => order.order_sn === sn) ?? refuse('工单不存在'),
})
