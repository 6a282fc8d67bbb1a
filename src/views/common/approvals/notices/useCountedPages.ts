import { ref } from 'vue'
import type { PagedList } from '@/api/request'
import { usePagedList } from '@/composables/usePagedList'
import { toNumber } from '@/utils/loose'

type CountedPage<Row> = PagedList<Row> & { pendingTotal?: number | string }

/** A list that grows page by page, whose replies tell how many entries wait for an answer. */
export function useCountedPages<Row>(load: (page: number) => Promise<CountedPage<Row> | null>) {
  const waiting = ref(0)
  const list = usePagedList(async (page, isNewest) => {
    const reply = await load(page)
    if (isNewest()) waiting.value = toNumber(reply?.pendingTotal, 0)
    return reply
  })

  return {
    ...list,
    waiting,
    /** Updates an answered row in place, without reloading the list. */
    settle(index: number, changes: Partial<Row>) {
      const { rows } = list
      if (!rows.value[index]) return
      waiting.value--
      rows.value = rows.value.map((row, i) => (i === index ? { ...row, ...changes } : row))
    },
  }
}
