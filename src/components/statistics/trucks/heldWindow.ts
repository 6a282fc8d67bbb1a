import dayjs from 'dayjs'
import { dayText } from '@/utils/time'

/** The hours of each shift; those of a night end on the next day. */
const hours: Record<string, { start: string; end: string; more: number }> = {
  24: { start: '00:00:00', end: '23:59:59', more: 0 },
  day: { start: '06:00:00', end: '18:00:00', more: 0 },
  night: { start: '18:00:00', end: '06:00:00', more: 1 },
  all: { start: '06:00:00', end: '06:00:00', more: 1 },
}

/** From the first to the last moment of a shift in a period. */
export function heldWindow(shift: string, [first, last]: Date[]) {
  const { start, end, more } = hours[shift] ?? hours.day
  return {
    startTime: `${dayText(first)} ${start}`,
    endTime: `${dayText(dayjs(last).add(more, 'day'))} ${end}`,
  }
}
