import dayjs from 'dayjs'
import { selectableDays } from '@/components/calendar/ranges'
import { dayText } from '@/utils/time'

/** The first and the last day that can have records: since the terminal was bound, or else three years. */
export function recordedDays(boundAt?: string) {
  const [first, today] = selectableDays(36, 0)
  return [boundAt && dayText(boundAt) <= dayText() ? dayjs(boundAt).startOf('day').toDate() : first, today]
}
