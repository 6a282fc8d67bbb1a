/*
 * Counts the released orders of building sites and handles duty, fleets and release templates. The
 * counting endpoints work alike: ordersOf selects orders by the request's fields, groupBy splits
 * them by one of the small Key functions, and `loads` adds up each group. `tree` repeats this for
 * a list of keys and so yields nested results. The duty, fleet and template handlers are the ones
 * that write to the world.
 */
import type { CarCountRow, ReleaseTemplate } from '@/api/endpoints/admin'
import { sameId, type Id } from '../../../src/utils/loose.ts'
import type { ReleasedOrder } from '../../data/orders.ts'
import { newId } from '../../data/sites.ts'
import { refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { entriesOf, groupBy, isAbnormal, onDuty, ordersOf, siteOf, type Filter } from '../find.ts'

const isAssigned = (order: ReleasedOrder) => Number(order.is_assign) === 1

/**
 * A missing value counts as 0 and numbers kept as text are converted. Rounding to two decimals
 * removes floating-point remainders, so 0.1 and 0.2 add up to 0.3.
 */
const sum = (orders: ReleasedOrder[], value: (order: ReleasedOrder) => unknown) =>
  Math.round(orders.reduce((total, order) => total + Number(value(order) ?? 0), 0) * 100) / 100

/**
 * The tons of a trip are the weight on the way out less the weight on the way in: 31.5 out and 12
 * in add 19.5.
 */
export const loads = (orders: ReleasedOrder[]) => ({
  total: orders.length,
  hopper: sum(orders, ({ carhopper }) => carhopper),
  ton: sum(orders, ({ in_weight, out_weight }) => Number(out_weight) - Number(in_weight)),
})

type Key = (order: ReleasedOrder) => unknown

/** Loads in steps, such as by fleet, by truck and by muck type: each with its own `data` below it. */
function tree(orders: ReleasedOrder[], [key, ...keys]: Key[]): Record<string, object> {
  // Each level uses up one key, and the last has no `data`: with fleet and plate as keys, a
  // fleet's `data` holds its trucks, and these end the tree. The company id is that of the group's
  // first order, so at a level that mixes fleets it speaks for that order alone.
  const groups = Object.entries(groupBy(orders, key))
  return Object.fromEntries(
    groups.map(([name, rows]) => [
      name,
      {
        car_company_id_FK: rows[0].car_company_id_FK,
        ...loads(rows),
        ...(keys.length && { data: tree(rows, keys) }),
      },
    ]),
  )
}

export const plate: Key = (order) => order.car_plate_number
const fleet: Key = (order) => order.car_company
const muckType: Key = (order) => order.mucktype
/**
 * An order that isn't assigned counts as '自倒', whatever muckplace it carries.
 */
export const place: Key = (order) => (isAssigned(order) ? order.muckplace : '自倒')

const count = (orders: ReleasedOrder[], key: Key) => Object.keys(groupBy(orders, key)).length

export const own = (orders: ReleasedOrder[], userId: unknown) =>
  orders.filter((order) => sameId(order.manage_out_user_id_FK, userId as number))

function byTruck(world: World, fields: Filter): CarCountRow[] {
  // One row per truck, built on the fields of its first order. `ids` and `total` follow the spread
  // so that they win over fields of the same name.
  return Object.values(groupBy(ordersOf(world, fields), plate)).map((orders) => ({
    ...orders[0],
    ids: orders.map(({ id }) => id),
    total: orders.length,
  }))
}

serve({
  '/api/manager/goToWork': (world, { projectId }, user) => {
    // The id is stored as a number because onDuty is also read with a strict comparison, in
    // administratorsAt, where the text '101' would not equal 101. Going to work elsewhere replaces
    // the former entry, as the map holds one site per user.
    if (user) world.onDuty.set(user.id, Number(projectId))
  },
  '/api/manager/goOffWork': (world, _fields, user) => {
    if (user) world.onDuty.delete(user.id)
  },

  '/api/count/projectOrderCount': (world, fields, user) => {
    const orders = ordersOf(world, fields)
    // `my` and `abnormal` cover the user's own orders, whereas `total` and `carCount` cover all
    // that the filter lets through.
    const mine = own(orders, user?.id)
    const managers = onDuty(world, fields)
    return {
      total: orders.length,
      my: mine.length,
      abnormal: mine.filter(isAbnormal).length,
      carCount: count(orders, plate),
      incount: entriesOf(world, fields).length,
      managers: managers.map(({ username }) => ({ user_related: { username } })),
    }
  },

  '/api/car/carCount': (world, fields) => ({ list: byTruck(world, fields) }),
  /** One day of orders; `dateTime` asks for an older one. */
  '/api/car/carOrderBills': (world, { dateTime, ...fields }) => {
    // The order of the days follows that of the orders, so paging back in time relies on ordersOf
    // giving the newest first. With orders on 05-03 and 05-01, the first answer shows 05-03 and
    // names 05-01 as the next day.
    const days = groupBy(ordersOf(world, fields), ({ finish_time }) => finish_time?.slice(0, 10))
    const dates = Object.keys(days)
    // Without a dateTime the first day is shown. If there are no orders either, the date is an
    // empty string and `list` is undefined.
    const date = String(dateTime || dates[0] || '')
    const inCount = entriesOf(world, { ...fields, startDate: date, endDate: date }).length
    // Even the oldest day gets a `nextDateTime`: without one the app shows no day.
    return { date, list: days[date], inCount, nextDateTime: dates[dates.indexOf(date) + 1] ?? '1970-01-01' }
  },
  '/api/car/countByCarPlaceType': (world, fields) => tree(ordersOf(world, fields), [plate, place, muckType]),
  '/api/carteam/groupByGroupAndCar': (world, fields) => tree(ordersOf(world, fields), [fleet, plate]),
  '/api/carteam/groupByGroupAndMucktypeAndPlace': (world, fields) => {
    const orders = ordersOf(world, fields)
    // `data` goes four levels deep, while the counts beside it are taken over all the orders: a
    // plate seen under two fleets counts once in carPlateCount.
    return {
      companyCount: count(orders, fleet),
      carPlateCount: count(orders, plate),
      ...loads(orders),
      data: tree(orders, [fleet, plate, muckType, place]),
    }
  },
  '/api/muckplace/muckPlaceCount': (world, fields) => tree(ordersOf(world, fields), [place]),
  '/api/muckplace/getPlaceTeamCarCount': (world, { isAssign, ...fields }) => {
    // isAssign is split off from the other fields and applied here, so ordersOf isn't asked to
    // filter by it.
    const orders = ordersOf(world, fields).filter((order) => sameId(order.is_assign, isAssign))
    const load = (rows: ReleasedOrder[]) => {
      const { total, hopper, ton } = loads(rows)
      return { total, carhopper: hopper, weight: ton }
    }
    // Nests places, their fleets and the fleets' trucks. `teams` is an object keyed by fleet,
    // while places and `cars` are arrays, which is why `tree` doesn't serve here.
    return Object.entries(groupBy(orders, place)).map(([muckplace, rows]) => ({
      muckplace,
      muckplaceId: rows[0].muckplace_id_FK,
      ...load(rows),
      teams: Object.fromEntries(
        Object.entries(groupBy(rows, fleet)).map(([name, trips]) => [
          name,
          {
            car_company_id_FK: trips[0].car_company_id_FK,
            plateCount: count(trips, plate),
            ...load(trips),
            cars: Object.entries(groupBy(trips, plate)).map(([car_plate_number, { length: total }]) => ({
              car_plate_number,
              total,
            })),
          },
        ]),
      ),
    }))
  },

  '/api/manager/getCarTeamList': (world, { projectId }) => {
    const { fleets } = siteOf(world, projectId)
    // One list answers under both names, so a fleet added through addManagerCarTeam shows up in
    // each.
    return { car_company: fleets, car_group: fleets }
  },
  '/api/manager/addManagerCarTeam': (world, { projectId, title }) => {
    const { fleets } = siteOf(world, projectId)
    if (fleets.some((one) => one.title === title)) return refuse('车队已存在', -4)
    const id = newId()
    fleets.push({ id, title: String(title) })
    return { newId: id }
  },
  '/api/carteam/deleteCarCompany': (world, { id }) => {
    for (const site of world.sites) site.fleets = site.fleets.filter((one) => !sameId(one.id, id))
  },

  '/api/projectConfig/quickSelectList': (world, { projectId }) => siteOf(world, projectId).templates,
  '/api/projectConfig/quickSelectChange': () => false,
  '/api/projectConfig/quickSelectOperate': (world, fields) => {
    const { id, status, projectId, title, carhopper, isOpening } = fields
    // An existing template leads to its site, so an edit or a deletion doesn't depend on
    // projectId. That field decides only when no site holds the template, as with a new one.
    const site = world.sites.find(({ templates }) => templates.some((one) => sameId(one.id, id)))
    const { templates, muckPlaces, muckTypes, fleets, diggers } = site ?? siteOf(world, projectId)
    const chosen = <Row extends { id: Id }>(rows: Row[], id?: Id) =>
      rows.find((row) => sameId(row.id, id)) ?? null

    const old = templates.findIndex((one) => sameId(one.id, id))
    // Status -1 deletes the template and ends the request; `void` keeps the removed row out of the
    // answer.
    if (sameId(status, -1)) return void templates.splice(old, 1)
    // Only one can be in use.
    if (sameId(isOpening, 1)) for (const one of templates) one.isOpening = 0
    // Built anew from the request and not merged with the old template, so former choices don't
    // carry over. The chosen rows are the site's own objects, or null where no row has the id.
    const template: ReleaseTemplate = {
      id: id ?? newId(),
      title: String(title),
      carhopper,
      isOpening: isOpening ?? 0,
      muckplace: chosen(muckPlaces, fields.muckPlaceId),
      mucktype: chosen(muckTypes, fields.muckTypeId),
      car_company: chosen(fleets, fields.carCompanyId),
      digger_list: chosen(diggers, fields.diggerId),
    }
    // An edited template keeps its position in the list; a new one goes to the end.
    if (old < 0) templates.push(template)
    else templates[old] = template
  },
})
