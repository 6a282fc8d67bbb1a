/*
 * Runs periodRefusal over faulty and acceptable periods against one fixed present.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { periodRefusal } from './period'

// Exactly 24 hours is refused, one minute less passes.
test.each([
  ['', '2026-03-02 08:00', '请选择开始时间'],
  ['2026-03-02 08:00', '', '请选择结束时间'],
  ['2026-03-02 08:01', '2026-03-02 08:00', '开始时间需小于结束时间'],
  ['2026-03-01 08:00', '2026-03-02 08:00', '时间间隔需小于24小时'],
  ['2026-03-01 08:00', '2026-03-02 07:59', undefined],
  ['2026-03-02 09:00', '2026-03-02 09:00', undefined],
  ['2026-03-02 08:00', '2026-03-02 09:01', '查询时间范围不正确'],
])('from %s to %s: %s', (start_time, end_time, refusal) => {
  // The extra 30 seconds let an end of 09:00 count as past, while 09:01 is still ahead.
  expect(periodRefusal({ start_time, end_time }, dayjs('2026-03-02 09:00:30'))).toBe(refusal)
})
