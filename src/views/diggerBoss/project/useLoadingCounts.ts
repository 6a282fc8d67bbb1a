/*
 * Joins the asker, an optional narrowing and a range of days into one query, and leaves asking and
 * holding the counts to `useFigures`.
 */
import type { Ref } from 'vue'
import { dayRange } from '@/components/calendar/ranges'
import { useFigures } from '@/components/statistics/useFigures'
import type { Loading } from '@/composables/useAnswer'
import { asker } from '@/store/asker'
import { useDiggerBossStore } from '@/store/diggerBoss'
import type { Id } from '@/utils/loose'

/** Drivers, machines and loadings of some days: of all sites, unless `narrowed` names one. */
export function useLoadingCounts(
  days: Readonly<Ref<Date[]>>,
  narrowed: () => { projectId?: Id; workType?: Id },
  loading?: Loading,
) {
  // Built anew at each call, so it takes the days and the site of that moment. On a shared key,
  // `narrowed` wins over the asker.
  function query() {
    const { startDate: startTime, endDate: endTime } = dayRange(days.value)
    return { ...asker(), ...narrowed(), startTime, endTime }
  }
  return useFigures(useDiggerBossStore().AC_Digger_getCountByDate, query, loading)
}
