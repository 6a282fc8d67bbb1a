import { reactive, shallowReactive } from 'vue'
import { dayRange, today } from '@/components/calendar/ranges'
import type { ShownLoading } from '@/components/loadings/shownLoading'
import { usePagedList } from '@/composables/usePagedList'
import { asker } from '@/store/asker'
import { useDigMachineStore } from '@/store/digMachine'
import { sameId, toNumber, type Id } from '@/utils/loose'

/** The browser's key for the order that its own page has deleted. */
export const DELETED_LOADING = 'delItemDiggerLoad'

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

  const list = usePagedList<ShownLoading>(async (page, isNewest) => {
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
    /** Takes out a row that has been deleted. */
    drop(id: Id) {
      const others = list.rows.value.filter((row) => !sameId(row.id, id))
      if (others.length === list.rows.value.length) return
      list.rows.value = others
      counts.unDelNum--
      counts.delNum++
    },
  }
}
