import type { PagedList } from '@/api/request'
import { useGrowingList } from './useGrowingList'

/** A list that grows page by page; `load` gets the page's number. `PagedRows` draws it. */
export function usePagedList<Row>(load: (page: number) => Promise<PagedList<Row>>) {
  let next = 1

  return useGrowingList<Row>({
    restart: () => (next = 1),
    async load(rows, isNewest) {
      const page = await load(next)
      if (!isNewest()) return
      rows.value = next === 1 ? page.data : [...rows.value, ...page.data]
      next++
      // Rows may have been deleted meanwhile: an empty page ends the list whatever the total says.
      return !page.data.length || rows.value.length >= page.total || page.current_page >= page.last_page
    },
  })
}
