import dayjs from 'dayjs'
import { dayText } from '@/utils/time'

export const today = () => [new Date(), new Date()]

/** The first and the last day that a calendar offers. */
export function selectableDays(monthsBack: number, monthsAhead = 1): [Date, Date] {
  const morning = dayjs().startOf('day')
  return [morning.subtract(monthsBack, 'month').toDate(), morning.add(monthsAhead, 'month').toDate()]
}

/** The days that an address names, if it names both. */
export function askedDays({ startDate, endDate }: Record<string, string>) {
  const days = [startDate, endDate].map((day) => dayjs(day || null))
  return days.every((day) => day.isValid()) ? days.map((day) => day.toDate()) : undefined
}

/** Days as the servers take them. One day alone is both ends. */
export function dayRange([first, last = first]: Date[]) {
  return { startDate: dayText(first), endDate: dayText(last) }
}

/** Like `dayRange`, but from the first second to the last, as the yards' server wants it. */
export function dayTimes(days: Date[]) {
  const { startDate, endDate } = dayRange(days)
  return { startDateTime: `${startDate} 00:00:00`, endDateTime: `${endDate} 23:59:59` }
}
