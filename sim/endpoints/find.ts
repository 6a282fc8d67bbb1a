import { sameId, type Id } from '../../src/utils/loose.ts'
import type { ReleasedOrder } from '../data/orders.ts'
import { refuse } from '../server/reply.ts'
import type { World } from '../world.ts'

/** What requests narrow orders and entries down by. */
export interface Filter {
  projectId?: Id
  plateNumber?: string
  workType?: Id
  startDate?: string
  endDate?: string
}

export function siteOf(world: World, id: Id | undefined) {
  const site = world.sites.find((one) => sameId(one.id, id))
  if (!site) throw refuse('工地不存在')
  return site
}

export const truckOf = (world: World, plate: unknown) => world.trucks.find((truck) => truck.plate === plate)

/** The entry of a truck that is still on the site. */
export const openEntry = (world: World, { projectId, plateNumber }: Filter) =>
  world.entries.find(
    (entry) =>
      entry.car_plate_number === plateNumber &&
      sameId(entry.project_id_FK, projectId) &&
      entry.is_out === 0 &&
      entry.status !== -1,
  )

/** Periods arrive as days or as times, with dashes or slashes. */
const time = (text: unknown) => String(text).replace(/\//g, '-')

const shifts: Record<string, (shift: number) => boolean> = {
  day: (shift) => shift === 0 || shift === 3,
  night: (shift) => shift === 1 || shift === 4,
}

/** Whether a time lies in the days that a request asks for. */
export const isInPeriod = (moment = '', { startDate, endDate }: Filter) =>
  (!startDate || moment >= time(startDate)) && (!endDate || moment.slice(0, endDate.length) <= time(endDate))

/** The releases that a request asks for: of a site, in a period and a shift, of one truck. */
export function ordersOf(world: World, fields: Filter, { deleted = false } = {}): ReleasedOrder[] {
  const { projectId, workType, plateNumber } = fields
  const isShift = shifts[String(workType)] ?? (() => true)
  return world.orders.filter(
    (order) =>
      (order.status === -1) === deleted &&
      (!projectId || sameId(order.project_id_FK, projectId)) &&
      (!plateNumber || order.car_plate_number.includes(String(plateNumber))) &&
      isInPeriod(order.finish_time, fields) &&
      isShift(Number(order.work_type)),
  )
}

/** The same for entries. */
export const entriesOf = (world: World, fields: Filter, { deleted = false } = {}) =>
  world.entries.filter(
    (entry) =>
      (entry.status === -1) === deleted &&
      sameId(entry.project_id_FK, fields.projectId) &&
      entry.car_plate_number.includes(String(fields.plateNumber ?? '')) &&
      isInPeriod(entry.create_time, fields),
  )

export const isAbnormal = ({ normal }: ReleasedOrder) => normal !== '1'

export const wasChanged = ({ operate_related = [] }: ReleasedOrder) =>
  operate_related.some(({ operation_type }) => [3, 12, 13].includes(Number(operation_type)))

/** The administrators at work on a site. */
export const onDuty = (world: World, { projectId }: Filter) =>
  world.people.filter(({ id }) => sameId(world.onDuty.get(id), projectId))

export function groupBy<Row>(rows: Row[], key: (row: Row) => unknown): Record<string, Row[]> {
  const groups: Record<string, Row[]> = {}
  for (const row of rows) (groups[String(key(row))] ??= []).push(row)
  return groups
}
