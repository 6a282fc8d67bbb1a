/*
 * Holds the stations and fuel orders of a world and the bookkeeping that the other oil endpoints
 * build on. bookStock moves a tank and writes the matching record in one step, so that the
 * record's balance fits the tank. The lookups return the stored objects themselves, so callers
 * change the state by changing what they get, and they throw a refusal when nothing is found.
 */
import type { FuelOrder, OilStockRecord } from '@/api/endpoints/oil'
import { is, sameId, toNumber, type Id } from '../../../src/utils/loose.ts'
import { rounded } from '../../amounts.ts'
import { pastOrders, stations, type Station } from '../../data/fuel.ts'
import { newId } from '../../data/sites.ts'
import { refuse } from '../../server/reply.ts'
import { hoursAgo, timeText } from '../../time.ts'
import { perWorld, type World } from '../../world.ts'

/** Changes a tank and writes its record: an amount below 0 goes out, and 0 books nothing. */
export function bookStock(station: Station, material: Id, amount: number, more: OilStockRecord = {}) {
  if (!amount) return
  const tank = station.tanks[Number(material)]
  tank.balance = rounded(tank.balance + amount)
  // Amounts that an order gives back raise the balance but not totalIn, which counts only what
  // came in without an order.
  if (amount > 0 && !more.oilorder_id_FK) tank.totalIn = rounded(tank.totalIn + amount)
  // The caller's values in more override the defaults, but the id comes last and stays unique to
  // the record.
  station.stock.unshift({
    material_type: Number(material),
    change_type: amount < 0 ? 1 : 2,
    stock_cost: rounded(Math.abs(amount)),
    stock_balance: tank.balance,
    in_type: 0,
    out_type: amount < 0 ? 1 : '',
    oilorder_id_FK: 0,
    remarks: '',
    create_time: timeText(),
    ...more,
    id: newId(),
  })
}

/** Takes out of the tanks what an order has used. */
export function bookOrder(station: Station, { id, out_type, create_time = timeText(), ...order }: FuelOrder) {
  // The index is the material, 0 for oil and 1 for urea. Amounts are negated to go out, and a
  // missing one counts as 0 and writes no record.
  for (const [material, amount] of [order.oil_amount, order.urea_amount].entries())
    bookStock(station, material, -toNumber(amount, 0), { oilorder_id_FK: id, out_type, create_time })
}

/** The stations, and the orders that attendants have recorded, newest first. */
export const fuelOf = perWorld(() => {
  const all = stations()
  // The order of the stations matters: the first receives the past orders and both materials, the
  // second only fuel.
  const [old, card] = all
  const delivery = { remarks: '油库配送', create_time: hoursAgo(170) }
  // Deliveries are booked before the orders, because each record stores the balance at the moment
  // of its call.
  bookStock(old, 0, 20000, delivery)
  bookStock(old, 1, 1500, delivery)
  bookStock(card, 0, 30000, delivery)
  const orders = pastOrders()
  for (const order of orders) bookOrder(old, order)
  for (const station of all) bookStock(station, 0, 2000, { remarks: '今日补货' })
  // The orders are booked in their original order and turned round afterwards, which gives the
  // newest first order that later additions at the front keep up.
  return { stations: all, orders: orders.reverse() }
})

export function stationOf(world: World, id?: Id) {
  const station = fuelOf(world).stations.find((one) => sameId(one.id, id))
  if (!station) throw refuse('油站不存在')
  return station
}

/** Finds deleted orders too. */
export function fuelOrderOf(world: World, id?: Id) {
  const order = fuelOf(world).orders.find((one) => sameId(one.id, id))
  if (!order) throw refuse('工单不存在')
  return order
}

/** Without the deleted ones. */
export const fuelOrdersOf = (world: World, stationId?: Id) =>
  fuelOf(world).orders.filter((order) => sameId(order.oilproject_id_FK, stationId) && !is(order.status, -1))
