import { Role } from '../../../src/utils/roles.ts'
import { fleetOrders, tripsByGroup } from '../../data/fleet.ts'
import type { ReleasedOrder } from '../../data/orders.ts'
import { serve } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { plate } from '../site/siteWork.ts'
import { counts, isAssigned } from '../statistics/statistics.ts'

const destinations = (orders: ReleasedOrder[]) =>
  counts(orders, (order) => (isAssigned(order) ? order.muckplace : '')).map(({ name, total }) => ({
    total,
    muckplace: name ? { title: name } : undefined,
  }))

const hasLeft = ({ people }: World, name: string) =>
  people.some(({ username, roles }) => username === name && !roles.includes(Role.driver))

serve({
  '/api/carteam/projectOrderStatistic': (world, fields) => {
    const orders = fleetOrders(world, fields)
    return {
      total: orders.length,
      zd: orders.filter((order) => !isAssigned(order)).length,
      delete: fleetOrders(world, fields, { deleted: true }).length,
    }
  },
  '/api/carteam/projectCarOrderStatistic': (world, fields) =>
    counts(fleetOrders(world, fields), plate).map(({ rows: [latest], total }) => ({ ...latest, total })),
  '/api/carteam/orderStatisticNew': (world, fields) => tripsByGroup(world, fleetOrders(world, fields)),
  '/api/carteam/getMyDriverStatistic': (world, fields) => {
    const orders = fleetOrders(world, fields)
    const list = counts(orders, (order) => order.driver_name ?? '').map(({ name, total, rows }) => ({
      driver: name ? { username: name } : null,
      status: hasLeft(world, name) ? -1 : 1,
      total,
      count: total,
      list: counts(rows, plate).map((car) => ({
        car_plate_number: car.name,
        total: car.total,
        list: destinations(car.rows),
      })),
    }))
    return { list, teamCount: list.length, total: orders.length }
  },
})
