import dayjs from 'dayjs'
import type { PowerRecord, WorkSegment } from '@/api/endpoints/digMachine'
import { is } from '@/utils/loose'
import { timeOfDay } from '@/utils/time'
import { readTime } from '../readTime'

/** One day from left to right: its two midnights in ms, and its width in px. */
export interface Scale {
  start: number
  end: number
  width: number
}

const DAY = 86400
const STATES: Record<string, string> = { working: '运行', idle: '怠速' }

const clock = (time: number) => dayjs(time).format('HH:mm')

/** The day on which the first record starts, about three screens wide. */
export function scaleOf([first]: WorkSegment[], windowWidth: number): Scale | undefined {
  const day = dayjs(readTime(first?.time[0])).startOf('day')
  if (!day.isValid()) return
  const screen = windowWidth || 375
  return { start: +day, end: +day.add(1, 'day'), width: Math.max(2 * screen, Math.min(3 * screen, 4800)) }
}

const pixels = ({ width }: Scale, milliseconds: number) => (Math.round(milliseconds / 1000) * width) / DAY

export const placeOf = (scale: Scale, time: number) => Number(pixels(scale, time - scale.start).toFixed(1))

/** The time of a pixel, counted from the midnight of `day`. */
export const timeOf = ({ width }: Scale, x: number, day: string | number) =>
  +dayjs(day).second(Math.floor((x * DAY) / width))

function durationText(seconds: number) {
  if (seconds < 60) return `${seconds}秒`
  return `${Math.floor(seconds / 60)}分${seconds % 60 ? `${seconds % 60}秒` : ''}`
}

/** The bar of what lies within the day; none when nothing does. */
function barOf(scale: Scale, times: unknown[], stateText: string) {
  const [from, to] = [readTime(times[0]), readTime(times[1])]
  const [start, end] = [Math.max(from, scale.start), Math.min(to, scale.end)]
  if (!(start < end)) return []
  const duration = durationText(Math.round((end - start) / 1000))
  const title = `${timeOfDay(from)} - ${timeOfDay(to)}: ${stateText} (${duration})`
  const width = Math.max(2, Math.ceil(pixels(scale, end - start)))
  return [{ start, end, title, width, left: placeOf(scale, start) }]
}

export const workBars = (scale: Scale, segments: WorkSegment[]) =>
  segments.flatMap(({ state = '', time }) =>
    barOf(scale, time, STATES[state] ?? state).map((bar) => ({ ...bar, state })),
  )

/** A label takes 60 px of a phone's scale, and grows with the page. */
const hasRoom = (scale: Scale, width: number) => width > 60 * Math.max(1, scale.width / 1125)

/** Charging bars come last, so that they are drawn on top. Wide ones show their times. */
export const powerBars = (scale: Scale, records: PowerRecord[]) =>
  records
    .flatMap((record) => {
      const isCharging = is(record.power_status, 1)
      const times = [record.start_time_utc || record.start_time, record.end_time_utc || record.end_time]
      return barOf(scale, times, isCharging ? '充电中' : '未充电').map((bar) => ({
        ...bar,
        isCharging,
        labels:
          isCharging && hasRoom(scale, bar.width) ? [`开机${clock(bar.start)}`, `停机${clock(bar.end)}`] : [],
      }))
    })
    .sort((a, b) => Number(a.isCharging) - Number(b.isCharging))

export const ticksOf = (scale: Scale) =>
  Array.from({ length: 13 }, (_, i) => {
    const time = scale.start + i * 2 * 3_600_000
    return { label: clock(time), left: pixels(scale, time - scale.start), isMajor: i % 2 === 0 }
  })
