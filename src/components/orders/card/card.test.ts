/*
 * Pins down how an order becomes the lines and steps of a card, along with travel times, unloading
 * addresses and the coordinate shift. Two base orders feed the card tests: `entered`, a truck
 * still on its site, and `released`, one that has left. The tables lay a few fields over them to
 * bring out one rule at a time.
 */
import { expect, test } from 'vitest'
import type { NativeSiteOrder } from '@/api/endpoints/order'
import { withLoading } from '@/components/orders/siteOrder'
import { orderFacts, type CardSetting } from './orderFacts'
import { orderSteps } from './orderSteps'
import { secondsBetween, transitTime } from './transitTime'
import { placeOfPhone, placePicked, transformFromGCJToBaidu } from './unloadingPlace'

const entered = { id: 1, order_sn: 'A1', car_plate_number: '粤B1', status: 1, work_type: 0 }
const released = {
  ...entered,
  ...{ status: '4', manage_out_user_id_FK: 4, finish_time: '2026-05-01 10:00:00', out_img_path: 'a/out' },
}
const held = { isHeldList: true }

/**
 * Reduces the lines to an object of label and text. A line that is left out reads undefined while
 * an empty one reads "-", so the tests can tell the two apart.
 */
function facts(order: object, setting?: CardSetting) {
  const shown = orderFacts(order as NativeSiteOrder, setting).filter((fact) => !!fact)
  const textOf = (part: string | { text: string }) => (typeof part === 'string' ? part : part.text)
  return Object.fromEntries(
    shown.map(({ label, value }) => [
      label,
      Array.isArray(value) ? value.map(textOf).join('') : value || '-',
    ]),
  )
}

// The whole object is compared, so an additional line fails the test too. `work_type: 0` would be
// a valid shift, but status 1 suppresses it.
test('a truck that has not left shows no number, shift, price or exit weight', () => {
  expect(facts({ ...entered, in_weight: '15.2', price: 300 })).toEqual({
    工单状态: '未出场',
    自定义内容: '-',
    进场车重: '15.2吨',
  })
})

// The fields are laid over `released`; undefined means that the line is missing. The net weight is
// 35.5 - 15.25 = 20.25, and equal weights give no line. A missing `carhopper` keeps its line as
// "-", while "0.00" removes it. `type` 1 makes it the day shift whatever `work_type` says.
test.each<[object, string, string | undefined, CardSetting?]>([
  [{}, '工单状态', '已出场'],
  [{ isupload: null }, '工单状态', '已出场'],
  [{ isupload: '', status: -2 }, '工单状态', '已取消'],
  [{ isupload: '0', index: 0 }, '工单状态', '未出场(未上传)'],
  [{ in_weight: '15.25', out_weight: 35.5 }, '净重', '20.25吨'],
  [{ in_weight: 15, out_weight: 15 }, '净重', undefined],
  [{ out_weight: 15 }, '净重', undefined],
  [{ in_weight: 15 }, '出场车重', '0吨'],
  [{}, '方数', '-'],
  [{ carhopper: '0.00' }, '方数', undefined],
  [{ type: '1', work_type: 4 }, '班次', '白班'],
  [{ work_type: '' }, '班次', undefined],
  [{ driver: {}, driver_mobile: '139' }, '司机电话', '-'],
  [{ digger_loading: { digger_loading_number: 'Z', status: '-1' } }, '装车单号', '(已删除)Z'],
  [{ out_hopper_status: 0, ext_related: { out_hopper_status: 2 } }, '出场车斗状态', '未装满'],
  [{ jsonstr: '{"customizedTitle":"洒水"}' }, '自定义内容', '洒水'],
  [{ index: 0 }, '自定义内容', undefined, held],
  [{ type: 1, jsonstr: '{' }, '放行角色', '工地管理员', { ...held, showsReleaseRole: true }],
  [{ type: 1 }, '放行角色', '泥头车司机', { showsReleaseRole: true }],
  [{ status: -1, operate_related: [{ operation_type: 9 }] }, '删除工单操作人', undefined],
])('with %j the line %s reads %s', (fields, label, text, setting) => {
  expect(facts({ ...released, ...fields }, setting)[label]).toBe(text)
})

// Steps are named by their badge, or by their title if they have none: 进装签卸 are four badges, and
// the rest are the titles of the two unloading steps. The held order has status 1, so its loading
// step is dropped.
test.each<[object, object, string]>([
  [entered, {}, '装'],
  [{ ...entered, in_img_path: 'in' }, held, '进'],
  [{ ...released, in_img_path: 'in', muckplace_unloading: {} }, { report: {} }, '进装签卸司机卸土渣土场卸土'],
])('the steps of %j', (order, trip, steps) => {
  const shown = orderSteps(order as NativeSiteOrder, trip)
  expect(shown.map(({ badge, title }) => badge ?? title).join('')).toBe(steps)
})

// The linked loading's `path_url` can't be parsed, so both lists come from `diggerLoadingInfo`,
// and the single picture "one" isn't used because a `diggerIn` list was found. In the held list
// `extra_img_paths` goes to the entry as well as to the exit.
test('each step has its own photos; the phone keeps the extra ones in one list', () => {
  const order = {
    ...released,
    ...{ in_img_path: 'in', in_extra_img_paths: ['in2'], out_extra_img_paths: ['out2'] },
    ...{ extra_img_paths: ['extra'], scene_img_paths: ['scene'] },
    digger_loading: { img_url: 'one', path_url: 'unreadable' },
    diggerLoadingInfo: { path_url: '{"diggerIn":["dig"],"weightometerUrl":["meter"]}' },
  }
  const photos = (trip: object) => orderSteps(order, trip).map(({ pictures }) => pictures?.join())
  expect(photos({})).toEqual(['in,in2', 'dig,meter', 'a/out,out2,scene', undefined])
  expect(photos(held)).toEqual(['in,extra', 'dig,meter', 'a/out,extra,scene', undefined])
})

// 1000 is still written in metres, 1250 in kilometres. The driver's report is the last step here
// because the order has no `muckplace_unloading`.
test.each([
  [undefined, '0m'],
  [1000, '1000m'],
  ['1250', '1.25km'],
])('an unloading %s metres off the fence', (out_range_distance, text) => {
  const order = { ...released, ext_related: { out_range_distance } }
  expect(orderSteps(order, { report: { is_out_range: '1' } }).at(-1)?.warning).toBe(`超出围栏${text}`)
})

// `diggerLoadingInfo` arrives as JSON text. The linked record replaces its status 1 by -1, and
// `img_url` survives because the linked one has none.
test('the linked loading order is laid over the kept one, and none stays none', () => {
  const kept = '{"status":1,"img_url":"a"}' as never
  const order = withLoading({ ...released, diggerLoadingInfo: kept, digger_loading: { status: -1 } })
  expect(order.diggerLoadingInfo).toEqual({ status: -1, img_url: 'a' })
  expect(withLoading<NativeSiteOrder>(released).diggerLoadingInfo).toBeUndefined()
})

// No time and a negative time both give an empty text. Zero seconds are written after bare minutes
// or bare hours (300 s, 7200 s), but dropped when hours and minutes are both there (5400 s).
test.each([
  ['10:00:00', ''],
  ['09:00:00', ''],
  ['10:00:45', '45秒'],
  ['10:05:00', '5分0秒'],
  ['12:00:00', '2小时0秒'],
  ['11:30:00', '1小时30分'],
  ['11:02:05', '1小时2分5秒'],
])('from 10:00:00 to %s', (arrival, text) => {
  expect(transitTime(secondsBetween(released.finish_time, `2026-05-01 ${arrival}`))).toBe(text)
})

// Province and city are both 北京市 here, which must not be doubled, whether the phone located the
// place or the user picked it.
test('an address names a city only once', () => {
  const beijing = { province: '北京市', city: '北京市', latitude: 39.915, longitude: 116.404 }
  expect(placeOfPhone({ ...beijing, district: '东城区', number: '1号' }).addr).toBe('北京市东城区1号')
  expect(placePicked({ ...beijing, area: '东城区', address: '长安街' }).addr).toBe('北京市东城区长安街')
})

// Compared as text with five decimals, so that floating-point noise doesn't matter.
test('the notice gets its position in BD-09', () => {
  const { lat, lng } = transformFromGCJToBaidu(39.915, 116.404)
  expect([lat.toFixed(5), lng.toFixed(5)]).toEqual(['39.92134', '116.41037'])
})
