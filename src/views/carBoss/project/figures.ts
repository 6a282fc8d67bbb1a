/*
 * Turns replies about a site's orders into what its panels show. `daysAtSite` builds the question
 * from the chosen days and the selections in the stores; the other functions are pure and shape
 * the replies, treating missing lists as empty and counts that come as texts as numbers.
 */
import type { DaysAtSite, DriverTrips, FleetOrderCounts } from '@/api/endpoints/carBoss'
import type { CarGroupCount, PlateTrips } from '@/api/endpoints/common'
import { dayRange } from '@/components/calendar/ranges'
import { useCommonStore } from '@/store/common'
import { useProjectStore } from '@/store/project'
import { entriesOf, is, listOf, sumOf, toNumber, type Id } from '@/utils/loose'

/** What every panel asks about: the selected site, these days, the chosen shift. */
export function daysAtSite(days: Date[]): DaysAtSite {
  // The site and the shift are read from the stores at each call, so a request made after a new
  // selection uses it.
  const { startDate, endDate } = dayRange(days)
  return {
    start_date: startDate,
    end_date: endDate,
    project_id: useProjectStore().Selected.id,
    work_type: useCommonStore().workType.id,
  }
}

/**
 * The second figure is `total` less `zd`. Both fall back to NaN instead of 0, so that a missing
 * one makes the difference NaN, which `|| 0` turns into 0: 12 and '5' give 7, but 12 without `zd`
 * gives 0 and not 12.
 */
export const orderCounts = ({ total, zd, delete: deleted }: FleetOrderCounts = {}) =>
  [
    { label: '全部工单', value: toNumber(total, 0), type: undefined },
    { label: '渣土场工单', value: toNumber(total, NaN) - toNumber(zd, NaN) || 0, type: 'ztc' },
    { label: '自倒工单', value: toNumber(zd, 0), type: 'zd' },
    { label: '已删除工单', value: toNumber(deleted, 0), type: 'del' },
  ] as const

export const sumOfOrders = (cars: { total?: Id }[]) => sumOf(cars, 'total')

/**
 * A missing count ranks as 0. `sort` reorders the very array that `listOf` returns.
 */
export const busiestFirst = (groups?: CarGroupCount[]) =>
  listOf(groups).sort((a, b) => toNumber(b.count, 0) - toNumber(a.count, 0))

export const driverName = ({ driver, status }: DriverTrips) =>
  `${driver?.username || '-'}${is(status, -1) ? '（已移除）' : ''}`

/** For each plate its lines of driver, destination and muck type; a repeated name is left blank. */
export const dumpingLines = (cars?: PlateTrips) =>
  entriesOf(cars).map(([plate, drivers]) => ({
    name: plate,
    lines: entriesOf(drivers).flatMap(([driver, places]) =>
      entriesOf(places).flatMap(([place, types], i) =>
        entriesOf(types).map(([type, orders], k) => [
          i || k ? '' : driver,
          k ? '' : place,
          ` (${orders}车) \u00A0\u00A0\u00A0${type}`,
        ]),
      ),
    ),
  }))

/** For each plate that a driver drove: its orders and their destinations. */
export const destinationLines = ({ list }: DriverTrips) =>
  listOf(list).map((car) => {
    const places = listOf(car.list).map(
      ({ total, muckplace }) => ` (${total ?? 0}车)${muckplace?.title || '自倒'}`,
    )
    // There is one line for each plate, and its second cell holds the whole array of destinations.
    return { name: car.car_plate_number ?? '', lines: [[car.total ?? 0, places]] }
  })
