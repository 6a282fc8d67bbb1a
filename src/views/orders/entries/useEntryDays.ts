import dayjs from 'dayjs'
import type { SiteInOrder } from '@/api/endpoints/project'
import { dayRange } from '@/components/calendar/ranges'
import { useDays } from '@/components/statistics/useDays'
import { useProjectStore } from '@/store/project'
import { listOf } from '@/utils/loose'

/** The trucks that came in, day by day from the end of the period back to its start. */
export function useEntryDays(filter: { days: Date[]; plate: string }) {
  const project = useProjectStore()
  let firstCursor: string | undefined

  const list = useDays<{ date: string; entries: SiteInOrder[] }>({
    async fetch(cursor = firstCursor) {
      const { startDate } = dayRange(filter.days)
      const query = { projectId: project.Selected.id, date: cursor, plateNumber: filter.plate }
      const {
        date,
        list: entries,
        nextDateTime: next,
      } = (await project.AC_getInCarCountList(query)).data ?? {}
      if (!date || !entries || !next || dayjs(next).isBefore(startDate, 'day')) return {}
      return { day: { date, entries: listOf(entries) }, next }
    },
  })

  return {
    ...list,
    restart() {
      firstCursor = dayjs(filter.days[1]).add(1, 'day').format('YYYY-MM-DD 00:00:00')
      return list.reload()
    },
    /** A plate search starts from the server's latest day, not from the end of the period. */
    search() {
      firstCursor = undefined
      return list.reload()
    },
  }
}
