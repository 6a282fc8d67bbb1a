import dayjs from 'dayjs'

export const today = () => [new Date(), new Date()]

/** The first and the last day that a calendar offers. */
export function selectableDays(monthsBack: number): [Date, Date] {
  const morning = dayjs().startOf('day')
  return [morning.subtract(monthsBack, 'month').toDate(), morning.add(1, 'month').toDate()]
}

/** Days as the servers take them. One day alone is both ends. */
export function dayRange([first, last = first]: Date[]) {
  return { startDate: dayjs(first).format('YYYY-MM-DD'), endDate: dayjs(last).format('YYYY-MM-DD') }
}
