/*
 * Feeds orders and stock records through `orderRecord` or `stockRecord` and compares the title and
 * facts that a reader would see. The facts are compared whole where `toEqual` is used, so a fact
 * that should be hidden makes the test fail as well as one that is wrong.
 */
import { expect, test } from 'vitest'
import { factsOf, orderRecord, stockRecord, titleOf, type FuelRecord } from './fuelRecord'

/**
 * `factsOf` leaves a falsy entry for each fact that doesn't apply; these are dropped here, and the
 * rest become an object keyed by label.
 */
const shown = (record: FuelRecord) =>
  Object.fromEntries(factsOf(record).flatMap((fact) => (fact ? [[fact.label, fact.value]] : [])))

// The second and fourth rows use codes that the label tables lack, so they check the fallback
// labels.
test.each([
  [{ change_type: 2, in_type: 2 }, '入库详情', { 入库类型: '删除工单入库' }],
  [{ change_type: 4, in_type: 0 }, '入库详情', { 入库类型: '库存手动入库' }],
  [{ change_type: 1, out_type: 3 }, '出库详情', { 出库类型: '修改工单出库' }],
  [{ change_type: 1, out_type: 2 }, '出库详情', { 出库类型: '补录出库' }],
])('a stock record %o', (kind, title, type) => {
  const record = stockRecord({ id: 1, material_type: 1, stock_cost: 5, stock_balance: 0, ...kind })
  expect(titleOf(record)).toBe(title)
  expect(shown(record)).toEqual({ ...type, 尿素数量: '5kg', 库存尿素量: '0kg' })
})

test('an order hides its zeros, and shows what was booked when it is opened from the stock', () => {
  // The order says 100 but 80 was booked, so the two ways of opening it give different amounts.
  const stock = [{ id: 2, material_type: 0, stock_cost: 80, stock_balance: 900, out_type: 0 }]
  const order = { id: 1, carnumber_type: 0, oil_amount: 100, urea_amount: '0.00', stock }
  const facts = { 出库类型: '车辆出库', 行驶里程: '0km', 库存油量: '900L' }
  expect(shown(orderRecord(order, false))).toEqual({ ...facts, 加油数量: '100L' })
  expect(shown(orderRecord(order, true))).toEqual({ ...facts, 加油数量: '80L' })
})

test('a corrected order has several records, and shows its own amount, beside the last balance', () => {
  const records = [
    { material_type: 0, stock_cost: 225, stock_balance: 900, out_type: 0 },
    { material_type: 1, stock_cost: 5, stock_balance: 60, out_type: 0 },
    { material_type: 0, stock_cost: 20, stock_balance: 880, out_type: 3 },
  ]
  const order = { id: 1, carnumber_type: 0, oil_amount: 245, urea_amount: 6, stock: records }
  // Two fuel records leave the order's 245 in place, while the single urea record replaces its 6
  // with 5. The fuel balance is that of the third record, 880.
  const amounts = { 加油数量: '245L', 库存油量: '880L', 尿素数量: '5kg' }
  expect(shown(orderRecord(order, true))).toMatchObject(amounts)
})
