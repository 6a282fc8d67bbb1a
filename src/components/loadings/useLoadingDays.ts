import { useDays } from '@/components/statistics/useDays'
import { asker } from '@/store/asker'
import { useDigMachineStore } from '@/store/digMachine'
import { listOf, type Id } from '@/utils/loose'

/** The loadings of a machine or a site, day by day into the past. `LoadingDays` draws them. */
export function useLoadingDays(whose: () => { diggerId?: Id; projectId?: Id }) {
  const machines = useDigMachineStore()

  return useDays({
    async fetch(startTime) {
      const { data } = await machines.AC_orderLoadingList({ ...whose(), startTime, ...asker() })
      if (!data?.data || !data.nowData) return {}
      return {
        day: { date: data.nowData, total: data.totalLoading ?? 0, loadings: listOf(data.data) },
        next: data.nextData?.queryDate,
      }
    },
  })
}
