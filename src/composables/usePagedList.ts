import type { PagedList } from '@/api/request'
import { eachOnce, listOf, toNumber } from '@/utils/loose'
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
        // A reload reads as many rows as it replaces, so that nobody loses his place.
        const least = next === 1 ? rows.value.length : 0
        let all = next === 1 ? [] : rows.value
        let number = next
        let isLast: boolean
        do {
          const page = await load(number, isNewest)
          if (!isNewest()) return
          const more = listOf(page?.data)
          all = eachOnce([...all, ...more])
          number++
          // Rows may have been deleted meanwhile: an empty page ends the list whatever the total says.
          isLast =
            !page ||
            !more.length ||
            all.length >= toNumber(page.total, Infinity) ||
            number > toNumber(page.last_page, Infinity)
        } while (!isLast && all.length < least)
        rows.value = all
        next = number
        return isLast
      },
    },
    loading,
  )
}
