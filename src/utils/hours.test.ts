/*
 * Checks both sums in decimal and in minute form, switching the global flag between them.
 */
import { expect, test } from 'vitest'
import { sumHours, getSensorTime } from './hours'

// Two times 0.01 hours are 0.6 minutes each, rounded to 1 before adding, hence "2分".
test.each([
  [sumHours, [1.5, '0.25', null], '1.75', '1时45分'],
  [sumHours, [0.01, 0.01], '0.02', '2分'],
  [sumHours, [], '0.00', '0分'],
  [getSensorTime, [100, '25.5'], '2.09', '2时5分'],
  [getSensorTime, [120], '2.00', '2时'],
  [getSensorTime, [120.5], '2.01', '2时0分'],
  [getSensorTime, [45], '0.75', '45分'],
])('%o of %o is %s or %s', (sum, amounts, decimal, toTheMinute) => {
  window.effectiveTime = false
  expect(sum(amounts)).toBe(decimal)
  window.effectiveTime = true
  expect(sum(amounts)).toBe(toTheMinute)
})
