/*
 * Checks how recordOfOrder turns a released order into the form's record. The rows add fields to
 * one plain order and cover both origins: uploaded, with details in ext_related, and held by the
 * phone, with details in jsonstr.
 */
import { expect, test } from 'vitest'
import { recordOfOrder } from './orderToModify'

const order = { id: 1, order_sn: 'A1', car_plate_number: '粤B12345', is_assign: 1, carhopper: '18.00' }

// The price 9 inside jsonstr must not reach the record, since only the free field is taken from
// there. The damaged jsonstr must yield undefined and not the '' of zeroRecord, because undefined
// means that the site does not ask for the field.
test.each([
  ['hopper size and shift', { work_type: '4' }, { carhopper: '18', unitType: 1, workType: 1 }],
  ['a load in tons', { carhopper: 0, out_weight: '30' }, { unitType: 2, out_weight: '30', in_weight: '' }],
  [
    'self dump, whatever place it names',
    { is_assign: 0, muckplace: '旧', muckplace_id_FK: 8 },
    { muckplace: '自倒', muckplaceId: 0 },
  ],
  [
    'free field and excavator of an uploaded order',
    { ext_related: { customized_id: 4, customized_related: { title: '夜间' }, digger_list: { id: 6 } } },
    { customizedId: 4, customizedTitle: '夜间', diggerId: 6 },
  ],
  [
    'those of an order that the phone holds',
    { type_system: 1, digger_id: 7, jsonstr: '{"customizedId":5,"customizedTitle":"白天","price":9}' },
    { customizedId: 5, customizedTitle: '白天', diggerId: 7, price: undefined },
  ],
  [
    'a damaged record of the phone, and no free field',
    { type_system: 1, jsonstr: '{"customized' },
    { customizedId: undefined, diggerId: undefined, workType: undefined },
  ],
  ['both remarks', { order_remark: '新', ext_related: { order_remark: '旧' } }, { remark: '新' }],
])('%s', (_case, more, expected) => {
  expect(recordOfOrder({ ...order, ...more })).toMatchObject(expected)
})
