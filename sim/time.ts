import dayjs from 'dayjs'
import { timeText } from '../src/utils/time.ts'

export { timeText }

export const hoursAgo = (hours: number) => timeText(dayjs().subtract(hours, 'hour'))

/** Either end may be a day or a time, or be left open. */
export const isWithin = (time: string, first = '', last = '') =>
  time >= first && time.slice(0, last.length) <= last

const LATELY = 120

/**
 * A time for a seeded row. Soon after midnight the last two hours are compressed into the day so far, so
 * that today is never empty.
 */
export function minutesAgo(minutes: number) {
  const now = dayjs()
  const sinceMidnight = now.diff(now.startOf('day'), 'minute', true)
  const share = minutes < LATELY ? Math.min(1, sinceMidnight / LATELY) : 1
  return now.subtract(minutes * share, 'minute')
}
