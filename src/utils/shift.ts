import dayjs from 'dayjs'
import { dayText } from './time.ts'

// 0 and 1 are chosen when going to work; 3 and 4 follow from the hour.
const SHIFTS: Record<string, string> = { 0: '白班', 1: '晚班', 3: '白班', 4: '晚班' }

type ShiftCode = number | string | null | undefined

export const workTypeTxt = (code: ShiftCode) => SHIFTS[String(code)] ?? ''

/** The shift code that follows from the hour: the day shift lasts from 6 to 18 o'clock. */
export function shiftCodeAt(time: string | Date): '3' | '4' {
  const hour = dayjs(time).hour()
  return hour >= 6 && hour < 18 ? '3' : '4'
}

/** The date on which the shift of an order began. */
export function workTypeDate(code: ShiftCode, finishTime: string): string {
  const finished = dayjs(finishTime)
  const beganYesterday = workTypeTxt(code) === '晚班' && finished.hour() < 12
  return beganYesterday ? dayText(finished.subtract(1, 'day')) : finishTime
}

const LAST_DAY: Record<string, number> = { 白班: 0, 晚班: 1, 白晚班: 1 }

/** First and last day of a shift that begins on a date; empty for anything that isn't a shift. */
export function shiftDateRange(shift: string, date: string | Date) {
  if (!(shift in LAST_DAY)) return { startTime: '', endTime: '' }
  const day = dayjs(date)
  const last = day.add(LAST_DAY[shift], 'day')
  return { startTime: dayText(day), endTime: dayText(last) }
}
