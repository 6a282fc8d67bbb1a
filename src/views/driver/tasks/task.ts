/*
 * Derives what is shown of a dispatch task: status, date, route in one line, and the name, kind
 * and tag of a point. Results depend on the arguments and the current time, so a status can change
 * at midnight without new data.
 */
import dayjs from 'dayjs'
import type { DispatchTask, RoutePoint } from '@/api/endpoints/driver'
import { listOf } from '@/utils/loose'

/** Falls back to null because dayjs reads `undefined` as now. */
const dayOf = (time?: string) => dayjs(time ?? null)
const isToday = (time?: string) => dayOf(time).isSame(dayjs(), 'day')

export function statusOf({ task_date }: DispatchTask) {
  // Today has to be tested first: at 00:10 a task for 23:00 the same day is still ahead, yet
  // counts as 进行中. A missing date is neither today nor later and ends as 已完成.
  if (isToday(task_date)) return '进行中'
  return dayOf(task_date).isAfter(dayjs()) ? '待出发' : '已完成'
}

export const dateOf = ({ task_date }: DispatchTask, format: string) =>
  dayOf(task_date).isValid() ? dayOf(task_date).format(format) : '-'

/** The boss has changed the route on the task's own day, which is today. */
export const isRerouted = ({ task_date, histories }: DispatchTask) =>
  isToday(task_date) && listOf(histories).some(({ create_time }) => isToday(create_time))

export const routeText = ({ transport_route }: DispatchTask) =>
  listOf(transport_route)
    .map(({ point_name }) => point_name ?? '')
    .filter(Boolean)
    .map((name) => (name.length > 8 ? `${name.slice(0, 8)}...` : name))
    .join(' -> ') || '-'

export const nameOf = ({ point_name, name, remark }: RoutePoint) => point_name || name || remark || '-'

interface Kind {
  tag?: string
  colour: string
  isParking?: boolean
}

export const parking: Kind = { tag: '停车场', colour: '#52c41a', isParking: true }
export const loading: Kind = { tag: '装车点', colour: '#f08236' }
export const unloading: Kind = { tag: '卸土点', colour: '#4080ff' }
export const ROUTE_COLOUR = '#4080ff'

/**
 * Kind 4 keeps the colour and the parking flag but has no tag.
 */
const kinds: Record<string, Kind> = {
  1: parking,
  2: loading,
  3: unloading,
  4: { ...parking, tag: undefined },
}

/**
 * A null point_type gives way to type, and Number lets '3' find the same kind as 3. An unknown
 * kind gets the route's colour and no tag.
 */
export const kindOf = ({ point_type, type }: RoutePoint): Kind =>
  kinds[Number(point_type ?? type)] ?? { colour: ROUTE_COLOUR }

/** Both ends count as parking places, whatever their kind. */
export function tagOf(route: RoutePoint[], index: number) {
  if (index === 0) return '起点停车场'
  return index === route.length - 1 ? '终点停车场' : kindOf(route[index]).tag
}
