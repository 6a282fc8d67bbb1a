import { useGrowingList } from '@/composables/useGrowingList'
import { figuresLoading } from './figuresLoading'

interface DayPages<Day> {
  /** Runs before the newest day is fetched. */
  prepare?(): Promise<unknown>
  /** Fetches the newest day, or the one that the last reply's `next` named. `isEmpty` days are skipped. */
  fetch(next?: string): Promise<{ day?: Day; isEmpty?: boolean; next?: string }>
  /** The first day that the user may see ("YYYY-MM-DD"), or nothing. */
  firstDay?(): string
}

/** A list that grows day by day into the past. */
export function useDays<Day extends { date: string }>({ prepare, fetch, firstDay }: DayPages<Day>) {
  let next: string | undefined

  const days = useGrowingList<Day>(
    {
      restart: () => (next = undefined),
      async load(rows, isNewest) {
        if (!next) await prepare?.()
        if (!isNewest()) return
        const { day, isEmpty = false, ...page } = await fetch(next)
        if (!isNewest()) return
        // Guards against an endless loop when a day names itself as the next one.
        next = page.next === next ? undefined : page.next
        const isSeen = !day || day.date >= (firstDay?.() ?? '')
        if (day && isSeen && !isEmpty) {
          // A day that is loaded again replaces its earlier row.
          const others = rows.value.filter(({ date }) => date !== day.date)
          rows.value = [...others, day].sort((a, b) => (a.date < b.date ? 1 : -1))
        }
        return !isSeen || !next
      },
    },
    figuresLoading,
  )

  /** More days load on scroll, but one day may be too short to scroll: load a second one at once. */
  function loadSecondDay() {
    if (days.rows.value.length === 1 && days.state.value === 'idle') void days.loadNext()
  }
  return { ...days, loadSecondDay }
}
