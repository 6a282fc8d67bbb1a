import { cityPlatePrefixes } from '@/utils/cityPlatePrefixes'
import { DIG_DRIVER_GO_WORK_CITY, DIG_DRIVER_OUT_CAR_PLATE_PREFIX } from '@/utils/local_key'

export const rememberPrefix = (plate: string) =>
  localStorage.setItem(DIG_DRIVER_OUT_CAR_PLATE_PREFIX, plate.slice(0, 2))

/** The plate prefix of the last truck, or else of the city where the driver has clocked on. */
export const likelyPrefix = () =>
  localStorage.getItem(DIG_DRIVER_OUT_CAR_PLATE_PREFIX) ||
  cityPlatePrefixes[localStorage.getItem(DIG_DRIVER_GO_WORK_CITY) ?? ''] ||
  '粤B'

/** The plates that hold what was typed after the prefix, while that is neither empty nor the longest possible. */
export const getPlateList = (tail: string, known: string[]) =>
  tail && tail.length < 6 ? [...new Set(known)].filter((plate) => plate?.includes(tail)) : []
