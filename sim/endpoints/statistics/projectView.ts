/*
 * Answers the order counts of a project, the loads per excavator and day, and the marking of
 * orders as settled. The counts are worked out from the world's orders at each request. Orders
 * don't supply the crews of the daily view: `diggerDay` deals them out to the fixed `crews`, by
 * position in the list.
 */
import { is, sameId } from '../../../src/utils/loose.ts'
import { isRole, Role } from '../../../src/utils/roles.ts'
import type { ReleasedOrder } from '../../data/orders.ts'
import { refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { shiftsByDay } from '../digger/loadingLists.ts'
import { entriesOf, groupBy, isAbnormal, onDuty, ordersOf, wasChanged } from '../find.ts'
import { own } from '../site/siteWork.ts'

const crews = [
  ['李铁牛', '卡特320-1号'],
  ['周大力', '卡特320-2号'],
]

/** Two excavators have loaded the trucks of a day by turns. */
function diggerDay(orders: ReleasedOrder[]) {
  // A day with one order gets one crew; a second would have no loads, and reading its first one
  // would throw.
  const working = crews.slice(0, orders.length).map(([driver, digger], crew) => {
    // Of 5 orders, positions 0, 2 and 4 go to the first crew and 1 and 3 to the second.
    const loads = orders.filter((_, i) => i % crews.length === crew)
    // The first load gives the end and the last one the start, so the orders have to come newest
    // first.
    const [end_time, start_time] = [loads[0].finish_time, loads[loads.length - 1].finish_time]
    const periods = [{ start_time, end_time, count: loads.length }]
    return [driver, { [digger]: periods }] as const
  })
  const { length } = working
  return {
    diggerCount: length,
    driverCount: length,
    orderCount: orders.length,
    list: Object.fromEntries(working),
  }
}

serve({
  /** An administrator's own orders; all of them for the boss. */
  '/api/count/myOrderCount': (world, fields, user) => {
    // Applied to the current, deleted and overall orders alike, so these numbers cover the same
    // person. Entries and managers on duty aren't narrowed.
    const his = (orders: ReleasedOrder[]) =>
      is(fields.roleId, Role.siteBoss) ? orders : own(orders, user?.id)
    const orders = his(ordersOf(world, fields))
    const assign = orders.filter(({ is_assign }) => is(is_assign, 1)).length
    return {
      total: orders.length,
      assign,
      zidao: orders.length - assign,
      abnormal: orders.filter(isAbnormal).length,
      update: orders.filter(wasChanged).length,
      delete: his(ordersOf(world, fields, { deleted: true })).length,
      all: his(ordersOf(world, { projectId: fields.projectId })).length,
      incount: entriesOf(world, fields).length,
      workManager: onDuty(world, fields).map(({ username }) => ({ user: { username } })),
    }
  },
  '/diggerapi/digger/getCountByDigger': (world, fields) => {
    // For one machine, and for those who manage machines, the same member holds shifts.
    if (fields.diggerId || isRole(fields.roleId, Role.diggerBoss, Role.diggerAdmin))
      return { list: shiftsByDay(world, fields) as Record<string, object> }
    // The first ten characters of the finish time are its date.
    const days = Object.entries(groupBy(ordersOf(world, fields), (order) => order.finish_time?.slice(0, 10)))
    const list = Object.fromEntries(days.map(([date, orders]) => [date, diggerDay(orders)]))
    // The highest number on a single day, not a sum: days with 1 and 5 orders give 2. The 0 covers
    // a period without orders, where `Math.max` alone would return -Infinity.
    return { diggerCount: Math.max(0, ...Object.values(list).map((day) => day.diggerCount)), list }
  },
  '/api/order/batchFinanceDone': (world, { ids }) => {
    const orders = world.orders.filter((order) => ids.some((id) => sameId(id, order.id)))
    // All or none: the check precedes the first write. Ids must be distinct, since 4, 4 and 7 find
    // two orders for three ids and are refused.
    if (orders.length < ids.length) return refuse('工单不存在')
    for (const order of orders) order.finance_done = 1
  },
})
