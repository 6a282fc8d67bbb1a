/*
 * Checks the texts made of durations, the limit on a track's period and the refresh codes. Working
 * hours depend on the global `effectiveTime`, which their tests must set and reset.
 */
import { afterEach, describe, expect, test } from 'vitest'
import { clampRangeTo24h, formatDecimalHours, formatSeconds, refreshIntervalMs, secondsToHours } from './time'

describe('working hours', () => {
  afterEach(() => {
    // Otherwise the test of decimal hours would run with minutes switched on.
    window.effectiveTime = false
  })

  test.each([
    [1.5, '1时30分'],
    ['3.25', '3时15分'],
    [2, '2时'],
    [1.995, '2时'],
    [0.25, '15分'],
    [0, 0],
    ['', 0],
  ])('%j with minutes is %j', (hours, text) => {
    window.effectiveTime = true
    // Hours are rounded to whole minutes first: 1.995 hours are 119.7 minutes, so 120, and show as
    // "2时".
    expect(formatDecimalHours(hours)).toBe(text)
  })

  test('stay decimal unless the boss wants minutes', () => {
    expect(formatDecimalHours(1.5)).toBe(1.5)
  })
})

test('durations', () => {
  const hm = { keepZero: true, units: { hUnit: 'h', mUnit: 'm' } }
  expect(formatSeconds(3725, 'hms')).toBe('1时2分5秒')
  expect(formatSeconds(3600, 'hm')).toBe('1时')
  expect(formatSeconds(3600, 'hm', { keepZero: true })).toBe('1时0分')
  // With neither an hour nor a minute to show, the result is the number 0, not a text.
  expect(formatSeconds(59, 'hm')).toBe(0)
  expect(formatSeconds(0, 'hm', hm)).toBe('0h0m')
  expect(secondsToHours(5400)).toBe('1.50h')
})

test.each([
  ['2024-05-01 08:00:00', '2024-05-03 09:30:00', '2024-05-02 09:30:00'],
  ['2024-05-01 08:00:00', '2024-05-02 08:00:00', '2024-05-01 08:00:00'],
])('a track from %s to %s starts at %s', (start, end, clamped) => {
  // Exactly 24 hours are still allowed; only a longer period has its start moved.
  expect(clampRangeTo24h(start, end)).toEqual({ start: clamped, end })
})

test('refresh codes', () => {
  // An unknown code such as "9" means 3 minutes.
  expect(['1', '5', '9'].map(refreshIntervalMs)).toEqual([60000, 7200000, 180000])
})
