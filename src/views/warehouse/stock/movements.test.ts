/*
 * Pins the texts of a stock movement, in the list and in the detail, for numbers given as strings
 * or as numbers.
 */
import { expect, test } from 'vitest'
import { movementFacts, movementTexts } from './movements'

const movement = { id: 1, stock: 80, create_time: '2026-03-05 08:09:10', remark: '盘点' }

test.each([
  [{ quantity: '2.5', in_out_type: 1 }, '+2.5吨', ['入库类型：车辆入库']],
  [{ quantity: -3, in_out_type: '2' }, '-3吨', ['出库类型：库存手动出库', '库存备注：盘点']],
  [{ quantity: 4, in_out_type: 3 }, '+4吨', ['入库类型：删除入库']],
])('%o is listed as %s', (kind, amount, lines) => {
  const texts = movementTexts({ ...movement, ...kind })
  // slice(2) drops the lines for time and stock, which leaves the type and, if made by hand, the
  // remark.
  expect([texts.amount, texts.lines.slice(2)]).toEqual([amount, lines])
})

test('the detail leaves out a quantity of 0, but not an emptied stock', () => {
  const facts = movementFacts({ ...movement, in_out: 2, in_out_type: 3, quantity: '0.00', stock: 0 })
  expect(facts.filter(Boolean)).toEqual([
    { label: '出库日期', value: '2026-03-05 08:09:10' },
    { label: '工单状态', value: '删除入库' },
    { label: '库存重量', value: '0吨' },
  ])
})
