/*
 * Loads loading photos one day at a time through `useDays`. The first request asks for the
 * period's end; each answer names the next day to ask for, until that falls before the period's
 * start.
 */
import type { Asker } from '@/api/endpoints/digMachine'
import type { Period } from '@/components/calendar/marks'
import { pathsOf, photoUrl } from '@/components/orders/pictures/pictures'
import { useDays } from '@/components/statistics/useDays'
import { useDiggerBossStore } from '@/store/diggerBoss'
import type { Id } from '@/utils/loose'

/** The loading photos of a site, from the last day of a period back to its first. */
export function usePhotoDays(whose: () => Asker & { projectId?: Id }, period: () => Period) {
  const store = useDiggerBossStore()

  // An answer without a date or a list of photos gives an empty result, which names no next day.
  // Dates are compared as text, so a missing one, '', also ends the run.
  return useDays({
    async fetch(day) {
      const { startDate, endDate } = period()
      const { data } = await store.AC_Digger_orderLoadingImgList({ ...whose(), startTime: day ?? endDate })
      if (!data?.nowData || !Array.isArray(data.totalImgList)) return {}
      const photos = pathsOf(data.totalImgList).map(photoUrl)
      const next = data.nextData?.queryDate ?? ''
      return {
        day: { date: data.nowData, photos },
        isEmpty: !photos.length,
        next: next >= startDate ? next : undefined,
      }
    },
  })
}
