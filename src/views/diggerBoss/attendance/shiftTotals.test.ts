/*
 * Checks the totals of a day and a month in both formats; window.effectiveTime selects the format
 * globally, so it is reset after each test.
 */
import { afterEach, expect, test } from 'vitest'
import { shiftTotals } from './shiftTotals'

afterEach(() => void (window.effectiveTime = false))

/**
 * Numeric text counts and "soon" adds nothing: 1.5 + 0.75 is 2.25, or 2时15分.
 */
const day = [
  { id: 1, hours: '1.5', alive_hours: 0.5 },
  { id: 2, hours: 0.75, alive_hours: 'soon' },
]
const month = { '2024-05-01': { data: day, workOverTimeHours: 3 }, '2024-05-02': {} }

test.each([
  [false, '工作时长：2.25小时； 有效工时：0.50小时', { 有效工时: '0.50', 工作时长: '2.25' }],
  [true, '工作时长：2时15分； 有效工时：30分', { 有效工时: '30分', 工作时长: '2时15分' }],
])('with minutes shown: %s', (inMinutes, line, figures) => {
  window.effectiveTime = inMinutes
  expect(shiftTotals.ofDay(day)).toBe(line)
  expect(shiftTotals.ofMonth(month)).toEqual(figures)
  expect(shiftTotals.ofDay([])).toBe('工作时长：0小时； 有效工时：0小时')
})
