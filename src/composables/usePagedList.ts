import type { PagedList } from '@/api/request'
import { listOf, toNumber } from '@/utils/loose'
import type { Loading } from './useAnswer'
import { useGrowingList } from './useGrowingList'

/** A list that grows page by page; `load` gets the page's number. `PagedRows` draws it. */
export function usePagedList<Row>(
  load: (page: number, isNewest: () => boolean) => Promise<Partial<PagedList<Row>> | null | undefined>,
  loading?: Loading,
) {
  let next = 1

  return useGrowingList<Row>(
    {
      restart: () => (next = 1),
      async load(rows, isNewest) {
        const page = await load(next, isNewest)
        if (!isNewest()) return
        const more = listOf(page?.data)
        rows.value = next === 1 ? more : [...rows.value, ...more]
        next++
        // Rows may have been deleted meanwhile: an empty page ends the list whatever the total says.
        if (!page || !more.length) return true
        const { total, last_page } = page
        return rows.value.length >= toNumber(total, Infinity) || next > toNumber(last_page, Infinity)
      },
    },
    loading,
  )
}
