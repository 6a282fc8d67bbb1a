import { computed, shallowRef, type ShallowRef } from 'vue'
import { useAnswer, type Loading } from './useAnswer'

interface Growth<Row> {
  /** Called before the list is reloaded from its start. */
  restart(): void
  /** Appends the next rows, unless a reload has outdated the request. True at the end of the list. */
  load(rows: ShallowRef<Row[]>, isNewest: () => boolean): Promise<boolean | undefined>
}

/** An infinite-scroll list; `GrowingList` renders it. A reload discards the pending replies. */
export function useGrowingList<Row>({ restart, load }: Growth<Row>, loading?: Loading) {
  const rows = shallowRef<Row[]>([])
  const isLast = useAnswer(async (isNewest) => ({ data: await load(rows, isNewest) }), loading)
  const loadNext = () => isLast.reload()

  const state = computed(() => {
    if (isLast.state.value !== 'ready') return isLast.state.value
    return isLast.data.value ? 'finished' : 'idle'
  })

  return {
    rows,
    /** 'loading' from the beginning: the page asks for the first rows with `reload`. */
    state,
    /** What went wrong, while the state is 'failed'. */
    failure: isLast.failure,
    isEmpty: computed(() => state.value === 'finished' && !rows.value.length),
    loadNext,
    /** Never rejects: true once the first rows are there. `keep` leaves the old ones on the screen meanwhile. */
    reload({ keep = false } = {}) {
      restart()
      if (!keep) rows.value = []
      return loadNext()
    },
  }
}

export type GrowingRows<Row> = ReturnType<typeof useGrowingList<Row>>
