/*
 * Checks the text that `deletionLine` gives for a deletion, around the full day at which the count
 * goes up.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { deletionLine } from './bin'

afterEach(() => vi.useRealTimers())

test.each([
  ['2026-03-10 11:00:00', '2026-03-10 11:00 已完工 . 1天'],
  ['2026-03-09 12:00:01', '2026-03-09 12:00 已完工 . 1天'],
  ['2026-03-09 12:00:00', '2026-03-09 12:00 已完工 . 2天'],
  ['2026-03-09 11:00:00', '2026-03-09 11:00 已完工 . 2天'],
  // The phone's clock is behind the server's.
  ['2026-03-10 12:05:00', '2026-03-10 12:05 已完工 . 1天'],
  [undefined, '-'],
])('at noon on 10 March, a deletion at %s reads "%s"', (delete_time, line) => {
  // The half second is lost in whole seconds: a deletion 86399 seconds ago still counts as day 1,
  // one 86400 seconds ago as day 2.
  vi.setSystemTime(new Date(2026, 2, 10, 12, 0, 0, 500))
  expect(deletionLine({ id: 1, delete_time }, '已完工 .')).toBe(line)
})
