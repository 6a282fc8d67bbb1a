import dayjs, { type ConfigType } from 'dayjs'
import { selectableDays } from '@/components/calendar/ranges'

/** A day as the servers take it; without a time, today. */
export const dayText = (time?: ConfigType) => dayjs(time).format('YYYY-MM-DD')

export const dottedDay = (time: ConfigType) => dayjs(time).format('YYYY.MM.DD')

/** The first and the last day that can have records: since the terminal was bound, or else three years. */
export function recordedDays(boundAt?: string) {
  const [first, today] = selectableDays(36, 0)
  return [boundAt && dayText(boundAt) <= dayText() ? dayjs(boundAt).startOf('day').toDate() : first, today]
}
