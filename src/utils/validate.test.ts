/*
 * Runs the four validators against tables of sample texts, each row pairing a text with the
 * expected verdict. The mobile rows carry two verdicts, because the same text goes through the
 * loose and the strict check.
 */
import { expect, test } from 'vitest'
import { isValidIdCard, isValidMobile, isValidMobileStrict, isValidPlate } from './validate'

// Prefixes 142, 179 and 194 have the right shape but are missing from the strict list. Surrounding
// blanks are trimmed by both checks.
test.each([
  [' 13812345678 ', true, true],
  ['14512345678', true, true],
  ['16212345678', true, true],
  ['14212345678', true, false],
  ['17912345678', true, false],
  ['19412345678', true, false],
  ['1381234567', false, false],
  ['138123456789', false, false],
  ['23812345678', false, false],
])('mobile number %j', (text, valid, known) => {
  expect(isValidMobile(text)).toBe(valid)
  expect(isValidMobileStrict(text)).toBe(known)
})

test.each([
  ['京A12345', true],
  ['京I12345', true],
  ['京A1234学', true],
  ['粤ZF123港', true],
  ['京AD12345', true],
  ['京A12345D', true],
  ['京A1234I', false],
  ['京a12345', false],
  ['京A123456', false],
  ['京A 12345', false],
  ['A12345', false],
])('plate %s', (text, valid) => {
  expect(isValidPlate(text)).toBe(valid)
})

// The weighted sum of the first card is 167, and 167 % 11 = 2 selects "X", in either case. Cards
// of 15 digits have no check character, so only their pattern and birthday range count.
test.each([
  ['11010519491231002X', true],
  ['11010519491231002x', true],
  ['110105194912310021', false],
  ['110105194913310020', false],
  ['110105491231002', true],
  ['110105491232002', false],
])('identity card %s', (text, valid) => {
  expect(isValidIdCard(text)).toBe(valid)
})
