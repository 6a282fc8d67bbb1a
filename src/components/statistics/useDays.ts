import { useGrowingList } from '@/composables/useGrowingList'
import { figuresLoading } from './figuresLoading'

interface DayPages<Day> {
  /** Comes before the newest day. */
  prepare?(): Promise<unknown>
  /** The newest day, or the one that `next` of the day after named. `isEmpty` days are passed over. */
  fetch(next?: string): Promise<{ day?: Day; isEmpty?: boolean; next?: string }>
  /** The first day that the user may see ("YYYY-MM-DD"), or nothing. */
  firstDay?(): string
}

/** A list that grows day by day into the past. */
export function useDays<Day extends { date: string }>({ prepare, fetch, firstDay }: DayPages<Day>) {
  let next: string | undefined

  return useGrowingList<Day>(
    {
      restart: () => (next = undefined),
      async load(rows, isNewest) {
        if (!next) await prepare?.()
        if (!isNewest()) return
        const { day, isEmpty = false, ...page } = await fetch(next)
        if (!isNewest()) return
        // A day that names itself as the next one would be asked for without end.
        next = page.next === next ? undefined : page.next
        const isSeen = !day || day.date >= (firstDay?.() ?? '')
        if (day && isSeen && !isEmpty) {
          // A day that comes again replaces itself.
          const others = rows.value.filter(({ date }) => date !== day.date)
          rows.value = [...others, day].sort((a, b) => (a.date < b.date ? 1 : -1))
        }
        return !isSeen || !next
      },
    },
    figuresLoading,
  )
}
