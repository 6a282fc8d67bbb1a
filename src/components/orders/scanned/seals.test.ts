/*
 * Checks which stamps a scanned ticket gets; the reprint stamp needs both `amount` and the scanned
 * print number above 1.
 */
import { expect, test } from 'vitest'
import { sealsOf } from './seals'

test.each<[object, string | undefined, string[]]>([
  [{ amount: 3 }, '1', []],
  [{ amount: 3 }, undefined, []],
  [{ amount: 1 }, '2', []],
  [{ amount: '3' }, '3\n', ['第3次打印 共3次']],
  [{ status: '-1', finance_done: 1 }, '1', ['已删除', '已结算']],
  [{ status: -2 }, '1', ['已取消']],
])('an order with %j, scanned from print %j', (fields, print, texts) => {
  const seals = sealsOf({ id: 1, order_sn: 'A', car_plate_number: '粤B1', ...fields }, print)
  // A reprint is compared by its note, which the other stamps lack.
  expect(seals.map(({ note, text }) => note ?? text)).toEqual(texts)
})
