/*
 * Tests what a line keeps of typed text, which fault is told first, and what counts as a change.
 * The last two lay the typed values over the form of one stored machine, so a row names only what
 * differs.
 */
import { expect, test } from 'vitest'
import { faultOf, formOf, isChanged, keptText } from './machineForm'

/**
 * Fills every required line, so the untouched form has no fault. Numbers and texts are mixed on
 * purpose for the comparison: `formOf` turns them all into texts.
 */
const machine = {
  number: 'A01',
  own: 1,
  power_type: 2,
  company_name: '志远',
  engine: 'E6',
  style_number: 'W215',
  brand: '岭南',
  tonnage: 21.5,
  bucket: '1.2',
  factory_date: '2022-05-18',
  is_urea_filtration: 0,
  full_photo_url: 'a/b.png',
}

// Amounts are cut to two decimals, not rounded, and held at 9999999999.
test.each([
  ['amount', '00012.345.6', '12.34'],
  ['amount', '0.5', '0.5'],
  ['amount', '1005', '1005'],
  ['amount', '12345678901', '9999999999'],
  ['code', '发动机 E6 "D"', 'E6D'],
  [undefined, " 志'远😀 ", '志远'],
] as const)('a line of kind %s keeps of "%s": %s', (kind, typed, kept) => {
  expect(keptText({ kind }, typed)).toBe(kept)
})

// With both `own` and `engine` empty, only `own` is told, as its line comes first.
test.each([
  [{}, undefined],
  [
    { own: '', engine: '' },
    { key: 'own', toast: '请勾选挖机归属' },
  ],
  [
    { number: 'A', full_photo_url: '' },
    { key: 'full_photo_url', error: '请拍摄挖机全身照' },
  ],
  [
    { styleNumber: 'W', brand: '岭' },
    { key: 'styleNumber', toast: '挖机机型最少需要输入2个字符' },
  ],
])('with %o the first fault is %o', (typed, fault) => {
  expect(faultOf({ ...formOf(machine), ...typed })).toEqual(fault)
})

// A stored number is compared by value, so '21.50' is no change from 21.5.
test.each([
  [{}, false],
  [{ tonnage: '21.50' }, false],
  [{ is_urea_filtration: '1' }, true],
  [{ trvPlateEndDate: '2027-01-01' }, true],
])('%o is a change: %s', (typed, expected) => {
  expect(isChanged({ ...formOf(machine), ...typed }, machine)).toBe(expected)
})
