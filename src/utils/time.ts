import dayjs, { type ConfigType } from 'dayjs'

// Formats a time as the servers take it; without an argument, the current time.
export const dayText = (time?: ConfigType) => dayjs(time).format('YYYY-MM-DD')
export const minuteText = (time?: ConfigType) => dayjs(time).format('YYYY-MM-DD HH:mm')
export const timeText = (time?: ConfigType) => dayjs(time).format('YYYY-MM-DD HH:mm:ss')

export const dottedDay = (time: ConfigType) => dayjs(time).format('YYYY.MM.DD')

/** "09:30:00"; a dash without a time. */
export const timeOfDay = (time?: ConfigType) => (time ? dayjs(time).format('HH:mm:ss') : '-')

/** Whether `end` falls on the day after that of `start`. */
export const isNextDay = (start: ConfigType, end: ConfigType) =>
  Boolean(start && end) && dayjs(start).add(1, 'day').isSame(end, 'day')

export const sleep = (milliseconds: number) => new Promise<void>((wake) => setTimeout(wake, milliseconds))

/** Hours as "1时30分" while the excavator boss wants minutes shown, else as they are. */
export function formatDecimalHours(hours: number | string | null | undefined): number | string {
  if (!hours) return 0
  if (!window.effectiveTime) return hours
  const minutes = Math.round(Number(hours) * 60)
  return minutes > 0 ? formatSeconds(minutes * 60, 'hm') : 0
}

interface DurationStyle {
  /** Writes "0时" and "0分" too. */
  keepZero?: boolean
  units?: { hUnit?: string; mUnit?: string; sUnit?: string }
}

/** A duration as "1时2分5秒" ('hms') or "1时2分" ('hm'); 0 when nothing is left to show. */
export function formatSeconds(
  duration: number,
  shown: 'hm' | 'hms',
  { keepZero = false, units: { hUnit = '时', mUnit = '分', sUnit = '秒' } = {} }: DurationStyle = {},
): string | 0 {
  const hours = Math.floor(duration / 3600)
  const minutes = Math.floor((duration % 3600) / 60)
  const seconds = duration % 60
  let text = ''
  if (hours || keepZero) text += hours + hUnit
  if (minutes || keepZero) text += minutes + mUnit
  if (seconds && shown === 'hms') text += seconds + sUnit
  return text || 0
}

export const secondsToHours = (seconds: number) => `${(seconds / 3600).toFixed(2)}h`

/** Shortens a period to its last 24 hours; a track can't be asked for more. */
export function clampRangeTo24h(start: string, end: string) {
  const tooLong = dayjs(end).diff(start, 'second') > 86400
  const dayBefore = dayjs(end).subtract(86400, 'second')
  return { start: tooLong ? timeText(dayBefore) : start, end }
}

const MINUTES: Record<string, number> = { 1: 1, 2: 3, 3: 30, 4: 60, 5: 120 }

/** How often a list is loaded again, from the code that the excavator boss has chosen. */
export const refreshIntervalMs = (code: string) => (MINUTES[code] ?? 3) * 60000
