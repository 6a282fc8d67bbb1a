import { computed, ref, shallowRef } from 'vue'
import type { PagedList } from '@/api/request'
import { latestOnly } from '@/utils/latestOnly'

/**
 * A list that grows page by page; `load` gets the page's number. `PagedRows` draws it. A reload drops what is
 * still on its way.
 */
export function usePagedList<Row>(load: (page: number) => Promise<PagedList<Row>>) {
  const rows = shallowRef<Row[]>([])
  const state = ref<'idle' | 'loading' | 'failed' | 'finished'>('idle')
  const newest = latestOnly()
  let next = 1

  async function loadNext() {
    const isNewest = newest()
    state.value = 'loading'
    try {
      const page = await load(next)
      if (!isNewest()) return
      rows.value = next === 1 ? page.data : [...rows.value, ...page.data]
      next++
      // Rows may have been deleted meanwhile: an empty page ends the list whatever the total says.
      const isLast =
        !page.data.length || rows.value.length >= page.total || page.current_page >= page.last_page
      state.value = isLast ? 'finished' : 'idle'
    } catch {
      if (isNewest()) state.value = 'failed'
    }
  }

  return {
    rows,
    state,
    isEmpty: computed(() => state.value === 'finished' && !rows.value.length),
    loadNext,
    /** `keep` leaves the old rows on the screen until the new ones are there. */
    reload({ keep = false } = {}) {
      next = 1
      if (!keep) rows.value = []
      return loadNext()
    },
  }
}

export type PagedRowsOf<Row> = ReturnType<typeof usePagedList<Row>>
