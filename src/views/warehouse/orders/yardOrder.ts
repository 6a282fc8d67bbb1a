import type { YardPhotos, YardServerOrder } from '@/api/endpoints/ware'
import { pathsOf } from '@/components/orders/pictures/pictures'
import { parseJson } from '@/utils/json'
import { ModGoBack } from '@/utils/local_key'
import type { Direction } from '@/utils/yard'
import { directions } from '../weighing/weighings'

export const DETAIL_PAGE = '/common/wareOrderDetail'

/** The keys of the browser's store under which an order is handed to the next page. */
export const HELD_ORDER = 'wareOfflineDeatail'
export const OPENED_ORDER = 'orderModify'

/** The lists that lead to the details know a return by these marks. */
export const returnMarks = { stream: 'gobackDetails', trucks: ModGoBack }

/** The first and the second weighing of an order. */
export function weighingsOf(order: Partial<YardServerOrder>, direction: Direction) {
  const { first, second } = directions[direction]
  return [first, second].map(({ truck, weight, time, by }) => ({
    label: `${truck}过磅`,
    weight: order[weight],
    time: order[time],
    manager: order[by]?.username || '-',
  }))
}

/** When the truck left, or else when it came. */
export function lastWeighed(order: Partial<YardServerOrder>, direction: Direction) {
  const [first, second] = weighingsOf(order, direction)
  return second.time || first.time
}

/** `img` is JSON text or a record. A group that it lacks stays absent. */
export function photosOf({ img }: { img?: unknown }): YardPhotos {
  const groups = typeof img === 'string' ? parseJson<unknown>(img, {}) : img
  if (!groups || typeof groups !== 'object') return {}
  return Object.fromEntries(Object.entries(groups).map(([name, paths]) => [name, pathsOf(paths)]))
}

export const allPhotosOf = (order: { img?: unknown }) => Object.values(photosOf(order)).flat()
