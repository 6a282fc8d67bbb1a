/*
 * Checks that the gate's stores and helpers cope with a phone that answers late, refuses or never
 * answers. Each test signs an administrator in through `atTheGate`, with records already in the
 * phone, and only then changes `state.late` or `state.network`. Time is faked: `pass` moves the
 * clock, and `after` demands that an action has settled by a given moment. The outcome is read
 * from the stores and from the calls the phone or the server received, which shows what was saved,
 * asked or left alone.
 */
import { closeToast } from 'vant'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Router } from 'vue-router'
import { pushReleasedPlateHistory } from '@/api/plateCheck'
import { gateFamily } from '@/composables/gate/useGateFamily'
import { deleteCameraPlateRecord, listCameraPlateRecords } from '@/store/admin/cameraRecords'
import { useAppStore } from '@/store/app'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import * as keys from '@/utils/local_key'
import { Role } from '@/utils/roles'
import { timeText } from '@/utils/time'
import { simulate } from '../../../sim/testPlatform'
import { keepRemark, readKeptRemark } from './release/keptRemark'
import { prepareGate } from './scan/prepareGate'

const plateNumber = '粤B12345'
const site = { projectId: 101 }
const gate = { family: gateFamily('/siteAdmin/scan'), router: {} as Router, isHere: () => true }

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  closeToast()
  vi.useRealTimers()
})

/**
 * The async variant also lets promises continue between timers, so timers that are set along the
 * way run too.
 */
const pass = (milliseconds = 100) => vi.advanceTimersByTimeAsync(milliseconds)

/** The outcome of an action after so many milliseconds. */
async function after<T>(milliseconds: number, action: Promise<T>) {
  // Attached before the clock moves, so that a rejection in the meantime counts as handled. The
  // caller still gets it from the `return` below.
  const outcome = Promise.allSettled([action])
  await pass(milliseconds)
  // A settled outcome wins as the first in the race; otherwise the second promise yields
  // undefined. Without this check, a pending action would hang, as nothing moves the fake clock
  // any more.
  const [settled] = await Promise.race([outcome, Promise.resolve().then(() => [undefined])])
  if (!settled) throw new Error('still waiting')
  return action
}

/** An administrator at work, whose phone holds these records. */
async function atTheGate(stored: Record<string, unknown> = {}) {
  const platform = simulate({ role: Role.siteAdmin })
  const { world, phone, calls } = platform
  // Records go in before anything reads them, as JSON text.
  for (const [key, value] of Object.entries(stored))
    await phone.methods.saveData({ key, value: JSON.stringify(value) } as never)
  await after(100, useUserStore().GetInfo())
  const project = useProjectStore()
  project.SET_SELECT_PROJECT({ ...world.sites[0], projectConfig: { in_out: { timein: 30 } } })
  const order = useOrderStore()
  // Lets whatever the set-up has started finish, so that a test's trouble meets only its own
  // requests.
  await pass()

  // The plate comes first, then the request for the remembered settings. Neither is awaited, so a
  // test can make choices before the answers arrive.
  function scan() {
    order.setOrderInfoByScan({ plateNumber })
    order.MU_set_memory_data()
  }
  const savedUnder = (key: string) =>
    calls('saveData').filter(({ params }) => (params as { key: string }).key === key)
  // `state` is the live state of the simulated phone: a new `late` takes effect without restarting
  // anything.
  return { ...platform, state: world.phone, order, project, scan, savedUnder }
}

test('what the gate has loaded stays until the site changes', async () => {
  const { state, order, project, world } = await atTheGate()
  world.sites[0].passPlates = [plateNumber]
  const load = () => prepareGate(gate)
  const sizes = () =>
    [Object.keys(order.orderPriceList), project.releaseplateConfig.plateList, project.motorcadeList].map(
      ({ length }) => length,
    )
  load()
  await pass()
  expect(sizes()).toEqual([2, 1, 4])

  // Loading again now gets no answer from either side, and must not empty what is already there.
  Object.assign(state, { network: 'off', late: { getData: 'never' } })
  load()
  await pass(10000)
  expect(sizes()).toEqual([2, 1, 4])
  project.SET_SELECT_PROJECT(world.sites[1])
  load()
  // No time passes before this check: the old site's data has to go at once, not when the new
  // site's arrives.
  expect(sizes()).toEqual([0, 0, 0])
})

test.each([
  ['comes after the deadline', 5000, 5000],
  ['comes only at a second question', 'never', 0],
] as const)('without a network, a price table counts that %s', async (_name, first, then) => {
  const prices = { 1: { 自倒: { 黄土: { 18: { price: 300 } } } } }
  const { state, order } = await atTheGate({ [`${keys.PROJECT_PRICE_LIST}_101`]: prices })
  Object.assign(state, { network: 'off', late: { getData: first } })
  // The action may fail for want of a timely answer. Only the store counts here, so the failure is
  // swallowed.
  order.AC_Site_getPriceList(site).catch(() => {})
  // Changed right after the first question. In the second case that one stays unanswered, and the
  // prices can come only from asking again.
  state.late = { getData: then }
  await pass(5100)
  expect(order.orderPriceList).toEqual(prices)
})

const lastRelease = {
  ...{ carhopper: 20, mucktypeId: 1, mucktype: '黄土' },
  ...{ muckplaceId: 2, muckplace: '盐田码头', carCompanyId: 3, carCompanyTitle: '宏达车队' },
}
type Order = ReturnType<typeof useOrderStore>

// What was chosen after the scan beats what is remembered. With no choice, the looked-up hopper 25
// replaces the remembered 20, while the rest is filled in. A dumping place with id 0 is a choice
// as well, and a template without one leaves it empty instead of taking `盐田码头`.
test.each<[string, (order: Order) => void, object]>([
  ['nothing', () => {}, { ...lastRelease, carhopper: 25, isAssign: 1 }],
  [
    'a muck type and a hopper',
    (order) => {
      order.MU_set_order_mucktype({ id: 7, title: '淤泥' })
      order.setOrderCarHopper('18')
    },
    { mucktype: '淤泥', carhopper: '18', muckplace: '盐田码头', carCompanyTitle: '宏达车队' },
  ],
  [
    'no dumping place',
    (order) => order.MU_set_order_muckplace({ id: 0, title: '自倒' }),
    { muckplaceId: 0, isAssign: 0, mucktype: '黄土' },
  ],
  [
    'a template without a dumping place',
    (order) => order.MU_set_DIY_option({ mucktype: { id: 7, title: '淤泥' }, carhopper: 18 }),
    { mucktype: '淤泥', carhopper: 18, muckplace: undefined, isAssign: 0 },
  ],
])('late remembered settings and the known hopper fill in around %s', async (_name, choose, expected) => {
  const { state, order, scan, on } = await atTheGate({ LAST_SCAN_OUT_CONFIG101: lastRelease })
  on('/api/car/getCarHopper', () => ({ status: 0, data: [{ hopper: 25 }] }))
  // Holds back the remembered settings while the hopper lookup answers without this delay, so the
  // older knowledge arrives last.
  state.late = { getData: 600 }
  scan()
  choose(order)
  await pass(2000)
  expect(order.orderInfo).toMatchObject(expected)
})

test.each(['guard', 'lookup'] as const)(
  'late remembered settings leave the fleet of the %s, also where the site only offers it',
  async (by) => {
    const { state, order, project, scan, on } = await atTheGate({ LAST_SCAN_OUT_CONFIG101: lastRelease })
    Object.assign(project.Selected.projectConfig.in_out, { car_company: 0, selectCarType: 1 })
    // An answer without data, so that no fleet comes from this side and the one set below is the
    // only candidate.
    on('/api/car/carInfo', () => ({ status: 0 }))
    state.late = { getData: 600 }
    scan()
    order.MU_set_car_company({ id: 2, title: '顺通运输' }, by)
    await pass(2000)
    expect(order.orderInfo).toMatchObject({ carCompanyTitle: '顺通运输', mucktype: '黄土' })
  },
)

test('a plate whose own settings go unanswered does not get those of the last truck', async () => {
  const { state, order, scan, calls } = await atTheGate({ LAST_SCAN_OUT_CONFIG101: lastRelease })
  // Silences only the record of this plate. The settings of the last release stay readable, and
  // would give `黄土` if they were used as a substitute.
  state.late = { [`getData ${plateNumber}`]: 'never' }
  scan()
  await pass(3100)
  expect(order.orderInfo.mucktype).toBe('')
  // The silent record must not block the hopper lookup, nor cause a second one.
  expect(calls('/api/car/getCarHopper')).toHaveLength(1)
})

test.each([
  ['this page has released it', 'never'],
  ['the phone tells it after all', 4000],
  ['the phone has yet to confirm it', 0],
] as const)('a truck that has just left is noticed without a timely answer: %s', async (_name, late) => {
  const { state, order, scan, on, hold } = await atTheGate()
  scan()
  // Of the three cases, the first has a finished release on this page, the second has only the
  // phone's answer, and the third has a release that the phone has not confirmed yet.
  if (!late) hold('outOrder')
  if (late !== 4000) void order.submitOrder()
  await pass()
  if (late) on('queryLXDOrderOnly', () => ({ status: '0', data: { finishTime: timeText() } }))
  Object.assign(state, { network: 'off', late: { queryLXDOrderOnly: late } })
  scan()
  // The question itself must end within 3.1 seconds. In the second case the answer comes at 4
  // seconds, which the extra second below covers.
  await after(3100, order.AC_latestTime({ ...site, plateNumber, timeout: 1000 }))
  await pass(1000)
  expect(await order.AC_evaluateShortTime()).toMatchObject({ isShortTime: true })
})

test('a hand-over waits however long it takes, and goes nowhere else', async () => {
  const { state, order, scan, calls } = await atTheGate()
  state.late = { inOrder: 60000, outOrder: 60000 }
  scan()
  // Both hand-overs take a minute and must succeed. Giving up early would show as a record sent to
  // the server or as a second print.
  await after(61000, Promise.all([order.initOrder(), order.submitOrder()]))
  expect(calls('/api/order/inRecord')).toEqual([])
  expect(calls('Print')).toHaveLength(1)
})

test.each(['getData', 'saveData'])('the push list loses no change while %s is silent', async (method) => {
  const records = [1, 2, 3].map((id) => ({ data: { id } }))
  const { state, savedUnder } = await atTheGate({ plateRecordkey_101: records })
  state.late = { [method]: 'never' }
  // Reports failure, since nothing confirmed the deletion. It is not forgotten, though: the list
  // read afterwards lacks record 1.
  expect(await after(10000, deleteCameraPlateRecord({ ...site, id: 1 }))).toBe(false)
  state.late = {}
  expect(await after(100, listCameraPlateRecords(site))).toEqual(records.slice(1))
  expect(await after(100, deleteCameraPlateRecord({ ...site, id: 2 }))).toBe(true)
  // The next save carries both deletions, so only record 3 is left in the phone.
  expect(savedUnder('plateRecordkey_101').pop()?.params).toMatchObject({ value: '[{"data":{"id":3}}]' })
})

// Each action reads its record before it would write. Silence must not pass for an empty record,
// or the write would wipe out what the phone still holds.
test.each<[string, () => unknown]>([
  [`${keys.OUT_HISTORY_CAR_PLATE}_101`, () => pushReleasedPlateHistory(plateNumber)],
  [`${keys.SMART_PLATE_SETTING}_101`, () => prepareGate(gate)],
  [
    `${keys.CARD_SIGNING_RELEASE_RECORD_REMARK}_101`,
    () => readKeptRemark(101).then(() => keepRemark(101, '')),
  ],
])('no answer overwrites nothing under %s', async (key, act) => {
  const { state, savedUnder } = await atTheGate()
  state.late = { getData: 'never' }
  await after(20000, Promise.resolve(act()))
  expect(savedUnder(key)).toEqual([])
})

test('a phone that is slow on its first day still gets the plate check', async () => {
  const { state, savedUnder } = await atTheGate()
  // Late but not silent: once the phone has said that nothing is stored, the default '1' is saved,
  // exactly once.
  state.late = { getData: 4000 }
  await after(5000, Promise.resolve(prepareGate(gate)))
  expect(savedUnder(`${keys.SMART_PLATE_SETTING}_101`)).toMatchObject([{ params: { value: '1' } }])
})

test('who is signed in stays so when the phone does not say', async () => {
  const { state, calls } = await atTheGate()
  state.late = { GetApplyTokenInfo: 'never' }
  expect(await after(3100, useUserStore().GetInfo())).toMatchObject({ id: 4 })
  expect(calls('needLogin')).toEqual([])
})

test('a late answer leaves the switches that the user has set meanwhile', async () => {
  const { state, order } = await atTheGate({ outConfigOptionType_101: 2, isDIYConfingOption_101: 1 })
  const app = useAppStore()
  state.late = { getData: 600 }
  // Both reads start before the switches are set, and bring the old values 2 and 1 after 600 ms.
  // The newer 3 and '0' must survive them.
  const read = [order.AC_getOutConfigOption(site), app.AC_get_DIY_ConfingOption()]
  const set = [order.AC_setOutConfigOption({ ...site, id: 3 }), app.AC_set_DIY_ConfingOption('0')]
  await after(1000, Promise.all([...read, ...set]))
  expect([order.outConfigOptionId, app.isDIYConfingOption]).toEqual([3, '0'])
})

// A stored 0 counts as no mode, just like a missing one: reading is rejected and the browser's 3
// holds. A valid 2 in the phone wins over that 3.
test.each([
  [2, 'fulfilled', 2],
  [0, 'rejected', 3],
  [undefined, 'rejected', 3],
])('the mode %s in the phone: reading it is %s', async (stored, status, mode) => {
  const { order } = await atTheGate({ outConfigOptionType_101: stored })
  localStorage.setItem('outConfigOptionType_101', '3')
  expect(await after(100, Promise.allSettled([order.AC_getOutConfigOption(site)]))).toMatchObject([
    { status },
  ])
  expect(order.outConfigOptionId).toBe(mode)
})

test('a switch that the phone refuses to save holds all the same, and answers 0', async () => {
  const { on } = await atTheGate()
  const app = useAppStore()
  on('saveData', () => ({ status: '1' }))
  expect(await after(100, app.AC_set_DIY_ConfingOption('1'))).toBe(0)
  expect(app.isDIYConfingOption).toBe('1')
})
