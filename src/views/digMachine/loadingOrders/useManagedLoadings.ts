import { reactive, shallowReactive } from 'vue'
import { dayRange, today } from '@/components/calendar/ranges'
import { usePagedList } from '@/composables/usePagedList'
import { asker } from '@/store/asker'
import { useDigMachineStore } from '@/store/digMachine'
import { toNumber } from '@/utils/loose'

interface Filter {
  /** None: to be changed; "1" to be deleted; "-1" deleted. */
  status?: '1' | '-1'
  search: string
  days: Date[]
}

export const unfiltered = (): Filter => ({ status: undefined, search: '', days: today() })

/** The driver's own loading orders, with how many are deleted and how many are not. */
export function useManagedLoadings() {
  const machines = useDigMachineStore()
  const filter = shallowReactive(unfiltered())
  const counts = reactive({ total: 0, delNum: 0, unDelNum: 0 })

  const list = usePagedList(async (page, isNewest) => {
    const { data } = await machines.AC_orderLoadingListNew({
      ...dayRange(filter.days),
      status: filter.status,
      pageSize: 15,
      page,
      diggerNumber: filter.search || undefined,
      ...asker(),
    })
    if (isNewest())
      for (const name of ['total', 'delNum', 'unDelNum'] as const) counts[name] = toNumber(data?.[name], 0)
    return data
  })

  return {
    list,
    filter,
    counts,
    show(changes: Partial<Filter>) {
      Object.assign(filter, changes)
      counts.total = 0
      void list.reload()
    },
  }
}
