import type { LocationInfo, PickedAddress } from '@/api/jsbridge'
import { regionOf } from '@/composables/pickAddress'
import { phonePlaceOf } from '@/composables/readAddress'
import type { Id } from '@/utils/loose'

/** Where a truck was unloaded; empty while that isn't known. */
export interface UnloadingPlace {
  addr: string
  lat: Id
  lng: Id
}

export function placeOfPhone(here: LocationInfo): UnloadingPlace {
  const { address, latitude, longitude } = phonePlaceOf(here)
  return { addr: address, lat: latitude, lng: longitude }
}

export function placePicked(picked: PickedAddress): UnloadingPlace {
  const { township, address, latitude = '', longitude = '' } = picked
  return { addr: regionOf(picked) + (township || address || ''), lat: latitude, lng: longitude }
}

const K = (Math.PI * 3000) / 180

/** From the map's coordinates (GCJ-02) to those of the notices (BD-09). */
export function transformFromGCJToBaidu(y: number, x: number) {
  const z = Math.hypot(x, y) + 0.00002 * Math.sin(y * K)
  const theta = Math.atan2(y, x) + 0.000003 * Math.cos(x * K)
  return { lat: z * Math.sin(theta) + 0.006, lng: z * Math.cos(theta) + 0.0065 }
}
