/*
 * Holds the yards, their orders and their stock for each world, and the lookups that the other
 * yard endpoints share. yardsOf builds the opening state, and its arrays are then changed in place
 * by the handlers. Stock is a ledger: every movement carries the balance after it, and the newest
 * stands first. Completed orders enter it through bookYardOrder, manual corrections through
 * bookMaterial. Lookups of one yard or order throw a refusal when nothing matches.
 */
import type { StockMovement } from '@/api/endpoints/wareBoss'
import { sameId, toNumber, type Id } from '../../../src/utils/loose.ts'
import { workTypeTxt } from '../../../src/utils/shift.ts'
import { directionCodes, netWeight, type Direction } from '../../../src/utils/yard.ts'
import { rounded } from '../../amounts.ts'
import { newId } from '../../data/sites.ts'
import { pastOrders, yards, type Offer, type WeighedOrder, type Yard } from '../../data/yards.ts'
import { refuse } from '../../server/reply.ts'
import { hoursAgo, timeText } from '../../time.ts'
import { perWorld, type World } from '../../world.ts'
import { isInPeriod, ordersOf } from '../find.ts'

export const offersOf = (offers: Offer[], direction: Direction) =>
  offers.filter((one) => one.direction === direction)

/**
 * Two ids travel in a row: `id` is the offer's own, which unbinding needs, and itemId is the
 * material's, which orders and movements refer to.
 */
export const materialRow = ({ id, itemId, title }: Offer) => ({
  id,
  material_id_FK: itemId,
  material_related: { id: itemId, material: title },
})
export const clientRow = ({ id, itemId, title }: Offer) => ({ id, client_related: { id: itemId, title } })
export const carTypeRow = ({ id, itemId, title }: Offer) => ({ id, car_type_related: { id: itemId, title } })

/** Tonnes of a material in a yard. */
export const stockOf = (yard: Yard, materialId?: Id) =>
  yard.movements.find((one) => sameId(one.materialId, materialId))?.stock ?? 0

/** Negative tonnes go out. By default it is a manual booking. */
export function bookMaterial(
  yard: Yard,
  materialId: Id,
  quantity: number,
  more: Omit<StockMovement, 'id' | 'quantity' | 'stock'> = {},
) {
  // The balance is worked out before the new movement is inserted, so stockOf still sees the
  // previous one: 2000 and a quantity of -30 give 1970. `more` comes last and may replace the
  // defaults, the time and in_out included.
  yard.movements.unshift({
    id: newId(),
    materialId: Number(materialId),
    quantity,
    stock: rounded(stockOf(yard, materialId) + quantity),
    in_out: quantity < 0 ? 2 : 1,
    in_out_type: 2,
    status: 1,
    create_time: timeText(),
    ...more,
  })
}

export const tonnesOf = (order: WeighedOrder) => toNumber(netWeight(order.weight_load, order.weight_empty), 0)

/** A weighed order changes the stock of a material that the yard sells; `isUndone` gives it back. */
export function bookYardOrder(yard: Yard, order: WeighedOrder, isUndone = false) {
  // Matched by title among the outgoing offers, so an incoming order raises the stock of the sold
  // material with the same title. Other materials have no stock to book.
  const material = offersOf(yard.materials, 'out').find(({ title }) => title === order.material?.material)
  const tonnes = order.direction === 'in' ? tonnesOf(order) : -tonnesOf(order)
  if (!material || !tonnes) return
  const { sn: order_sn, car_plate_number, update_time = timeText() } = order
  // An undo is dated now, while a booking takes the time at which the order was completed.
  const how = isUndone
    ? { in_out_type: 3, update_remark: order.update_remark }
    : { in_out_type: 1, create_time: update_time }
  // Undoing an outgoing 30 tonnes books +30, but in_out keeps the order's direction instead of
  // following the sign.
  bookMaterial(yard, material.itemId, isUndone ? -tonnes : tonnes, {
    order_sn,
    car_plate_number,
    in_out: directionCodes[order.direction],
    ...how,
  })
}

/** One of today's trucks has come from a building site. */
function linkOne(world: World, orders: WeighedOrder[]) {
  // The orders come as a parameter because yardsOf is still building them and can't be called from
  // here.
  const order = orders.find((one) => one.direction === 'in' && one.car_plate_number === '粤B90T37')
  const ticket = ordersOf(world, { projectId: 101 }).find((one) => (one.finish_time ?? '') < hoursAgo(3))
  if (order && ticket)
    Object.assign(order, { muck_order_sn: ticket.order_sn, car_plate_number: ticket.car_plate_number })
}

/** The yards, also those in the recycle bin, and their orders of both directions, newest first. */
export const yardsOf = perWorld((world) => {
  // The order of these steps makes the balances right: stocktake, past orders, today's production.
  // With one outgoing order of 30 tonnes they run 2000, 1970, 2090.
  const all = yards()
  const orders = pastOrders(all)
  linkOne(world, orders)
  for (const yard of all) {
    const sold = offersOf(yard.materials, 'out')
    for (const { itemId } of sold)
      bookMaterial(yard, itemId, 2000, { remark: '期初盘点', create_time: hoursAgo(150) })
    // Replayed from the oldest, as each movement builds on the one before. The copy keeps `orders`
    // itself newest first.
    for (const order of [...orders].reverse())
      if (order.project_id_FK === yard.id && order.status === 1) bookYardOrder(yard, order)
    for (const { itemId } of sold) bookMaterial(yard, itemId, 120, { remark: '今日生产入库' })
  }
  return { yards: all, orders }
})

export const liveYards = (world: World) => yardsOf(world).yards.filter(({ deletedAt }) => !deletedAt)

/**
 * Finds yards in the recycle bin too, which resuming one depends on.
 */
export function yardOf(world: World, id?: Id) {
  const yard = yardsOf(world).yards.find((one) => sameId(one.id, id))
  if (!yard) throw refuse('料场不存在')
  return yard
}

/** By its id or its number; also a deleted one. */
export function yardOrderOf(world: World, direction: Direction, { id, sn }: { id?: Id; sn?: string }) {
  const order = yardsOf(world).orders.find(
    (one) => one.direction === direction && (sameId(one.id, id) || one.sn === sn),
  )
  if (!order) throw refuse('工单不存在')
  return order
}

export interface YardFilter {
  /** Absent: all yards. */
  projectId?: Id
  /**
   * Part of a plate is enough.
   */
  plateNumber?: string
  /**
   * 'day' or 'night'; other values don't limit the orders.
   */
  workType?: Id
  startDateTime?: string
  endDateTime?: string
}

const shiftNames: Record<Id, string> = { day: '白班', night: '晚班' }

/** The orders that a request asks for, newest first. */
export function yardOrdersOf(
  world: World,
  direction: Direction,
  filter: YardFilter,
  { deleted = false } = {},
) {
  const { projectId, plateNumber, workType = '', startDateTime: startDate, endDateTime: endDate } = filter
  const shift = shiftNames[workType]
  // `deleted` chooses between the two kinds and never mixes them. A yard named by projectId is
  // searched even in the recycle bin; without one, orders of binned yards are left out. The array
  // is new, but its orders are the stored ones.
  return yardsOf(world).orders.filter(
    (order) =>
      order.direction === direction &&
      (order.status === -1) === deleted &&
      (projectId ? sameId(order.project_id_FK, projectId) : !yardOf(world, order.project_id_FK).deletedAt) &&
      order.car_plate_number.includes(plateNumber ?? '') &&
      isInPeriod(order.create_time, { startDate, endDate }) &&
      (!shift || workTypeTxt(order.work_type) === shift),
  )
}
