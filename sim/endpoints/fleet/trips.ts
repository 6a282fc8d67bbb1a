import type { LoadingPeriod } from '@/api/endpoints/driver'
import { is, type Id } from '../../../src/utils/loose.ts'
import {
  carGroupsOf,
  extraTripsOf,
  fleetOrders,
  fleetPlates,
  tripsByGroup,
  tripsByPlate,
  withPlates,
} from '../../data/fleet.ts'
import type { ReleasedOrder } from '../../data/orders.ts'
import { serve } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { groupBy, isInPeriod } from '../find.ts'

const tally = <Row>(rows: Row[], key: (row: Row) => unknown) =>
  Object.entries(groupBy(rows, key)).map(([name, { length }]) => ({ name, count: length }))

const trucksIn = (orders: ReleasedOrder[]) => tally(orders, (order) => order.car_plate_number).length

function extraTrips(world: World, { startTime, endTime }: LoadingPeriod, groupId?: Id) {
  const plates = fleetPlates(world, groupId)
  const trips = extraTripsOf(world).filter(
    ({ plate, time }) =>
      plates.includes(plate) && isInPeriod(time, { startDate: startTime, endDate: endTime }),
  )
  return { trips, loadingCount: trips.length, plateCount: tally(trips, (trip) => trip.plate).length }
}

serve({
  '/api/carteam/orderCountData': (world, fields) => {
    const orders = fleetOrders(world, fields)
    const assigned = orders.filter(({ is_assign }) => is(is_assign, 1))
    const list = tally(assigned, (order) => order.muckplace).map(({ name, count }) => ({
      muckplace: name,
      total: count,
    }))
    return {
      total: orders.length,
      zd: orders.length - assigned.length,
      car_count: trucksIn(orders),
      muck_count: list.length,
      list,
    }
  },
  '/api/carteam/orderStatistic': (world, { is_group, car_plate_number = '', ...fields }) => {
    const orders = fleetOrders(world, fields)
    if (is_group) return tripsByGroup(world, orders)
    const own = withPlates(orders, [car_plate_number])
    return { list: tripsByPlate(own), total: own.length }
  },
  '/api/carteam/driverStatistic': (world, fields) =>
    tally(fleetOrders(world, fields), (order) => order.driver_name),
  '/api/carteam/groupByCarGroup': (world, fields) => {
    const orders = fleetOrders(world, fields)
    const groups = carGroupsOf(world).map(({ id, car_group_name, plates }) => {
      const own = withPlates(orders, plates)
      return { title: car_group_name, car_company_id_FK: id, car_count: trucksIn(own), total: own.length }
    })
    return { group_count: groups.length, order_count: orders.length, groups }
  },

  '/api/driver/driverLoadingCount': (world, fields) => {
    const { trips, ...totals } = extraTrips(world, fields)
    return {
      ...totals,
      head: tally(trips, (trip) => trip.head).map(({ name, count }) => ({ head: { title: name }, count })),
      end: tally(trips, (trip) => trip.end).map(({ name, count }) => ({ end: { title: name }, count })),
    }
  },
  '/api/driver/driverLoadingPlateCount': (world, fields) => {
    const { trips, ...totals } = extraTrips(world, fields, fields.groupGlobalId)
    const list: Record<string, Record<string, { count: number }>> = {}
    for (const { plate, head, end } of trips)
      for (const name of [head, end]) ((list[plate] ??= {})[name] ??= { count: 0 }).count++
    return { ...totals, list }
  },
})
