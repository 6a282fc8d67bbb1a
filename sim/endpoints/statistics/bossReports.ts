/*
 * Answers a boss's reports by fetching orders, grouping them with `counts` and naming the totals
 * as the app expects them. Some reports go through `atAllSites`, which drops orders whose site
 * isn't in the world; the others take what `ordersOf` finds. Groups keep their rows, so a
 * breakdown inside a group is made by counting those rows again. Nothing is written.
 */
import { sameId } from '../../../src/utils/loose.ts'
import type { ReleasedOrder } from '../../data/orders.ts'
import { pageOf } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { ordersOf, type Filter } from '../find.ts'
import { loads, own, place, plate } from '../site/siteWork.ts'
import { counts, isAssigned, isDay } from './statistics.ts'

/** Finished sites don't count. */
const atAllSites = (world: World, fields: Filter) =>
  ordersOf(world, fields).filter((order) => world.sites.some(({ id }) => sameId(id, order.project_id_FK)))

/**
 * Counts the groups, not the orders: orders of sites 1, 1 and 2 make 2. A site without orders in
 * the period doesn't count.
 */
const sitesAtWork = (orders: ReleasedOrder[]) => counts(orders, (order) => order.project_id_FK).length
const trucksIn = (orders: ReleasedOrder[]) => counts(orders, plate).length

/**
 * The inner count runs over the rows of one muck type, so its fleets add up to `count`: 5 loads
 * may split into 3 and 2. Orders without a fleet share one group.
 */
const muckTypes = (orders: ReleasedOrder[]) =>
  counts(orders, (order) => order.mucktype).map(({ name, total, rows }) => ({
    mucktype: name,
    count: total,
    car_company_count_arr: counts(rows, (order) => order.car_company ?? '').map((fleet) => ({
      car_company: fleet.name,
      count: fleet.total,
    })),
  }))

serve({
  '/api/count/bossOrderCount': (world, { workType, startTime, endTime }) => {
    // The request's names for the limits are turned into those of the filter.
    const orders = atAllSites(world, { workType, startDate: startTime, endDate: endTime })
    return {
      project_total: sitesAtWork(orders),
      total: orders.length,
      assign: orders.filter(isAssigned).length,
    }
  },
  '/api/report/bossAllCount': (world, fields) => {
    const orders = atAllSites(world, fields)
    const { total, hopper: carHopperSum, ton: carWeightSum } = loads(orders)
    return {
      projectCount: sitesAtWork(orders),
      total,
      carCount: trucksIn(orders),
      carHopperSum,
      carWeightSum,
    }
  },
  '/api/report/allCount': (world, fields) => {
    const orders = atAllSites(world, fields)
    return { total: orders.length, carcount: trucksIn(orders), carHopperSum: loads(orders).hopper }
  },
  '/api/report/carCompanyCount': (world, fields) => {
    // Fetched with `ordersOf`, so orders aren't checked against the sites of the world here.
    const fleets = counts(ordersOf(world, fields), (order) => order.car_company ?? '')
    // A fleet whose 3 trucks hauled 7 loads gets `carCount` 3 and `orderCount` 7.
    const list = fleets.map(({ name, total, rows }) => [
      name,
      { carCount: trucksIn(rows), orderCount: total },
    ])
    return { list: Object.fromEntries(list) }
  },
  '/api/report/orderList': (world, fields) => pageOf(atAllSites(world, fields), fields),

  /** With a role, the user's own releases. */
  '/api/report/getProjectStatistics': (world, fields) => {
    const all = ordersOf(world, fields)
    // What counts is that a role is present; its value isn't looked at.
    const orders = fields.roleId ? own(all, fields.userId) : all
    const assigned = orders.filter(isAssigned)
    // Counted from assigned orders alone, so the places add up to `assignCount` and not to
    // `allCount`.
    const places = counts(assigned, place).map(({ name, total }) => ({ muckplace: name, count: total }))
    // Night is whatever `isDay` rejects, so the two add up to `allCount`: of 10 orders with 6 by
    // day, 4 are by night.
    const [day, night] = [orders.filter(isDay), orders.filter((order) => !isDay(order))]
    const { hopper, ton } = loads(orders)
    return {
      allCount: orders.length,
      assignCount: assigned.length,
      noAssignCount: orders.length - assigned.length,
      carCount: trucksIn(orders),
      cubeCount: hopper,
      carWeightCount: ton,
      muckplaceCount: places.length,
      muckplaceCountArr: places,
      dayCount: day.length,
      dayMucktypeCount: muckTypes(day),
      nightCount: night.length,
      nightMucktyptCount: muckTypes(night),
    }
  },
  '/api/count/getDiggerStatisticsByManager': (world, fields) => {
    // Serves as filter and as key. Orders without an excavator's name are left out of `orderTotal`
    // too, and machines of the same name fall into one group.
    const diggerOf = (order: ReleasedOrder) => order.ext_related?.digger_list?.digger_name
    const orders = ordersOf(world, fields).filter(diggerOf)
    const diggerList = counts(orders, diggerOf).map(({ name, total }) => ({
      digger_info: { digger_name: name },
      total,
    }))
    return { diggerTotal: diggerList.length, orderTotal: orders.length, diggerList }
  },
})
