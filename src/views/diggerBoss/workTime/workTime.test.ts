/*
 * Checks the limits of a range against a fixed today: 1 and 31 March are 30 days apart and pass, 1
 * April makes 31 and fails.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { rangeFault } from './workTime'

test.each([
  ['05-10', '05-10', undefined],
  ['05-09', '05-10', '跨天筛选不能包含当天'],
  ['03-01', '03-31', undefined],
  ['03-01', '04-01', '查询时间不能超过一个月'],
])('on 10 May, from %s to %s: %s', (first, last, fault) => {
  const range = [first, last].map((day) => dayjs(`2026-${day}`).toDate())
  expect(rangeFault(range, '2026-05-10')).toBe(fault)
})
