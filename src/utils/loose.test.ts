/*
 * Checks how switches, ids and counts compare when a number arrives as a text or a boolean. The
 * cases centre on absence: null, undefined and blank texts must not pass for 0, nor for an id.
 */
import { expect, test } from 'vitest'
import { is, isOn, sameId, toNumber } from './loose'

test.each([
  [1, 1, true],
  ['1', 1, true],
  [true, 1, true],
  [false, 0, true],
  ['0', 0, true],
  ['', 0, false],
  [' ', 0, false],
  [null, 0, false],
  [undefined, 0, false],
  ['2', 1, false],
])('is(%j, %i) is %s', (value, n, result) => {
  expect(is(value, n)).toBe(result)
})

test('switches', () => {
  expect([true, 'true', 1, '1', 2].every(isOn)).toBe(true)
  expect([false, 'false', 0, '0', '', null, undefined].some(isOn)).toBe(false)
})

test('ids', () => {
  expect(sameId(15, '15')).toBe(true)
  expect(sameId(0, '0')).toBe(true)
  expect(sameId('', 0)).toBe(false)
  expect(sameId(undefined, undefined)).toBe(false)
  expect(sameId(null, '')).toBe(false)
})

test('numbers', () => {
  // Of the falsy values only 0 stays itself; the empty text, null and the dash give the fallback
  // 7.
  expect(['12.5', 0, '', null, '-'].map((value) => toNumber(value, 7))).toEqual([12.5, 0, 7, 7, 7])
})
