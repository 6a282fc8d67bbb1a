import { pointOf, type Point } from '@/api/map'
import { useCommonStore } from '@/store/common'
import { bd09ToGcj02 } from '@/utils/geo'
import { listOf, toNumber, type Id } from '@/utils/loose'

/** An electronic fence of a dumping site, in the map's coordinates. The radius is in metres. */
export type Fence = { center: Point; radius: number } | { path: Point[] }

interface StoredPoint {
  lng: Id
  lat: Id
}

interface StoredFence {
  fencingType?: string
  centerPoint: StoredPoint
  radius: Id
  path: StoredPoint[]
}

function toPosition(stored: StoredPoint): Point {
  const point = pointOf(stored)
  if (!point) throw new Error('A point of a fence has no position')
  const { gg_lng, gg_lat } = bd09ToGcj02(...point)
  return [gg_lng, gg_lat]
}

function readFence(information = ''): Fence | undefined {
  const { fencingType, centerPoint, radius, path }: StoredFence = JSON.parse(information)
  if (fencingType === 'circle') return { center: toPosition(centerPoint), radius: toNumber(radius, 0) }
  if (fencingType === 'polygon') return { path: path.map(toPosition) }
}

/** Never rejects. One broken fence hides all: an incomplete set would make a valid unloading look wrong. */
export async function getFencing(placeId: Id): Promise<Fence[]> {
  try {
    const { data } = await useCommonStore().AC_getFenceListById({ placeId })
    const named = listOf(data).filter(({ title }) => title)
    return listOf(named.map(({ information }) => readFence(information)))
  } catch {
    return []
  }
}
