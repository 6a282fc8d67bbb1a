import dayjs from 'dayjs'
import type { WorkRecord, WorkSegment } from '@/api/endpoints/digMachine'
import { listOf } from '@/utils/loose'
import { dayText } from '@/utils/time'

const labelOf = (hour: number) => `${String(hour).padStart(2, '0')}:00`
const upTo = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, i) => first + i)

/** The days on which the machine may have worked in a shift: one that still lasts may reach the next. */
export function daysOf({ start_time, end_time }: WorkRecord) {
  const days = [dayjs(start_time), end_time ? dayjs(end_time) : dayjs(start_time).add(1, 'day')]
  return [...new Set(days.map(dayText))]
}

/** The whole hours around a machine's segments. */
export function dealDemoData(segments: WorkSegment[]) {
  const origin = dayjs(segments[0].time[0]).startOf('hour')
  const hours = Math.ceil(dayjs(segments[segments.length - 1].time[1]).diff(origin, 'hour', true))
  return { origin, labels: upTo(0, Math.max(hours, 1) - 1).map((k) => labelOf((origin.hour() + k) % 24)) }
}

/** The axis of a shift: its hour labels, and the minutes worked, counted from the first hour. */
export function sensorAxis({ start_time, end_time, digger_work_status }: WorkRecord) {
  const [start, end] = [dayjs(start_time), dayjs(end_time || undefined)]
  const last = end.hour() + Math.sign(end.minute())
  const hours = start.isSame(end, 'day')
    ? upTo(start.hour(), last)
    : [...upTo(start.hour(), 23), ...upTo(0, last)]

  function minuteOf(time?: string) {
    const column = hours.indexOf(dayjs(time ?? null).hour())
    return column < 0 ? NaN : 60 * column + dayjs(time).minute()
  }
  const timePeriod = listOf(digger_work_status)
    .map((period) => [minuteOf(period.start_time), minuteOf(period.end_time)])
    .filter(([from, to]) => from <= to)
  return { lineTime: hours.map(labelOf), timePeriod }
}
