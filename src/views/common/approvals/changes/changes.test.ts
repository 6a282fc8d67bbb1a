/*
 * Checks that 180 equals '180' and undefined equals '', and that an empty company name is shown as
 * '-' before it becomes 宏达.
 */
import { expect, test } from 'vitest'
import { fuelOrderChanges, placeChanges } from './changes'

test('only what differs is shown, and a number equals its text', () => {
  expect(
    fuelOrderChanges(
      { urea_price: 3.2, oil_amount: 180, remarks: undefined },
      { urea_price: '3.4', oil_amount: '180', remarks: '' },
    ),
  ).toEqual([{ label: '尿素单价', before: '3.2 元/kg', after: '3.4 元/kg' }])
  expect(
    placeChanges(
      { title: '滨江新城', dumperCompanyName: '' },
      { title: '滨江新城', dumperCompanyName: '宏达' },
    ),
  ).toEqual([{ before: '-', after: '宏达' }])
})
