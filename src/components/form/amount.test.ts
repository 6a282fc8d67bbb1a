/*
 * Checks by example what a field keeps of a typed amount and which texts give a hopper size.
 */
import { expect, test } from 'vitest'
import { filterData } from './amount'
import { hopperSize } from '@/components/releaseForm/measures/hopperSize'

// Further decimals are cut, not rounded, and a closing point stays so that typing can go on.
test.each([
  ['12.345', '12.34'],
  ['.5', '5'],
  ['1..2', '1.2'],
  ['1.2.3', '1.23'],
  ['a1b2', '12'],
  ['12.', '12.'],
  ['吨', ''],
  ['500.01', '500'],
  ['650', '500'],
])('%j is kept as %j while a weight is typed', (typed, kept) => expect(filterData(typed, 500)).toBe(kept))

test.each([
  ['10.50', '10.5'],
  ['1', '1'],
  ['0.99', ''],
  ['100.01', ''],
  ['', ''],
])('%j gives a hopper of %j', (typed, size) => expect(hopperSize(typed)).toBe(size))
