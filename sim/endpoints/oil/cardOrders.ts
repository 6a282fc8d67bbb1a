/*
 * Keeps the card orders of the oil stations and serves their counts, lists, calendar,
 * confirmation, refund and print history. An order waits at status 0; confirming it sets 1 and
 * lowers the fuel tank, while a refund stores the status the caller sends. Lists and counts go
 * through cardOrdersOf, which hides status 3, but lookups by id search all orders.
 */
import { is, sameId, type Id } from '../../../src/utils/loose.ts'
import { rounded, totalOf } from '../../amounts.ts'
import { cardOrders } from '../../data/cardOrders.ts'
import { contactOf } from '../../data/people.ts'
import { pageOf, refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import { perWorld, type World } from '../../world.ts'
import { loadingOf } from '../digger/loadingChanges.ts'
import { dayCounts, within } from './days.ts'
import { stationOf } from './world.ts'

const allOf = perWorld(cardOrders)

/** Without those that have gone back to their drivers. */
export const cardOrdersOf = (world: World, oilId?: Id) =>
  allOf(world).filter((order) => sameId(order.oilId, oilId) && !is(order.status, 3))

/**
 * Searches the unfiltered list, so an order that went back to its driver can still be opened by
 * its id.
 */
function orderOf(world: World, id?: Id) {
  const order = allOf(world).find((one) => sameId(one.id, id))
  if (!order) throw refuse('订单不存在')
  return order
}

/**
 * Confirming and refunding both pass through here, so an order is handled once and its volume
 * cannot leave the tank twice.
 */
function pendingOrder(world: World, id: Id) {
  const order = orderOf(world, id)
  if (!is(order.status, 0)) throw refuse('订单已处理，请勿重复操作')
  return order
}

serve({
  '/oilapi/oilorder/getCardOrderCount': (world, { oilId, ...period }) => {
    // Only confirmed orders count. The DateCount figures cover the asked period, while volumeCount
    // and price run over all time.
    const all = cardOrdersOf(world, oilId).filter(({ status }) => is(status, 1))
    const asked = within(all, period)
    return {
      volumeDateCount: totalOf(asked, 'volume'),
      orderDateCount: asked.length,
      priceDateCount: totalOf(asked, 'price'),
      volumeCount: totalOf(all, 'volume'),
      price: totalOf(all, 'price'),
      stock: stationOf(world, oilId).tanks[0].balance,
    }
  },
  '/oilapi/oilorder/getCardOrderLists': (world, { oilId, page, ...period }) =>
    pageOf(within(cardOrdersOf(world, oilId), period), { page }),
  '/oilapi/oilorder/getCalendarOrder': (world, { oilId, ...period }) =>
    dayCounts(cardOrdersOf(world, oilId), period),
  '/oilapi/oilorder/getOrderDetail': (world, { id }) => {
    const { oilId, ...order } = orderOf(world, id)
    return { ...order, project: { title: stationOf(world, oilId).title } }
  },
  '/oilapi/oilorder/updateCardOrder': (world, { id, img }, user) => {
    // pendingOrder throws before anything is assigned, so a refused order keeps its image and
    // manager.
    const order = Object.assign(pendingOrder(world, id), { status: 1, img, manager: user && contactOf(user) })
    const [tank] = stationOf(world, order.oilId).tanks
    // Only the balance moves here and no stock record is written: 500 with a volume of 35.5
    // becomes 464.5.
    tank.balance = rounded(tank.balance - Number(order.volume))
  },
  '/oilapi/oilorder/refund': (world, { id, status }) => void (pendingOrder(world, id).status = status),
  '/oilapi/oilorder/addCheckPlate': (world, { carPlate }) => {
    for (const order of allOf(world)) if (order.car_plate_number === carPlate) order.checkPlateSetting = 1
  },
  '/api/order/addPrintHistory': (world, { orderId, type }, user) => {
    // Type 3 means that the id belongs to a digger loading and not to a card order.
    const order = is(type, 3) ? loadingOf(world, orderId) : orderOf(world, orderId)
    ;(order.print_history ??= []).unshift({
      user: user && contactOf(user),
      create_time: timeText(),
    })
  },
})
