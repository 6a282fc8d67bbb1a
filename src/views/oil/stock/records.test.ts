/*
 * Checks the texts for records of stations whose attendants record the orders: the kind of change,
 * the remark and the unit.
 */
import { expect, test } from 'vitest'
import { recordTexts } from './records'

const record = {
  id: 1,
  stock_cost: '12.50',
  stock_balance: 80,
  create_time: '2026-03-05 08:09:10',
  remarks: '盘点',
}

// The first two lines, time and stock, are cut off. An `out_type` of 3 isn't listed and gets the
// fallback text; only the change by hand shows its remark.
test.each([
  [{ change_type: 1, out_type: 0, in_type: 0, oilorder_id_FK: 7 }, ['出库类型：车辆出库']],
  [{ change_type: 1, out_type: 1, in_type: 0 }, ['出库类型：库存手动出库', '库存备注：盘点']],
  [{ change_type: 1, out_type: 3, in_type: 0, oilorder_id_FK: 7 }, ['出库类型：修改工单出库']],
  [{ change_type: 2, in_type: 2 }, ['入库类型：删除工单入库']],
])('%o ends with %s', (kind, lines) => {
  expect(recordTexts({ ...record, ...kind }).lines.slice(2)).toEqual(lines)
})

test('urea is counted in kilograms', () => {
  expect(recordTexts({ ...record, material_type: 1, change_type: 1, out_type: 2 })).toEqual({
    title: '出库尿素量： ',
    amount: '-12.50kg',
    lines: ['时间：03-05 08:09', '尿素库存：80kg', '出库类型：补录出库'],
  })
})
