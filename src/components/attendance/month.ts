import dayjs, { type Dayjs } from 'dayjs'
import { entriesOf, listOf, sum, type Id } from '@/utils/loose'
import { dayText } from '@/utils/time'

export interface Timed {
  hours?: Id
}

/** By "YYYY-MM-DD"; a day without work is an empty record. */
export type Month<ClockIn> = Record<string, { data?: ClockIn[]; workOverTimeHours?: Id }>

/** How a calendar sums hours up: its figures by label, and the line below a day. */
export interface HourTotals<ClockIn> {
  ofMonth(month: Month<ClockIn>): Record<string, Id>
  ofDay(clockIns: ClockIn[]): string
}

export interface DayCell {
  type: 'pre' | 'normal' | 'next'
  date: Dayjs
}

/** Five or six weeks from Monday, filled up with days of the months before and after. */
export function gridOf(month: Dayjs): DayCell[] {
  const first = month.startOf('month')
  const leading = (first.day() + 6) % 7
  const filled = leading + first.daysInMonth()
  return Array.from({ length: filled > 35 ? 42 : 35 }, (_, place) => ({
    type: place < leading ? 'pre' : place < filled ? 'normal' : 'next',
    date: first.add(place - leading, 'day'),
  }))
}

const isWorked = (day?: object) => Object.keys(day ?? {}).length > 0

export function markOf(date: Dayjs, month: Month<unknown>) {
  if (isWorked(month[dayText(date)])) return 'attended'
  if (date.isBefore(dayjs())) return 'missed'
}

export const daysWorked = (month: Month<unknown>) => Object.values(month).filter(isWorked).length

/** A clock-in that is still running has no hours yet, and counts as 0. */
const amount = (hours?: Id) => parseFloat(String(hours)) || 0

const total = (hours: number[]) => sum(hours).toFixed(2)

export function monthHours<ClockIn extends Timed>(
  month: Month<ClockIn>,
  hoursOf = ({ hours }: ClockIn) => hours,
) {
  const lists = entriesOf(month).flatMap(([, day]) => Object.values({ ...day, workOverTimeHours: [] }))
  return total(lists.flatMap((list) => listOf(list).map((clockIn) => amount(hoursOf(clockIn)))))
}

/** Unlike the month, a day counts negative hours as positive ones. */
export const dayHours = (clockIns: Timed[]) =>
  clockIns.length ? total(clockIns.map(({ hours }) => Math.abs(amount(hours)))) : '0'
