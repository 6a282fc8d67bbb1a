/*
 * Checks how yard orders are worded, requested, compared and read back from the phone. Most cases
 * spread their own fields over one base order, so a case shows just what differs from it. Rows for
 * the stream and the deletion list also get a tab, since the tab steers what those functions say.
 * The tests of requests and phone records first set up the simulated platform.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import type { YardServerOrder } from '@/api/endpoints/ware'
import type { Direction } from '@/utils/yard'
import { simulate } from '../../../../sim/testPlatform'
import { placeInPeriod, yardOrderFacts } from './orderFacts'
import { requestOf } from '../orderLists/orderFilter'
import { streamSummary, streamTabs } from '../orderLists/orderStream'
import { deletionTabs, yardDeletion } from '../orderLists/yardDeletion'
import { changesOf } from '../modification/changes'
import { readHeldOrders } from './heldOrders'
import { photosOf } from './yardOrder'

/**
 * Its status is -1 throughout, yet the plain and the abnormal tabs expect no deletion lines: the
 * tab decides, not the status.
 */
const order: YardServerOrder = {
  id: 1,
  sn: 'RL1',
  status: -1,
  car_plate_number: '粤B11111',
  client_id_FK: 4,
  client: { id: 4, title: '散户' },
  unit_id_FK: 1,
  weight_load: 35.5,
  weight_load_time: '2026-03-02 08:00:00',
  weight_empty: 15.25,
  weight_empty_time: '2026-03-02 08:30:00',
  checkout: '1',
  remark: null,
  update_remark: '重复',
}
/**
 * The expected results rest on these types: 7 is a deletion by a person, 9 one by the system.
 */
const byHand = { operation_type: 7, operation_time: '09:00', operator: { username: '罗燕' } }
const bySystem = { operation_type: 9, operation_time: '10:00' }

// An in order is weighed loaded first and an out order empty first, so the same figures change
// places. Unit 1 gives weights, 2 a volume and 3 no measure. The inspection appears for in orders
// alone.
test.each<[Direction, Partial<YardServerOrder>, string]>([
  ['in', {}, '重车过磅35.5吨 空车过磅15.25吨 净重20.25吨 检验情况已检验'],
  ['out', {}, '空车过磅15.25吨 重车过磅35.5吨 净重20.25吨'],
  ['out', { weight_load: 0 }, '空车过磅15.25吨 重车过磅0吨 净重-'],
  ['out', { unit_id_FK: 2 }, '方数0方'],
  ['in', { unit_id_FK: 3, checkout: 2 }, '检验情况检验不过'],
])('the measures of an %s order with %o', (direction, fields, text) => {
  const facts = yardOrderFacts({ ...order, ...fields }, direction).filter((fact) => !!fact)
  // The false rows are already gone, so -2 drops exactly the settlement and the remark.
  const measures = facts.slice(facts.findIndex(({ label }) => label === '计量单位') + 1, -2)
  expect(measures.map(({ label, value }) => `${label}${(value as string) ?? '-'}`).join(' ')).toBe(text)
})

test('a truck is counted within its period', () => {
  // Taken from the clock, because placeInPeriod compares with the current day.
  const today = dayjs().format('YYYY-MM-DD')
  expect(placeInPeriod(today, today, 3)).toBe('今日 第3车')
  expect(placeInPeriod('2025-03-02', '2025-03-02', 1)).toBe('2025.03.02 第1车')
  expect(placeInPeriod('2025-03-02', '2025-03-04', 2)).toBe('2025.03.02~2025.03.04 第2车')
})

// Null and '' for the remark, '1' and 1 for the checkout, 4 and '4' for the client are no change,
// and neither is a field that the request lacks, such as muck_order. Changes come back under the
// request's names, checkOut and clientId.
test.each<[Partial<YardServerOrder>, object | undefined]>([
  [{ muck_order: { id: 7, order_sn: 'A', car_plate_number: '粤B11111' } }, undefined],
  [{ remark: '', checkout: 1, client_id_FK: '4' }, undefined],
  [
    { checkout: 0, settlement: '收现' },
    { checkOut: 0, settlement: '收现' },
  ],
  [
    { client_id_FK: 5, client: { id: 5, title: '宏达' } },
    { clientId: 5, client: '宏达' },
  ],
])('only what the request knows counts as a change: %#', (fields, changes) => {
  expect(changesOf(order, { ...order, ...fields })).toEqual(changes)
})

// The number is an index into streamTabs. In case 2 a later entry of another type doesn't hide the
// deletion at 09:00; in case 5 the later of two deletions counts.
test.each<[number, Partial<YardServerOrder>, string[]]>([
  [0, { abnormal_remark: '甲' }, []],
  [1, { abnormal_remark: ['甲', '乙'] }, ['异常原因： 甲,乙']],
  [4, {}, ['异常原因： ']],
  [
    2,
    { operate_related: [byHand, { operation_type: 3 }] },
    ['删除人： 罗燕', '删除时间： 09:00', '删除原因： 重复'],
  ],
  [5, { operate_related: [byHand, bySystem] }, ['删除人： ', '删除时间： 10:00', '删除原因： 重复']],
])('tab %i of the stream tells what happened', (tab, fields, lines) => {
  expect(streamSummary({ ...order, ...fields, tab: streamTabs[tab] }).below).toEqual(['工单号:RL1', ...lines])
})

test('a deleted order names nobody when the system deleted it', () => {
  const operate_related = [byHand, { ...bySystem, operator: { username: '系统' } }]
  // Without the time of the second weighing, the leaving time falls back to the first, 08:00:00.
  const row = { ...order, operate_related, weight_empty_time: null, tab: deletionTabs[2] }
  const { left, right } = yardDeletion.summary(row)
  expect([left[1], right[1]]).toEqual([
    ['删除人', undefined],
    ['车辆出场', '08:00:00'],
  ])
  expect(yardDeletion.state(row)).toBe('deleted')
  // The order's own status is still -1, but this tab doesn't filter by it, so the pending
  // application makes it 'inReview'.
  expect(yardDeletion.state({ ...order, apply_related: { id: 1 }, tab: deletionTabs[0] })).toBe('inReview')
})

test('a period of the user’s own is asked for to the minute', () => {
  simulate()
  // Months count from zero, so 2 is March. Without isCustom the hours are dropped and the period
  // covers whole days.
  const filter = { tab: streamTabs[4], days: [new Date(2026, 2, 2, 8, 5), new Date(2026, 2, 3, 9, 30)] }
  expect(requestOf(filter)).toMatchObject({
    startDateTime: '2026-03-02 00:00:00',
    endDateTime: '2026-03-03 23:59:59',
    normal: '0,2,3',
  })
  expect(requestOf({ ...filter, isCustom: true })).toMatchObject({
    startDateTime: '2026-03-02 08:05',
    endDateTime: '2026-03-03 09:30',
    workType: '24',
  })
})

test('damaged photos are none', () => {
  expect(photosOf({ img: '{"in":' })).toEqual({})
  // A single path becomes a list of one, and an empty path is dropped while its group stays.
  expect(photosOf({ img: '{"in":"a.png","out":[""]}' })).toEqual({ in: ['a.png'], out: [] })
})

test('a damaged record of the phone hides no other', async () => {
  // 'null' parses to null, which typeof also calls an object; readHeldOrders drops it by its truth
  // test. The index serves as ID, so the one readable record has 4.
  const texts = ['{"plateNumber":', 'null', '7', undefined, '{"plateNumber":"粤B11111"}']
  const data = texts.map((date, ID) => ({ ID, date, type: 1, isUpload: 0 }))
  simulate().on('GetSupplyList', () => ({ status: 0, data }))
  expect(await readHeldOrders()).toEqual([{ plateNumber: '粤B11111', id: 4, inOut: 1, isUpload: 0 }])
})
