import { reactive, shallowReactive } from 'vue'
import { dayRange, today } from '@/components/calendar/ranges'
import type { ShownLoading } from '@/components/loadings/shownLoading'
import { useGrowingList } from '@/composables/useGrowingList'
import { asker } from '@/store/asker'
import { useDigMachineStore } from '@/store/digMachine'
import { listOf, sameId, toNumber, type Id } from '@/utils/loose'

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
  let page = 1

  const list = useGrowingList<ShownLoading>({
    restart: () => (page = 1),
    async load(rows, isNewest) {
      const asked = page
      const { data } = await machines.AC_orderLoadingListNew({
        ...dayRange(filter.days),
        status: filter.status,
        pageSize: 15,
        page,
        diggerNumber: filter.search || undefined,
        ...asker(),
      })
      if (!isNewest()) return
      for (const name of ['total', 'delNum', 'unDelNum'] as const) counts[name] = toNumber(data?.[name], 0)
      const more = listOf(data?.data)
      const isKnown = ({ id }: ShownLoading) => rows.value.some((row) => sameId(row.id, id))
      rows.value = [...rows.value, ...more.filter((row) => !isKnown(row))]
      // A deletion meanwhile has turned back a page.
      const isInTurn = page === asked
      if (isInTurn) page++
      return (isInTurn && !more.length) || rows.value.length >= counts.total
    },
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
    takeOut(id: Id) {
      const others = list.rows.value.filter((row) => !sameId(row.id, id))
      if (others.length === list.rows.value.length) return
      list.rows.value = others
      // On the server the later rows have moved up, one of them to a page that was already read.
      page = Math.max(page - 1, 1)
      counts.unDelNum--
      counts.delNum++
    },
  }
}
