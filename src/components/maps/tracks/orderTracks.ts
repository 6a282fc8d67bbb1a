import { shallowReactive, toRaw } from 'vue'
import type { TrackQuery } from '@/api/endpoints/common'
import type { SiteOrder } from '@/api/endpoints/order'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { is, listOf, sameId } from '@/utils/loose'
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

/** Nothing for a truck that hasn't left its site yet. `periodFrom` gives the period for the time of its exit. */
export function trackQueryOf(order: SiteOrder, periodFrom = orderTrackWindow): TrackQuery | undefined {
  if (!order.finish_time) return
  return {
    vclN: order.car_plate_number,
    projectId: order.project_id_FK ?? '',
    ...periodFrom(order.finish_time),
  }
}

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

/** Never rejects. Without a query there is no track. */
export async function runTrack(state: OrderTrackState, query?: TrackQuery) {
  Object.assign(state, { step: 'asking', track: undefined, failure: undefined })
  try {
    const track = query && (await fetchTrack(query))
    if (!track) return
    if (!is(track.trail_switch ?? 1, 1)) state.failure = track
    else if (track.points.length) state.track = track
  } catch (failure) {
    state.failure = failure
  } finally {
    state.step = 'done'
  }
}
