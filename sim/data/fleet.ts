/*
 * Narrows released orders to the fleet boss's trucks and counts them as trips. The plates that
 * carGroupsOf cuts from the world's truck list are the basis: fleetPlates flattens them,
 * withPlates filters by them, and fleetOrders applies both to what ordersOf finds. tripsByGroup
 * then splits orders by group and leaves the counting to tripsByPlate. The trips that drivers
 * entered themselves are generated from the same plates, independently of the orders.
 */
import dayjs from 'dayjs'
import type { PlateTrips } from '@/api/endpoints/common'
import type { RepairTrip } from '@/api/endpoints/driver'
import { sameId, type Id } from '../../src/utils/loose.ts'
import { ordersOf } from '../endpoints/find.ts'
import { timeText } from '../time.ts'
import { perWorld, type World } from '../world.ts'
import type { ReleasedOrder } from './orders.ts'

/** How the fleet boss has divided his trucks. */
export const carGroupsOf = perWorld(({ trucks }) => {
  // The groups are cut by position, so reordering the trucks moves them between groups: indexes 0
  // to 2 go to the first, 4 and up to the second.
  const plates = trucks.map(({ plate }) => plate)
  return [
    { id: 1, car_group_name: '白班一组', plates: plates.slice(0, 3) },
    // The fourth truck has no known owner.
    { id: 2, car_group_name: '夜班二组', plates: plates.slice(4) },
  ]
})

/** How he lets his drivers work. */
export const fleetWorkOf = perWorld(() => ({ is_photo: 1, config: '' }))

/** The plates of one group, or else of all. */
export const fleetPlates = (world: World, groupId?: Id) =>
  carGroupsOf(world).flatMap(({ id, plates }) => (!groupId || sameId(id, groupId) ? plates : []))

export const withPlates = (orders: ReleasedOrder[], plates: string[]) =>
  orders.filter(({ car_plate_number }) => plates.includes(car_plate_number))

export interface FleetFilter {
  start_date?: string
  end_date?: string
  work_type?: Id
  project_id?: Id
}

/** The releases of the fleet boss's trucks that a request asks for. */
export function fleetOrders(world: World, fields: FleetFilter, { deleted = false } = {}) {
  const { start_date: startDate, end_date: endDate, work_type: workType, project_id: projectId } = fields
  return withPlates(
    ordersOf(world, { startDate, endDate, workType, projectId }, { deleted }),
    fleetPlates(world),
  )
}

/**
 * Counts trips in nested records: plate, then driver, then unloading place, then soil type. Each
 * level is created when first needed.
 */
export function tripsByPlate(orders: ReleasedOrder[]) {
  const trips: PlateTrips = {}
  for (const { car_plate_number, driver_name, is_assign, muckplace, mucktype = '' } of orders) {
    const places = ((trips[car_plate_number] ??= {})[driver_name || '未登记司机'] ??= {})
    // Number() makes a text '0' falsy too, so an unassigned load falls under '自倒' even if it names
    // a place.
    const types = (places[(Number(is_assign) && muckplace) || '自倒'] ??= {})
    types[mucktype] = Number(types[mucktype] ?? 0) + 1
  }
  return trips
}

/**
 * The total covers the orders as passed in, so it equals the sum of the group counts only if they
 * were narrowed to the fleet's plates before.
 */
export const tripsByGroup = (world: World, orders: ReleasedOrder[]) => ({
  list: carGroupsOf(world).map(({ plates, ...group }) => {
    const own = withPlates(orders, plates)
    return { ...group, count: own.length, cars: tripsByPlate(own) }
  }),
  total: orders.length,
})

interface ExtraTrip {
  plate: string
  head: string
  end: string
  time: string
  /** Absent: the truck's usual driver. */
  driverId?: Id
  details: RepairTrip
}

/** Trips that the drivers have entered themselves, newest first. */
export const extraTripsOf = perWorld((world): ExtraTrip[] => {
  const plates = fleetPlates(world)
  // Without plates the length is 0, so no index is taken modulo 0. With five plates the trips
  // would take indexes 0, 3, 1, 4, 2 in turn.
  return Array.from({ length: plates.length && 40 }, (_, i) => ({
    plate: plates[(i * 3) % plates.length],
    head: ['滨江新城', '前海湾基坑'][i % 2],
    end: ['盐田码头', '东湖渣土场', '宝安填海区'][i % 3],
    time: timeText(dayjs().subtract(i * 3, 'hour')),
    details: {
      loading_addr: '深圳市南山区滨海大道3001号',
      price: 300 + 20 * (i % 4),
      mileage: 18 + (i % 9),
      remark: i % 2 ? '' : '门岗手机没电，未能扫牌',
      img: 'repair/现场照片.jpg,repair/卸土照片.jpg',
    },
  }))
})
