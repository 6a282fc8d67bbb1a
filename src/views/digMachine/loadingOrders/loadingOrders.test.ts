/*
 * Checks how loading orders are shown, described and changed. Most tests pass small hand-made
 * orders to plain functions and compare the result, often with ids as a number on one side and a
 * string on the other, since both forms must count as equal. The last test loads a real order of
 * the simulated world and cuts a request between reloads.
 */
import { expect, test } from 'vitest'
import { loadingPhotos } from '@/components/loadings/loadingPhotos'
import { loadingLink, type ShownLoading } from '@/components/loadings/shownLoading'
import type { Facts } from '@/components/orders/card/fact'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { excavatorsOf } from '../../../../sim/data/excavators'
import { simulate } from '../../../../sim/testPlatform'
import { changeBody, changesAnything, unchosenGroup } from './changeGroups'
import { calcAmendcon } from './loadingChanges'
import { deletionFacts, loadingFacts } from './loadingFacts'
import { useChangeOptions } from './useChangeOptions'

/**
 * Leaves out the false entries and makes the rows accessible by label, so a test can name just
 * those it cares about.
 */
const byLabel = (facts: Facts) =>
  Object.fromEntries(facts.filter((fact) => !!fact).map(({ label, value }) => [label, value]))

// `toMatchObject` ignores rows that aren't named. The last order has a soil type from the digger
// only, which a numbered card leaves blank.
test.each<[ShownLoading, number | undefined, object]>([
  [{ weight: '35.60', digger_hopper: { hopper: 16 } }, undefined, { 称重: '35.6吨', 方数: '16方' }],
  [{ weight: '0', serial_number: 'k1' }, undefined, { 称重: '', 拍照方式: '按钮拍照' }],
  [
    { loading_sn: 'ZC1', mucktype_title: '淤泥', type: '1' },
    undefined,
    { 装车单号: 'ZC1', 土类型: '淤泥', 拍照方式: 'AI识别' },
  ],
  [{ digger_mucktype: { title: '淤泥' } }, 13, { 车序: '第13车', 土类型: '' }],
])('the card of %j', (order, number, rows) => {
  expect(byLabel(loadingFacts(order, number))).toMatchObject(rows)
})

// The operation at 9:01 is there as well, but the request at 8:00 takes precedence over it.
test('an approved deletion counts from its request', () => {
  const update_order_apply = { create_time: '8:00', update_time: '9:00', auditor: { username: '高' } }
  const facts = deletionFacts({ del_history: { operation_time: '9:01', update_order_apply } })
  expect(byLabel(facts)).toMatchObject({ 删除时间: '8:00', 审批人: '高', 审批时间: '9:00' })
})

// The third pair stays silent for two reasons: 2 and "2" are the same car type, and a hopper id of
// 0 counts as not set.
test.each([
  [{ mucktype: { title: '黄土' } }, { project_mucktype_title: '淤泥' }, ['土类型 黄土 修改为 淤泥；']],
  [{ cartype_id: 0 }, { cartype_id: 2, cartype: { title: '半挂' } }, ['车型 - 修改为 半挂；']],
  [{ cartype_id: 2, hopper_id: 0 }, { cartype_id: '2', hopper_id: 3 }, []],
  [
    { hopper: { hopper: 18 } },
    { project_hopper: 18, car_plate_number: '<b>' },
    ['方数 18方 修改为 18方；', '泥头车牌 - 修改为 <b>；'],
  ],
])('the change from %j to %j', (before, after, lines) => {
  // A line consists of parts, either plain strings or objects with a `text`, so they are joined
  // before comparing. The plate `<b>` must come through as ordinary text.
  const texts = calcAmendcon(before, after).map((line) =>
    line.map((part) => (typeof part === 'string' ? part : part.text)).join(''),
  )
  expect(texts).toEqual(lines)
})

// The groups in `path_url` win over `img_url`, unless `asListed` is set. The lone brace in the
// last case isn't valid JSON, so the photos come from `img_url`, split at the comma.
test('photos come from their groups, or from a list or a text', () => {
  const path_url = JSON.stringify({ diggerIn: ['a', 'b'], weightometerUrl: ['w'] })
  expect(loadingPhotos({ img_url: 'a', path_url })).toEqual({ loading: ['a', 'b'], weighing: ['w'] })
  expect(loadingPhotos({ img_url: ['c'], path_url }, { asListed: true }).loading).toEqual(['c'])
  expect(loadingPhotos({ img_url: 'c,d', path_url: '{' })).toEqual({ loading: ['c', 'd'], weighing: [] })
})

// The empty `digger_related` is there on purpose: with type 1 the link must still carry `isPrint`,
// and the id as a string.
test("an order made by recognition isn't taken for a record of the phone", () => {
  expect(loadingLink({ id: 7, type: 1, digger_related: {} }).query).toEqual({ isPrint: 'true', id: '7' })
})

// Soil offers nothing and so needs no choice, which leaves 方数 as the first open group. Soil 3
// counts as a change although the digger's own type is 3, because the comparison is with the
// site's soil, which this order lacks. `toEqual` overlooks the undefined fields of the body.
test('a change needs a choice in every group with options, and one that differs', () => {
  const order = { id: 7, digger_mucktype: { id: 3 }, digger_cartype: { id: 2 }, project_hopper: 18 }
  const options = { soil: [], car: [{ id: 2 }], squares: [{ id: '18' }] }
  expect(unchosenGroup(order, options, { car: 2 })?.title).toBe('方数')
  expect(changesAnything(order, { car: 2, squares: '18' })).toBe(false)
  expect(changesAnything(order, { soil: 3 })).toBe(true)
  expect(changeBody(order, { car: 2 })).toEqual({ id: 7, mucktype_id: '3', cartype_id: '2' })
})

// The first reload has to succeed so that there is an order to keep. The request then stays cut
// for both others, and `keep` alone makes the difference between holding the order and failing.
test("an order in hand stays when the boss's settings get lost; without one the failure is told", async () => {
  const sim = simulate({ role: Role.diggerDriver })
  await useUserStore().GetInfo()
  const [{ id }] = excavatorsOf(sim.world).loadings
  const { reload, data, state, failure } = useChangeOptions(() => ({ id: String(id), projectId: '105' }))
  await reload()
  sim.cut('/diggerapi/digger/getConfig')
  await reload({ keep: true })
  expect(data.value?.isChangeable).toBe(true)
  await reload()
  expect([data.value, state.value, failure.value]).toEqual([undefined, 'failed', '网络信号差，请检查!'])
})
