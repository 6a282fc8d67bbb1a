import dayjs from 'dayjs'
import { dayText } from '@/utils/time'

/** How many days back each period of the overview begins and ends. The week is meant to span eight days. */
export const periods = [
  { id: 1, title: '今天', from: 0, to: 0 },
  { id: 2, title: '昨天', from: 1, to: 1 },
  { id: 3, title: '过去七天', from: 8, to: 1 },
]

export type Period = (typeof periods)[number]

const daysAgo = (days: number) => dayText(dayjs().subtract(days, 'day'))

export const datesOf = ({ from, to }: Period) => ({ startDateTime: daysAgo(from), endDateTime: daysAgo(to) })
