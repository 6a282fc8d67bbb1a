import { shallowReactive, toRaw } from 'vue'
import type { TrackQuery } from '@/api/endpoints/common'
import type { SiteOrder } from '@/api/endpoints/order'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { is, listOf, sameId } from '@/utils/loose'
import { oneAtATime } from '@/utils/oneAtATime'
import { Role } from '@/utils/roles'
import { orderTrackWindow } from '@/utils/track'
import { fetchTrack, type Track } from './fetchTrack'

/** A site administrator sees tracks only when the boss has named him for the selected site. */
export function mayTrack() {
  const user = useUserStore()
  if (!user.actsAs(Role.siteAdmin)) return true
  const { id, projectConfig } = useProjectStore().Selected
  return listOf(projectConfig.work.selectAdminList?.[id]).some((named) => sameId(named, user.info.id))
}

export const trackQueryOf = (order: SiteOrder, period = orderTrackWindow(order.finish_time)): TrackQuery => ({
  vclN: order.car_plate_number,
  projectId: order.project_id_FK ?? '',
  ...period,
})

/** The loading state of an order's track. */
export interface OrderTrackState {
  step: 'unasked' | 'asking' | 'done'
  /** Only when there is something to draw. */
  track?: Track
  /** Without a track: the reply or the error that says why. */
  failure?: unknown
}

/** Cached per order object, so a track survives its card's unmounting in a long list, but not a reload. */
const states = new WeakMap<object, OrderTrackState>()

export function trackStateOf(order: object) {
  const record = toRaw(order)
  if (!states.has(record)) states.set(record, shallowReactive({ step: 'unasked' }))
  return states.get(record)!
}

/** Never rejects. */
export async function runTrack(state: OrderTrackState, query: TrackQuery) {
  Object.assign(state, { step: 'asking', track: undefined, failure: undefined })
  try {
    const track = await fetchTrack(query)
    if (!is(track.trail_switch ?? 1, 1)) state.failure = track
    else if (track.points.length) state.track = track
  } catch (failure) {
    state.failure = failure
  }
  state.step = 'done'
}

/** The cards of a list ask one after another. */
export const inTurn = oneAtATime()
