/*
 * Sums up weighing orders for the yard reports. The detailed report nests three groupings,
 * material, then client, then unit, and each level hands its groups to the next until figures adds
 * them up. The other requests count trucks, yards and orders over a period, or orders per day.
 * Everything is computed afresh from yardOrdersOf, so deleted orders don't count.
 */
import { is, toNumber } from '../../../src/utils/loose.ts'
import { directionOf, Unit, unitNames, type Direction } from '../../../src/utils/yard.ts'
import { total } from '../../amounts.ts'
import type { WeighedOrder } from '../../data/yards.ts'
import { serveYard } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { groupBy } from '../find.ts'
import { tonnesOf, yardOrdersOf, type YardFilter } from './world.ts'

/**
 * Groups the orders by key and replaces each group with its sum; the nesting comes from passing
 * another summing function as `sum`.
 */
const summed = <Sum>(
  orders: WeighedOrder[],
  key: (order: WeighedOrder) => unknown,
  sum: (group: WeighedOrder[]) => Sum,
) => Object.fromEntries(Object.entries(groupBy(orders, key)).map(([name, group]) => [name, sum(group)]))

/**
 * Orders in tonnes count by net weight, the rest by volume. Adding them up is sound only after
 * byUnit has split the units.
 */
const quantityOf = (order: WeighedOrder) =>
  is(order.unit_id_FK, Unit.tonnes) ? tonnesOf(order) : toNumber(order.volume, 0)

const figures = (orders: WeighedOrder[]) => ({
  quantity: total(orders.map(quantityOf)),
  total: orders.length,
})

const byUnit = (orders: WeighedOrder[]) =>
  summed(orders, (order) => unitNames[order.unit_id_FK ?? Unit.none], figures)

const byClient = (orders: WeighedOrder[]) => ({
  count: { total: orders.length },
  unit: summed(orders, (order) => order.client?.title, byUnit),
})

const report = (direction: Direction) => (world: World, filter: YardFilter) => {
  const orders = yardOrdersOf(world, direction, filter)
  return {
    count: { total: orders.length },
    materials: summed(orders, (order) => order.material?.material, byClient),
  }
}

serveYard({
  '/api/inOrder/getDetailCountByDate': report('in'),
  '/api/outOrder/getDetailCountByDate': report('out'),
  '/api/order/getProjectCountList': (world, period) => {
    const [came, went] = [yardOrdersOf(world, 'in', period), yardOrdersOf(world, 'out', period)]
    const all = [...came, ...went]
    // The in and out counts take completed orders, ordersCount takes unfinished ones too: two
    // completed and one waiting give 2 and 3.
    return {
      workingCount: new Set(all.map((order) => order.project_id_FK)).size,
      inCount: came.filter(({ status }) => status === 1).length,
      outCount: went.filter(({ status }) => status === 1).length,
      ordersCount: all.length,
      plateCount: new Set(all.map((order) => order.car_plate_number)).size,
    }
  },
  '/api/count/materialCalendarOrderCount': (world, { projectId, type, startDate, endDate }) => {
    const orders = yardOrdersOf(world, directionOf(type), {
      projectId,
      startDateTime: startDate,
      endDateTime: endDate,
    })
    const days = groupBy(orders, (order) => order.create_time.slice(0, 10))
    // A day without orders has no entry.
    return Object.entries(days).map(([date, ofDay]) => ({ date, orderAmount: ofDay.length }))
  },
})
