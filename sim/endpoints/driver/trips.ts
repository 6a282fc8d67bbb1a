/*
 * Reports a driver's trips: counts by site and dumping place, the orders themselves, and extra
 * loadings. ordersOf selects the orders, bySite splits them over the sites, and dumpingCounts sums
 * each share by place and muck type. Extra loadings come from a separate list and are not part of
 * those counts.
 */
import type { DumpingCounts } from '@/api/endpoints/driver'
import { is, sameId } from '../../../src/utils/loose.ts'
import { totalOf } from '../../amounts.ts'
import { extraTripsOf } from '../../data/fleet.ts'
import type { ReleasedOrder } from '../../data/orders.ts'
import { contactOf } from '../../data/people.ts'
import { serve } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { groupBy, isInPeriod, ordersOf, truckOf } from '../find.ts'
import { fleetBossOf } from './trucks.ts'

function dumpingCounts(orders: ReleasedOrder[]) {
  const counts: DumpingCounts = { total: orders.length }
  // Assigned orders go under their muckplace and all others under the one key '自倒'. Three assigned
  // loads for one place and two others give a total of 5 and two place keys, each with a list by
  // muck type.
  const byPlace = groupBy(orders, ({ is_assign, muckplace }) => (is(is_assign, 1) ? muckplace : '自倒'))
  for (const [place, own] of Object.entries(byPlace))
    counts[place] = Object.entries(groupBy(own, (order) => order.mucktype)).map(([mucktype, loads]) => ({
      mucktype,
      total: loads.length,
      price: totalOf(loads, 'price'),
    }))
  return counts
}

/**
 * Sites without orders are dropped. An order whose project matches no site is in no share, though
 * it still counts in the overall figures.
 */
const bySite = (world: World, orders: ReleasedOrder[]) =>
  world.sites
    .map(({ id, title }) => ({ id, title, own: orders.filter((order) => sameId(order.project_id_FK, id)) }))
    .filter(({ own }) => own.length)

// The sn of an extra loading is made from the digits of its time. Its user is looked up by
// driverId, and the truck's usual driver stands in when nobody matches.
serve({
  '/api/driver/countByProject'(world, fields) {
    const orders = ordersOf(world, fields)
    const project = bySite(world, orders).map(({ title, own }) => ({
      ...dumpingCounts(own),
      projectTitle: title,
    }))
    return { all: dumpingCounts(orders), project }
  },
  '/api/driver/carOrderList'(world, { status, isAssign, ...fields }) {
    // A status of -1, as a number, asks for deleted orders. Without isAssign, assigned and
    // unassigned orders both stay in.
    const orders = ordersOf(world, fields, { deleted: status === -1 }).filter(
      (order) => isAssign === undefined || is(order.is_assign, isAssign),
    )
    // Maps site ids to titles, only for sites that occur in the orders found.
    const projectList = Object.fromEntries(bySite(world, orders).map(({ id, title }) => [id, title]))
    return { orders, projectList }
  },
  '/api/driver/loadingList': (world, { carPlateNumber, startTime: startDate, endTime: endDate }) =>
    extraTripsOf(world)
      .filter(({ plate, time }) => plate === carPlateNumber && isInPeriod(time, { startDate, endDate }))
      .map(({ plate, time, head, end, driverId, details }) => ({
        ...details,
        sn: `BL${time.replace(/\D/g, '')}`,
        loading_time: time,
        head: { title: head },
        end: { title: end },
        boss_info: contactOf(fleetBossOf(world)),
        user_info:
          world.people.map(contactOf).find(({ id }) => sameId(id, driverId)) ?? truckOf(world, plate)?.driver,
      })),
})
