/*
 * Pins down the words users read when a track can't be shown, and those that refuse a time range.
 * Each table feeds replies or errors straight into the functions of `trackTexts`, with no server
 * or component. The texts are written out again here, so a change of wording there fails these
 * tests.
 */
import { expect, test } from 'vitest'
import { getDistance } from '@/utils/format'
import { buttonFailure, inlineFailure, liveFailure, rangeFailure, rangeRefusal } from './trackTexts'

const NOT_FOUND = '因第三方原因，未查到该车辆信息'
const LOST = '网络信号差，请检查!'
const EXPIRED = '令牌失效，请重新查询'
const timeOut = new Error('timeout of 20000ms exceeded')
/**
 * A reply in which the outside track service reports a problem: -5 outside, its own code in
 * `data.status`. `more` can override any outer field.
 */
const problem = (status: number | string, more = {}) => ({
  status: -5,
  trail_switch: '1',
  data: { status },
  ...more,
})

test.each([
  [undefined, NOT_FOUND],
  [problem(1006, { trail_switch: 0, errmsg: '未开通' }), '未开通'],
  [problem(1006, { errmsg: '无结果' }), '无轨迹'],
  [problem('1006'), '无轨迹'],
  [problem(-6), '您所在地区暂无查询服务'],
  [problem(-6, { errmsg: '西藏暂无服务' }), '西藏暂无服务'],
  [problem(1, { thirdStatus: -7 }), NOT_FOUND],
  [problem(1016), '轨迹有更新，请', true],
  [{ status: -1, trail_switch: 1, errmsg: '错误' }, NOT_FOUND],
  [timeOut, LOST, true],
])('a card tells %j as %s', (failure, text, again?: boolean) => {
  // `toEqual` ignores undefined keys, so rows without a third entry expect no `again`.
  expect(inlineFailure(failure)).toEqual({ text, again })
})

test.each([
  [problem(1016), '暂无车辆实时位置', EXPIRED, EXPIRED],
  [problem(1006, { errmsg: '无结果' }), '暂无车辆实时位置', '无结果', '无轨迹'],
  [{ status: -1, errmsg: '未授权' }, '未授权', '未授权', '未授权'],
  [new Error('Bad Gateway'), 'Bad Gateway', '查询失败，请重试', LOST],
  [timeOut, LOST, LOST, LOST],
])('the live position, a range and the button tell %j', (failure, ...texts) => {
  expect([liveFailure, rangeFailure, buttonFailure].map((tell) => tell(failure))).toEqual(texts)
})

// Only the first 16 characters count: 10:00:40 and 10:00:00 both become 10:00, hence "the same",
// not "earlier".
test.each([
  ['10:00:40', '10:00:00', '开始时间和结束时间不能相同'],
  ['10:01:00', '10:00:59', '结束时间不能早于开始时间'],
  ['10:00:59', '10:01:00', undefined],
])('the range from %s to %s', (start, end, refusal) => {
  expect(rangeRefusal(`2024-05-01 ${start}`, `2024-05-01 ${end}`)).toBe(refusal)
})

test('far from the fence is told in kilometres', () => {
  expect([1500, '1000', 800, '', undefined].map(getDistance)).toEqual(['1.50km', '1000m', '800m', '0m', '0m'])
})
