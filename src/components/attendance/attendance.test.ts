/*
 * Tests the date arithmetic behind the attendance pages: the month grid, the marks and hour totals
 * of days, the texts of shift times and the shortcut ranges. Tests that depend on the current time
 * set the clock themselves.
 */
import dayjs from 'dayjs'
import 'dayjs/locale/zh-cn'
import { afterEach, expect, test, vi } from 'vitest'
import { dayRange } from '@/components/calendar/ranges'
import { dayText } from '@/utils/time'
import { clockTimes, hoursSince, shiftTimes } from './clockIn'
import { dayHours, daysWorked, gridOf, markOf, monthHours } from './month'
import { quickRanges } from './quickRanges'

// Without this, a clock set by one test would carry over into the next.
afterEach(() => vi.useRealTimers())

// The counts are days before, in and after the month. May 2024 starts on a Wednesday: 2 + 31 = 33
// fits 35 cells and leaves 2. June 2025 starts on a Sunday: 6 + 30 = 36 needs 42. Four exact weeks
// still get a fifth row.
test.each([
  ['2024-05', '2024-04-29', [2, 31, 2]],
  ['2025-06', '2025-05-26', [6, 30, 6]],
  ['2024-02', '2024-01-29', [3, 29, 3]],
  ['2100-02', '2100-02-01', [0, 28, 7]],
  ['2026-01', '2025-12-29', [3, 31, 1]],
])('the grid of %s begins on %s', (month, monday, counts) => {
  const cells = gridOf(dayjs(`${month}-15`))
  expect(dayText(cells[0].date)).toBe(monday)
  expect(['pre', 'normal', 'next'].map((kind) => cells.filter(({ type }) => type === kind).length)).toEqual(
    counts,
  )
})

const month = {
  '2024-05-01': { data: [{ hours: '8.5' }, { hours: -1 }], workOverTimeHours: 3 },
  '2024-05-02': {},
  '2024-05-03': { data: [{ hours: 2 }, { hours: '' }] },
}

test('a month adds signed hours and a day absolute ones; a running shift spoils neither', () => {
  // 8.5 - 1 + 2 + 0 = 9.50: the overtime of 3 is left out, and the empty 2 May is no day worked.
  expect([daysWorked(month), monthHours(month)]).toEqual([2, '9.50'])
  expect([daysWorked({}), monthHours({})]).toEqual([0, '0.00'])
  const days = [month['2024-05-01'].data, month['2024-05-03'].data, []]
  // Here -1 counts as 1, so the first day also gives 9.50.
  expect(days.map(dayHours)).toEqual(['9.50', '2.00', '0'])
})

test('a day without a clock-in is missed as soon as it has begun', () => {
  vi.setSystemTime('2024-05-04 08:00')
  // 4 May began at midnight, before the 08:00 set above; 5 May is still to come and gets no mark.
  const marks = [1, 2, 4, 5].map((day) => markOf(dayjs(`2024-05-0${day}`), month))
  expect(marks).toEqual(['attended', 'missed', 'missed', undefined])
})

test.each([
  ['2024-05-03 07:05:59', '2024-05-03 17:30:00', ['07:05', '17:30']],
  ['2024-05-03 22:00:00', '2024-05-04 06:00:00', ['05/03 22:00', '05/04 06:00']],
  ['2024-05-03 22:00:00', '', ['22:00', '']],
  [undefined, undefined, ['', '']],
])('a shift from %s to %s', (start, end, shown) => {
  expect(clockTimes(start, end)).toEqual(shown)
})

// Two days later is not the next day, so that end stays unmarked.
test.each([
  ['2024-05-31 23:30:00', '23:30'],
  ['2024-06-01 06:00:00', '次日06:00'],
  ['2024-06-02 06:00:00', '06:00'],
  ['', ''],
])('an excavator shift of 31 May that ends at "%s"', (end, shown) => {
  expect(shiftTimes('2024-05-31 22:00:00', end)).toEqual(['22:00', shown])
})

test('hours at work are cut, never rounded', () => {
  vi.setSystemTime('2024-05-04 10:59')
  // 2 hours 59 minutes give 2; an unreadable or absent start gives 0.
  expect(['2024-05-04 08:00:00', 'soon', undefined].map(hoursSince)).toEqual([2, 0, 0])
})

test('the shortcuts of a Wednesday', () => {
  // This locale starts the week on Monday, so the week of 8 May runs from the 6th to the 12th.
  dayjs.locale('zh-cn')
  vi.setSystemTime('2024-05-08 10:00')
  expect(Object.values(quickRanges()).map(({ time }) => Object.values(dayRange(time)))).toEqual([
    ['2024-05-08', '2024-05-08'],
    ['2024-05-06', '2024-05-12'],
    ['2024-05-01', '2024-05-31'],
  ])
})
