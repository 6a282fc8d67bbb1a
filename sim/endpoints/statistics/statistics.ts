/*
 * Groups orders by day, hour, truck, place, muck type or excavator and answers with the totals.
 * `counts` is the common step: the helpers above the handlers rename its groups, and handlers that
 * need more detail count a group's rows again. Several results depend on orders coming newest
 * first, because groups of dates and hours keep the order in which they first appear.
 */
import { sameId } from '../../../src/utils/loose.ts'
import { fleetOrders } from '../../data/fleet.ts'
import type { ReleasedOrder } from '../../data/orders.ts'
import { serve } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { groupBy, onDuty, ordersOf, type Filter } from '../find.ts'
import { loads, place, plate } from '../site/siteWork.ts'

/**
 * Finish times are cut as text: ten characters leave the date, thirteen the date and hour.
 */
const dayOf = ({ finish_time }: ReleasedOrder) => finish_time?.slice(0, 10)
const hourOf = ({ finish_time }: ReleasedOrder) => finish_time?.slice(0, 13)
/**
 * A `work_type` of null becomes 0 and counts as day; an undefined one becomes NaN and falls to the
 * night.
 */
export const isDay = ({ work_type }: ReleasedOrder) => [0, 3].includes(Number(work_type))

/**
 * Names come back as text, even for numeric ids, so a caller that needs a number has to convert.
 * Names that look like whole numbers are listed first, in ascending order, whatever the order of
 * the rows.
 */
export const counts = (orders: ReleasedOrder[], key: (order: ReleasedOrder) => unknown) =>
  Object.entries(groupBy(orders, key)).map(([name, rows]) => ({ name, total: rows.length, rows }))

const plates = (orders: ReleasedOrder[]) =>
  counts(orders, plate).map(({ name, total }) => ({ plateNumber: name, count: total }))

const places = (orders: ReleasedOrder[]) =>
  counts(orders, place).map(({ name, total }) => ({ muckplace: name, total }))

/**
 * Reversed so that hours run forward in time, given orders that come newest first.
 */
const hours = (orders: ReleasedOrder[]) =>
  counts(orders, hourOf)
    .map(({ name, total }) => ({ finish_time: name, total }))
    .reverse()

export const isAssigned = ({ is_assign }: ReleasedOrder) => sameId(is_assign, 1)

const marks = (world: World, fields: Filter) =>
  counts(ordersOf(world, fields), dayOf).map(({ name, total }) => ({ date: name, orderAmount: total }))

/**
 * Both shifts are present even without rows, with zeros and empty lists. Every row lands in
 * exactly one: of 7 rows with 4 by day, 3 are by night. The captain counts are numbers of
 * different `car_company` values.
 */
export function shiftCard(date: string, rows: ReleasedOrder[]) {
  const [day, night] = [rows.filter(isDay), rows.filter((order) => !isDay(order))]
  const fleets = (orders: ReleasedOrder[]) => counts(orders, (order) => order.car_company).length
  return {
    date,
    day: {
      dayCount: day.length,
      dayCaptainCount: fleets(day),
      dayCarCount: plates(day).length,
      dayList: plates(day),
    },
    night: {
      nightCount: night.length,
      nightCaptainCount: fleets(night),
      nightCarCount: plates(night).length,
      nightList: plates(night),
    },
  }
}

serve({
  '/api/count/calendarOrderCount': marks,

  '/api/report/assign': (world, fields) => {
    const orders = ordersOf(world, fields)
    return {
      assignCount: hours(orders.filter(isAssigned)),
      noAssignCount: hours(orders.filter((order) => !isAssigned(order))),
      workManager: onDuty(world, fields).map(({ username }) => ({ user: { username } })),
    }
  },
  '/api/report/groupByCarAndPlace': (world, fields) =>
    Object.fromEntries(counts(ordersOf(world, fields), plate).map(({ name, rows }) => [name, places(rows)])),
  /** The newest day up to the given one. */
  '/api/report/orderStatisticsByProjectId': (world, { startDate, ...fields }) => {
    // `startDate` is taken out of the fields and passed as the upper limit, so that it doesn't
    // bound the search from below as well.
    const days = counts(ordersOf(world, { ...fields, endDate: startDate }), dayOf)
    // The first group is the newest day and the second the one before it, whose date becomes
    // `nextDate`. If the 9th is asked for and orders exist on the 8th and 5th, the card shows the
    // 8th and points to the 5th. Without orders, an empty card keeps the date asked for.
    const [{ name: date, rows }, before] = days.length ? days : [{ name: startDate, rows: [] }]
    return { ...shiftCard(date, rows), nextDate: before?.name ?? '' }
  },
  '/api/carteam/carCard': (world, fields) =>
    counts(fleetOrders(world, fields), dayOf).map(({ name, rows }) => shiftCard(name, rows)),
  '/api/car/countByCarPlaceTypeNew': (world, fields) =>
    counts(ordersOf(world, fields), (order) => order.mucktype).map(({ name, rows }) => {
      // The totals of a muck type come from the same rows as `child`, so trucks and places below
      // add up to `total`.
      const { total, hopper, ton } = loads(rows)
      // Each truck's places are counted from its loads of this muck type; a truck that hauled two
      // types appears under both.
      const child = counts(rows, plate).map((truck) => ({
        car_plate_number: truck.name,
        child: places(truck.rows),
      }))
      return { mucktype: name, total, muck_total: hopper, muck_weight_total: ton, child }
    }),
  '/api/digger/diggerCount': (world, { startTime, endTime, ...fields }) =>
    counts(
      ordersOf(world, { ...fields, startDate: startTime, endDate: endTime }),
      (order) => order.ext_related?.digger_list?.id,
    )
      .filter(({ name }) => name !== 'undefined')
      .map(({ name, total, rows }) => ({
        digger_id_FK: Number(name),
        digger_name: rows[0].ext_related?.digger_list?.digger_name,
        count: total,
        isLoadingDigger: 0,
        plates: plates(rows),
      })),
})
