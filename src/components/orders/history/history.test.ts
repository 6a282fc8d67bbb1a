/*
 * Checks how an order's history is read for display: the text of its changes, the reason and
 * photos in a remark, the entries and prints each host shows, and the latest deletion. The change
 * lines are joined into one plain string, so wording, order and punctuation are all compared at
 * once.
 */
import { expect, test } from 'vitest'
import type { SiteOrder } from '@/api/endpoints/order'
import { hosts } from '@/components/orders/hosts'
import { calcAmendcon } from './changeLines'
import { changesOf, deletionOf, reasonAndPhotos } from './history'

type Values = Record<string, unknown>

const lines = (before: Values, update: Values, isFuel = false) =>
  calcAmendcon({ content: { before, update } }, { isFuel, abnormalRemark: '可能上错工地' })
    .flat()
    .map((part) => (typeof part === 'string' ? part : part.text))
    .join('')

// The fourth case has `driver_name` last in its update but first in the text, because dumping
// place and remark are put at the end. In the sixth, the new project title makes the unchanged 黄土
// appear too.
test.each<[Values, Values, string]>([
  [{ price: 1250 }, { price: '1300' }, '价格 12.5 修改为 13；'],
  [{ price: 1250, carhopper: '18.00' }, { price: '1250', carhopper: 18 }, ''],
  [
    { work_type: 3, car_plate_number: 'A' },
    { work_type: 0, car_plate_number: 'A' },
    '班次 白班 修改为 白班 ；',
  ],
  [
    { order_remark: '', muckplace: '东湖', is_assign: 1, muckplace_id_FK: 5 },
    { order_remark: '急', muckplace: '东湖', is_assign: 0, muckplace_id_FK: 0, driver_name: '曹伟' },
    '司机 - 修改为 曹伟；倒土方式 东湖 修改为 自倒；备注 - 修改为 急；',
  ],
  [{ muckplace: '自倒', order_remark: null }, { muckplace: '自倒', order_remark: '' }, ''],
  [
    { mucktype: '黄土' },
    { mucktype: '黄土', project_title: '二期' },
    '出场土类型 黄土 修改为 黄土；工地名称 - 修改为 二期；',
  ],
  [{}, { normal: '1', driver_name: '曹伟' }, '取消异常可能上错工地'],
])('a change from %j to %j', (before, update, text) => expect(lines(before, update)).toBe(text))

// `mileage` is left out because 5 equals "5", and `oil_price` because the old side has no such
// key.
test('a fuel order lists what it had before, plate and remark last', () => {
  const before = { remarks: '', oil_amount: null, mileage: 5 }
  expect(lines(before, { remarks: '补', oil_amount: 30, mileage: '5', oil_price: 7 }, true)).toBe(
    '加油数量 0 修改为 30；备注 - 修改为 补；',
  )
})

// Only a bracketed list at the very start is split off, so a "||" within the reason survives. An
// empty path in the list counts as no photo.
test.each([
  ['选错了', '选错了', []],
  ['["a/1.png"]||甲||乙', '甲||乙', ['a/1.png']],
  ['[]||选错了', '选错了', []],
  ['[""]||选错了', '选错了', []],
  ['甲||乙', '甲||乙', []],
])('the remark %s', (operation_remark, reason, photos) => {
  expect(reasonAndPhotos({ operation_remark })).toEqual({ reason, photos })
})

/**
 * Mixes numbers and texts as types, and ends with a change marked as a print by `type: 1`. Of the
 * four `printFill` entries two have content, so two count as prints.
 */
const order: SiteOrder = {
  ...{ id: 1, order_sn: 'A', car_plate_number: '粤B1' },
  operate_related: [
    ...[9, 7, '3', 12, 13, '15'].map((operation_type) => ({ operation_type, operation_remark: '重复' })),
    { operation_type: 3, type: 1 },
  ],
  printFill: [{ content: {} }, { content: { printCount: 1 } }, { content: { printCount: 2 } }, {}],
}

test.each<[keyof typeof hosts, string, number]>([
  ['driverOrderList', '3,13', 2],
  ['orderList', '3,12,13', 2],
  ['orderDetails', '3,12,13,3', 2],
  ['scanQrcodeDetails', '3,3', 1],
])('%s shows the changes %s and %i prints', (name, types, prints) => {
  const changes = changesOf(order, hosts[name].changes)
  expect(changes.map(({ operation_type }) => operation_type).join()).toBe(types)
  // `scanQrcodeDetails` counts entries of type 15 instead of `printFill`, hence 1 and not 2.
  expect(hosts[name].prints(order)).toHaveLength(prints)
})

test('the newest deletion tells the reason', () => {
  // Type 9 stands before type 7 and wins; its own remark 重复 gives way to the fixed text.
  expect(deletionOf(order).reason).toBe('系统自动删除 ')
  expect(deletionOf({})).toEqual({ name: '', time: '', reason: '' })
})
