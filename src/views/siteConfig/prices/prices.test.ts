/*
 * Checks the rules behind both price screens without mounting a page: how typed sizes and prices
 * are cut to valid text, how a stored table becomes lines, and how the fixed form builds its rows.
 * Refused sizes reject with a message, while refused prices come back undefined.
 */
import { expect, test } from 'vitest'
import { newHopperSize } from '@/components/releaseForm/measures/hopperSize'
import { filterPrice, missingTrips, tripPricesOf } from '@/components/prices/tripPrices'
import { cellsOf, inSizeOrder, linesOf, readPrice } from './priceTable'

// Letters and later points drop out before the number is judged, so 12abc34 counts as 1234.
// 100.001 is refused, though cut to two decimals it would be 100.
test.each([
  ['12.50', '12.5'],
  ['100', '100'],
  ['1.001', '1'],
  ['1abc', '1'],
  ['1.2.3', '1.23'],
  ['abc', '请输入数字'],
  ['18.0', '该车斗大小已存在，请重新添加'],
  ...['0.99', '100.01', '100.001', '12abc34', '0x5'].map((text) => [text, '新增车斗大小范围为1到100方']),
])('a new hopper size typed as %s: %s', (text, outcome) => {
  const add = async () => newHopperSize(text, ['10.6', '18'])
  return expect(add().catch(({ errmsg }) => errmsg)).resolves.toBe(outcome)
})

test.each([
  ['12.50', '12.5'],
  ['99999.99', '99999.99'],
  ['1.2.3', '1.23'],
  ['', '0'],
  ['abc', '0'],
  ['100000', undefined],
  ['-1', undefined],
  ['99999x9', undefined],
])('a price typed as %j is %j', (text, price) => expect(readPrice(text)).toBe(price))

test('a line holds the prices of a muck type at a place, its sizes in the order of their texts', () => {
  const cell = { id: 1, price: '120.00' }
  // Whole-number keys of an object are listed first and rising, here 9, 18, 20, then 10.6, so the
  // order expected below can't come from the table itself.
  const table = { 自倒: { 黄土: { 9: cell, 20: cell, 18: cell, 10.6: cell }, 石渣: { 9: cell } } }
  const [first, second] = linesOf(cellsOf(table, true))
  expect(inSizeOrder(first.cells).map(({ size }) => size)).toEqual(['10.6', '18', '20', '9'])
  expect(second).toMatchObject({
    place: '自倒',
    muck: '石渣',
    isFirstOfPlace: false,
    cells: [{ price: '120' }],
  })
})

test.each([
  ['12345', '1234'],
  ['9999.999', '9999.99'],
  ['.5', '5'],
])('the fixed form keeps of the price %s: %s', (text, kept) => expect(filterPrice(text)).toBe(kept))

test('the fixed form holds one row for each size and place, those of a size together', () => {
  const [east, west] = [1, 2].map((id) => ({ id, title: `场${id}` }))
  // East has 18 twice, as 18.00 and 18: the later price 4 wins, but the row keeps the first one's
  // position. The entry without a place makes no row.
  const trips = tripPricesOf(
    [
      { muckplace: east, carhopper: '18.00', price: '1.00' },
      { muckplace: east, carhopper: '12.50', price: 2 },
      { muckplace: west, carhopper: 18, price: 3 },
      { muckplace: east, carhopper: 18, price: '4.00' },
      { carhopper: 18 },
    ],
    'muckplace',
  )
  expect(trips.map(({ subject, carhopper, price }) => [subject, carhopper, price])).toEqual([
    [east, 18, 4],
    [west, 18, 3],
    [east, 12.5, 2],
  ])
  expect(missingTrips(trips, 'muckplace', [east, west], 12.5)).toMatchObject([
    { subject: west, carhopper: 12.5, price: 0 },
  ])
})
