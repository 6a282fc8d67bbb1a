import dayjs from 'dayjs'
import type { Shift } from '@/store/common'
import { isCustom } from '@/components/calendar/shifts'

/** The line of the date bar; nothing when the line stays as it is. */
export function barText(date: Date | Date[], shift: Shift) {
  const write = (day: Date) => dayjs(day).format(isCustom(shift) ? 'YYYY.MM.DD HH:mm' : 'YYYY.MM.DD')
  if (Array.isArray(date)) return [...new Set(date.map(write))].join(' ~ ')
  if (isCustom(shift)) return undefined
  return dayjs(date).isSame(dayjs(), 'day') ? '今天' : write(date)
}
