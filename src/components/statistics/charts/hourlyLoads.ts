import type { HourCount, HourlyReleases, SiteQuery } from '@/api/endpoints/siteBoss'
import { listOf, toNumber } from '@/utils/loose'

/** The orders of each hour, by where they went. */
export interface HourlyLoads {
  hours: string[]
  渣土场: number[]
  自倒: number[]
}

/** From the beginning of the day shift to the end of the night shift. */
const shiftHours = Array.from({ length: 24 }, (_, i) => String((i + 6) % 24).padStart(2, '0'))

/** Several days with the hours that the server knows, from the first day to the last one. */
function hoursOfDays(times: string[], first: string, last: string) {
  const isKnown = (day: string) => times.some((time) => time.startsWith(day))
  return [
    ...(isKnown(first) ? [] : [`${first} 00`]),
    ...[...new Set(times)].sort(),
    ...(isKnown(last) ? [] : [`${last} 23`]),
  ]
}

/** The points of the chart: whole days as they are told, a single day or shift with all of its hours. */
export function hourlyLoads(
  releases: HourlyReleases,
  { workType, startDate, endDate }: Pick<SiteQuery, 'workType' | 'startDate' | 'endDate'>,
): HourlyLoads {
  const [assignCount, noAssignCount] = [releases.assignCount, releases.noAssignCount].map((counts) =>
    listOf(counts).filter(({ finish_time }) => typeof finish_time === 'string'),
  )
  const isLong = workType === '24' && startDate !== endDate
  const times = [...assignCount, ...noAssignCount].map(({ finish_time }) => finish_time)
  const hours = isLong ? hoursOfDays(times, startDate, endDate) : shiftHours

  function loads(counts: HourCount[]) {
    const known = new Map<string, number>()
    for (const { finish_time, total } of counts) {
      const hour = isLong ? finish_time : finish_time.slice(-2)
      known.set(hour, (known.get(hour) ?? 0) + toNumber(total, 0))
    }
    return hours.map((hour) => known.get(hour) ?? 0)
  }
  return {
    hours: isLong ? hours : hours.map((hour) => `${hour}:00`),
    渣土场: loads(assignCount),
    自倒: loads(noAssignCount),
  }
}
