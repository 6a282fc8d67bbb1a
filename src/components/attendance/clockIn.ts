import dayjs from 'dayjs'
import { isNextDay } from '@/utils/time'

/** Whole hours; 0 without a readable start. */
export const hoursSince = (start?: string) => dayjs().diff(dayjs(start ?? null), 'hour') || 0

const clockOf = (time?: string) => time?.slice(-8, -3) ?? ''

/** Both ends of a shift as "HH:mm"; with their dates when it runs past midnight. */
export function clockTimes(start?: string, end?: string) {
  const isOvernight = start && end && !dayjs(start).isSame(end, 'day')
  return [start, end].map((time) => (isOvernight ? dayjs(time).format('MM/DD ') : '') + clockOf(time))
}

/** Both ends of an excavator shift as "HH:mm". Only an end on the very next day is marked. */
export function shiftTimes(start?: string, end?: string) {
  return [clockOf(start), (isNextDay(start, end) ? '次日' : '') + clockOf(end)]
}
