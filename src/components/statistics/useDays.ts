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
  /** Those since the last reload. Below them stay the earlier ones, until their days come again. */
  let fresh: Day[] = []

  const days = useGrowingList<Day>(
    {
      restart() {
        next = undefined
        fresh = []
      },
      async load(rows, isNewest) {
        if (!next) await prepare?.()
        if (!isNewest()) return
        const { day, isEmpty = false, ...page } = await fetch(next)
        if (!isNewest()) return
        // Guards against an endless loop when a day names itself as the next one.
        next = page.next === next ? undefined : page.next
        const isSeen = !day || day.date >= (firstDay?.() ?? '')
        if (day && isSeen) {
          const earlier = rows.value.slice(fresh.length)
          const isSame = ({ date }: Day) => date === day.date
          fresh = [...fresh.filter((row) => !isSame(row)), ...(isEmpty ? [] : [day])]
          rows.value = [...fresh, ...earlier.slice(earlier.findIndex(isSame) + 1)]
        }
        const isEnd = !isSeen || !next
        if (isEnd) rows.value = fresh
        return isEnd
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
