import dayjs from 'dayjs'
import type { CalendarChoice } from './options'
import { isCustom } from './shifts'

/** The first and last moment of what the user has confirmed. */
export function statRange({
  date,
  workType,
}: CalendarChoice | { date: Date[]; workType?: never }): [Date, Date] {
  if (Array.isArray(date)) return [date[0], date[1]]
  // For a custom period the range runs to the end of the day.
  return workType && isCustom(workType) ? [date, dayjs(date).endOf('day').toDate()] : [date, date]
}
