/*
 * Checks what is kept of typed, spoken and encoded texts. Most tests are tables of an input and
 * its result, with the edge cases among the rows.
 */
import { describe, expect, test } from 'vitest'
import {
  camelToSnake,
  chineseDigitsToArabic,
  cleanText,
  decodeVersionText,
  hasNoEmoji,
  sanitizeDecimalInput,
  stripEmoji,
  truncateByWidth,
} from './text'

test.each([
  ['ab😀c', 'abc'],
  ['家庭👨‍👩‍👧队', '家庭队'],
  ['1️⃣号', '号'],
  ['品牌™©', '品牌'],
  ['热❤️门', '热门'],
  ['三一 SY215-2', '三一 SY215-2'],
  ['快‼', '快‼'],
])('emoji leave %j as %j', (typed, kept) => {
  expect(stripEmoji(typed)).toBe(kept)
  // A text counts as free of emoji exactly when stripping leaves it unchanged, so one table serves
  // both functions.
  expect(hasNoEmoji(typed)).toBe(typed === kept)
})

test('a field keeps what it asks for', () => {
  const typed = ' 老王\'s "一 队"\\ 😀 '
  expect(cleanText(typed)).toBe('老王\'s "一 队"\\')
  expect(cleanText(typed, { quotes: true })).toBe('老王s 一 队')
  // `spaces` also removes the blanks inside the text; without it only the outer ones go.
  expect(cleanText(typed, { quotes: true, spaces: true })).toBe('老王s一队')
})

test.each([
  ['12.345', '12.34'],
  ['1.2.3', '1.23'],
  ['1..5', '1.5'],
  ['a1b2', '12'],
  ['.5', '5'],
  ['0012', '0012'],
  ['7.', '7.'],
  ['', ''],
])('the amount %j becomes %j', (typed, kept) => {
  // Decimals are cut, not rounded, and those after a second point join the first: "1.2.3" gives
  // "1.23". A leading point is dropped, so ".5" becomes "5".
  expect(sanitizeDecimalInput(typed)).toBe(kept)
})

test('an amount stays within its digits', () => {
  expect(sanitizeDecimalInput('1234.5', 4)).toBe('1234.5')
  // Five digits exceed the limit of four, so the largest amount of four digits takes their place,
  // without decimals.
  expect(sanitizeDecimalInput('12345.6', 4)).toBe('9999')
})

describe('a text cut to its width', () => {
  test.each([
    ['土'.repeat(16), '土'.repeat(16), 32],
    ['土'.repeat(17), `${'土'.repeat(16)}...`, 34],
    [`${'a'.repeat(31)}😀`, `${'a'.repeat(31)}...`, 33],
    ['', '', 0],
  ])('%s', (whole, text, numLen) => {
    // The width is that of the whole text, even when it is cut: 31 letters and an emoji of 2 make
    // 33, over the limit of 32.
    expect(truncateByWidth(whole)).toEqual({ text, numLen })
  })

  test('without dots', () => {
    expect(truncateByWidth('渣土场', 5, false).text).toBe('渣土')
  })
})

test('spoken digits', () => {
  expect(chineseDigitsToArabic('粤B幺两三零五')).toBe('粤B12305')
})

test('field names', () => {
  expect(camelToSnake('plateNumber')).toBe('plate_number')
  expect(camelToSnake('ID')).toBe('_i_d')
})

test('the version file', () => {
  // A "%" without two hex digits after it stays.
  expect(decodeVersionText('\\7b\\u6e23 100%')).toBe('{渣 100%')
})
