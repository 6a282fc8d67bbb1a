import type { TrackQuery } from '@/api/endpoints/common'
import { useCommonStore } from '@/store/common'
import { toNumber, type Id } from '@/utils/loose'
import { toMapPoints, type MapPoint } from '@/utils/track'

export interface Track {
  /** What was asked; its times label the two ends. */
  query: TrackQuery
  points: MapPoint[]
  /** Kilometres by the server's count; 0 when it gives none. */
  distance: number
  /** 1: the user may see tracks. */
  trail_switch?: Id
  errmsg?: string
}

/** One truck's track, ready for the map. Rejects with the server's refusal, or with a network error. */
export async function fetchTrack(query: TrackQuery): Promise<Track> {
  const { data, distance, trail_switch, errmsg } = await useCommonStore().AC_getCoord({ ...query })
  return { query, points: toMapPoints(data?.result), distance: toNumber(distance, 0), trail_switch, errmsg }
}
