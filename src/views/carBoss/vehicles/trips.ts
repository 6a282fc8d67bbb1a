/*
 * Turns nested trip counts into flat lines with a total for each plate, and a fleet's releases
 * into four labelled figures. Both list builders return `PlateCounts`, so one view can show
 * either, but they avoid double counting differently: releases add up only the drivers' sums,
 * loadings halve the sum of all lines.
 */
import type { FleetReleases } from '@/api/endpoints/carBoss'
import type { PlateTrips } from '@/api/endpoints/common'
import type { PlateLoadings } from '@/api/endpoints/driver'
import { entriesOf, sumOf, toNumber, type Id } from '@/utils/loose'

/** A name with its trips. */
export interface Count {
  name?: string
  count?: Id
  /** The sum of the lines that follow. */
  isSum?: boolean
}

export interface PlateCounts {
  plate: string
  total: number
  lines: Count[]
}

export function releaseFigures({ total, zd, car_count }: FleetReleases) {
  // Converted first, since counts may come as texts: 10 with '3' leaves 7 below. Without any total
  // the difference is set to 0, so it cannot turn negative.
  const [all, selfDumped] = [toNumber(total, 0), toNumber(zd, 0)]
  return [
    { label: '总车数', value: all },
    { label: '渣土场车数', value: all > 0 ? all - selfDumped : 0 },
    { label: '自倒车数', value: selfDumped },
    { label: '车辆数', value: toNumber(car_count, 0) },
  ]
}

export const releasesByPlate = (trips?: PlateTrips): PlateCounts[] =>
  entriesOf(trips).map(([plate, drivers]) => {
    const lines = entriesOf(drivers).flatMap(([driver, places]): Count[] => {
      const loads = entriesOf(places).flatMap(([place, types]) =>
        Object.entries(types).map(([type, count]) => ({ name: `${place}(${type}) `, count })),
      )
      // The driver's sum stands before its loads, as the heading of the lines that follow.
      return [{ name: driver, count: sumOf(loads, 'count'), isSum: true }, ...loads]
    })
    return {
      plate,
      lines,
      total: sumOf(
        lines.filter(({ isSum }) => isSum),
        'count',
      ),
    }
  })

/** Each trip is listed twice: where it began and where it ended. */
export const loadingsByPlate = (loadings: PlateLoadings['list']): PlateCounts[] =>
  entriesOf(loadings).map(([plate, places]) => {
    const lines = entriesOf(places).map(([name, { count }]) => ({ name, count }))
    // Only the total is halved; each line keeps its full count, so 4 and 4 show as they are above
    // a total of 4.
    return { plate, lines, total: sumOf(lines, 'count') / 2 }
  })
