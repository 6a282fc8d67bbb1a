/*
 * Checks the names of shift codes, the hours that separate the shifts, and the dates to which
 * orders and shifts belong.
 */
import { expect, test } from 'vitest'
import { shiftCodeAt, shiftDateRange, workTypeDate, workTypeTxt } from './shift'

test.each([
  [0, '白班'],
  ['4', '晚班'],
  [2, ''],
  [null, ''],
  ['', ''],
])('code %j is %j', (code, name) => {
  expect(workTypeTxt(code)).toBe(name)
})

test('the hour decides from 6 to 18', () => {
  const times = ['05:59', '06:00', '17:59', '18:00'].map((time) => `2024-03-02 ${time}:00`)
  // Each limit is tried a minute before and on the hour: 06:00 is already day, 18:00 already
  // night.
  expect(times.map(shiftCodeAt)).toEqual(['4', '3', '3', '4'])
})

test.each([
  ['1', '2024-03-01 03:00:00', '2024-02-29'],
  ['4', '2024-03-01 13:00:00', '2024-03-01 13:00:00'],
  ['3', '2024-03-01 07:00:00', '2024-03-01 07:00:00'],
])('an order of shift %s at %s belongs to %s', (code, finished, date) => {
  // Only a night shift finished before noon goes back a day, here over a leap day; otherwise the
  // given text returns unchanged, with its time.
  expect(workTypeDate(code, finished)).toBe(date)
})

test.each([
  ['白班', '2024-12-31', '2024-12-31'],
  ['晚班', '2024-12-31', '2025-01-01'],
  ['白晚班', '2024-12-31', '2025-01-01'],
  ['24小时', '', ''],
])('%s lasts from %j to %j', (shift, startTime, endTime) => {
  expect(shiftDateRange(shift, '2024-12-31')).toEqual({ startTime, endTime })
})
