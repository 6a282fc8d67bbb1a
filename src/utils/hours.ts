import dayjs from 'dayjs'
import { sum, toNumber, type Id } from './loose'
import { formatSeconds, minuteText } from './time'

type Amounts = (Id | null | undefined)[]

export const toMinute = (time?: string) => (time ? minuteText(time) : '')

/** With two decimals, and never negative. */
export const hoursBetween = (start: string, end: string) =>
  (Math.max(dayjs(end).diff(start, 'second') || 0, 0) / 3600).toFixed(2)

/** Seconds as "0时5分". */
export const hoursAndMinutes = (seconds?: Id) => formatSeconds(toNumber(seconds, 0), 'hm', { keepZero: true })

/** Decimal hours as a text with two decimals. */
export const addHours = (hours: Amounts) => sum(hours).toFixed(2)

/**
 * Decimal hours added up: "1.75" with its `unit`, or "1时45分" while the excavator boss wants minutes shown.
 * Each is then rounded first, so that the total agrees with the lines above it.
 */
export function sumHours(hours: Amounts, unit = '') {
  if (!window.effectiveTime) return addHours(hours) + unit
  const minutes = sum(hours.map((one) => Math.round(toNumber(one, 0) * 60)))
  return formatSeconds(minutes * 60, 'hm') || '0分'
}

/** Minutes added up, in the same two forms. */
export function getSensorTime(amounts: Amounts) {
  const minutes = Number(sum(amounts).toFixed(2))
  if (!window.effectiveTime) return (minutes / 60).toFixed(2)
  return formatSeconds(minutes * 60, 'hm', { keepZero: minutes > 60 && minutes % 60 > 0 }) || '0分'
}
