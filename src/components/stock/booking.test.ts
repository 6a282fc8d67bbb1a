/*
 * Checks which typed amounts are refused, with which message, and where a too large one is cut.
 */
import { expect, test } from 'vitest'
import { amountRefusal, bookingOf, cutAmount } from './booking'

// The checks run in order: 12.345 passes as a number and fails only on its three decimals.
test.each<(string | undefined)[]>([
  [' ', '出库量不能为空'],
  ...['-3', '.5', '1e3', '0x10', 'Infinity', '1.2.3', '十'].map((typed) => [typed, '请输入正确的出库量']),
  ['12.345', '出库尿素量最多支持两位小数'],
  ['0.00', '出库不能为0'],
  [' 12.5 ', undefined],
  ['0.01', undefined],
])('the amount "%s" gives %s', (typed, refusal) => {
  expect(amountRefusal(bookingOf('out', typed!, ''), '尿素量')).toBe(refusal)
})

test('only an amount above the limit is cut', () => {
  // 99999999.99 equals the limit and stays whole; 123456789 exceeds it and keeps its first eight
  // characters.
  expect(['99999999.99', '123456789'].map(cutAmount)).toEqual(['99999999.99', '12345678'])
})
