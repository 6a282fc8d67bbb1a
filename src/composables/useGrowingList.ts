import { computed, ref, shallowRef, type ShallowRef } from 'vue'
import { latestOnly } from '@/utils/latestOnly'

interface Growth<Row> {
  /** Before the list begins anew. */
  restart(): void
  /** Adds what comes next, unless a reload has made it late. True at the end of the list. */
  load(rows: ShallowRef<Row[]>, isNewest: () => boolean): Promise<boolean | undefined>
}

/** A list that grows as the user comes near its end; `GrowingList` draws it. A reload drops what is still on its way. */
export function useGrowingList<Row>({ restart, load }: Growth<Row>) {
  const rows = shallowRef<Row[]>([])
  const state = ref<'idle' | 'loading' | 'failed' | 'finished'>('idle')
  const newest = latestOnly()

  async function loadNext() {
    const isNewest = newest()
    state.value = 'loading'
    try {
      const isLast = await load(rows, isNewest)
      if (isNewest()) state.value = isLast ? 'finished' : 'idle'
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
      restart()
      if (!keep) rows.value = []
      return loadNext()
    },
  }
}

export type GrowingRows<Row> = ReturnType<typeof useGrowingList<Row>>
