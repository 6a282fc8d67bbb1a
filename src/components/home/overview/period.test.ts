/*
 * Follows a choice from being remembered to the period that a request gets, with the clock set
 * around a midnight between two weeks. Quick choices must move with the clock, while shifts and
 * custom times must not.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  periodForRequest,
  periodOf,
  problemOf,
  quickChoice,
  quickChoiceOf,
  rememberChoice,
  rememberedChoice,
} from './period'

const SUNDAY = '2026-03-08T22:30:00'
const MONDAY = '2026-03-09T00:05:00'

// The returned function is run by Vitest after each test and gives the real clock back.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(SUNDAY) })
  return () => vi.useRealTimers()
})

/**
 * With an empty `selectDateItem` the stored times are used as they are.
 */
const ownTimes = { selectWorkItem: '24小时', selectDateItem: '', selectTime: '' }
const request = () => Object.values(periodForRequest(periodOf(rememberedChoice(4))))

test('without a choice, the figures are those of today', () => {
  expect(request()).toEqual(['24', '2026-03-08 00:00:00', '2026-03-08 23:59:59'])
})

// On Sunday the 8th six days are taken off, so the week began on the 2nd; five minutes into Monday
// none are, and it begins on the 9th.
test.each([
  ['今天', SUNDAY, '2026-03-08 00:00:00', '2026-03-08 23:59:59'],
  ['昨天', MONDAY, '2026-03-08 00:00:00', '2026-03-08 23:59:59'],
  ['本周', SUNDAY, '2026-03-02 00:00:00', '2026-03-08 23:59:59'],
  ['本周', MONDAY, '2026-03-09 00:00:00', '2026-03-15 23:59:59'],
  ['上周', SUNDAY, '2026-02-23 00:00:00', '2026-03-01 23:59:59'],
  ['上周', MONDAY, '2026-03-02 00:00:00', '2026-03-08 23:59:59'],
])('%s is counted anew at %s', (choice, now, start, end) => {
  rememberChoice(4, quickChoice('24小时', choice))
  // The clock moves after the choice is stored, so times kept from Sunday would show up here.
  vi.setSystemTime(new Date(now))
  expect(request()).toEqual(['24', start, end])
})

test.each([
  ['白班', 'day', '2026-03-08'],
  ['晚班', 'night', '2026-03-09'],
  ['白晚班', 'all', '2026-03-09'],
])('%s keeps its day', (shift, id, end) => {
  rememberChoice(4, quickChoice(shift, '今天'))
  vi.setSystemTime(new Date('2026-03-20T08:00:00'))
  expect(request()).toEqual([id, '2026-03-08', end])
})

test("a site boss's choice is not the one of the people at the gate", () => {
  rememberChoice(1, quickChoice('白班', '昨天'))
  rememberChoice(3, { ...ownTimes, startdatetime: '2026-01-01 08:00', enddatetime: '2026-01-02 09:30' })
  // Role 4 reads what role 3 stored, not the choice of role 1.
  expect(request()).toEqual(['24', '2026-01-01 08:00:00', '2026-01-02 09:30:59'])
  expect(rememberedChoice(1)).toMatchObject({ selectWorkItem: '白班', selectTime: '2026-03-07' })
})

// Quick choices are matched by day, whatever the hour. From 2024-03-08 to the end of 2026-03-08 is
// 730 full days, which is still allowed; one day earlier makes 731.
test.each([
  ['2026-03-08 08:00', '2026-03-08 08:00', '今天', undefined],
  ['2026-03-07 08:00', '2026-03-07 23:59', '昨天', undefined],
  ['2026-03-02 08:00', '2026-03-08 17:00', '本周', undefined],
  ['2026-03-03 00:00', '2026-03-08 23:59', '', undefined],
  ['2026-03-08 08:01', '2026-03-08 08:00', '今天', '开始时间不能大于结束时间'],
  ['2024-03-08 00:00', '2026-03-08 23:59', '', undefined],
  ['2024-03-07 00:00', '2026-03-08 23:59', '', '查询时间不超过两年'],
])('%s to %s is "%s", refused: %s', (startdatetime, enddatetime, choice, problem) => {
  expect(quickChoiceOf(startdatetime, enddatetime)).toBe(choice)
  expect(problemOf({ ...ownTimes, startdatetime, enddatetime })).toBe(problem)
})
