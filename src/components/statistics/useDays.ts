import { computed, ref, shallowRef } from 'vue'
import { latestOnly } from '@/utils/latestOnly'

interface DayPages<Day> {
  /** Comes before the newest day. */
  prepare(): Promise<unknown>
  /** The newest day, or the one that `next` of the day after named. `isEmpty` days are passed over. */
  fetch(next?: string): Promise<{ day?: Day; isEmpty?: boolean; next?: string }>
  /** The first day that the user may see ("YYYY-MM-DD"), or nothing. */
  firstDay(): string
}

/** A list that grows day by day into the past. */
export function useDays<Day extends { date: string }>({ prepare, fetch, firstDay }: DayPages<Day>) {
  const rows = shallowRef<Day[]>([])
  const state = ref<'idle' | 'loading' | 'failed' | 'finished'>('loading')
  const newest = latestOnly()
  let next: string | undefined

  const take = (day: Day) => {
    const others = rows.value.filter(({ date }) => date !== day.date)
    rows.value = [...others, day].sort((a, b) => (a.date < b.date ? 1 : -1))
  }

  async function loadNext() {
    const isNewest = newest()
    state.value = 'loading'
    try {
      if (!next) await prepare()
      if (!isNewest()) return
      const { day, isEmpty = false, ...page } = await fetch(next)
      if (!isNewest()) return
      next = page.next
      const isSeen = !day || day.date >= firstDay()
      if (day && isSeen && !isEmpty) take(day)
      state.value = isSeen && next ? 'idle' : 'finished'
    } catch {
      if (isNewest()) state.value = 'failed'
    }
  }

  return {
    rows,
    state,
    isEmpty: computed(() => state.value === 'finished' && !rows.value.length),
    loadNext,
    /** `keep` leaves each day on the screen until it has come again. */
    reload({ keep = false } = {}) {
      next = undefined
      if (!keep) rows.value = []
      return loadNext()
    },
  }
}
