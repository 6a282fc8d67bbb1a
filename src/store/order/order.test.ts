/*
 * Drives the whole order store against a simulated phone and server, from a scanned plate to
 * release, entry, prices and remembered choices. `atTheGate` logs in at site 7 and returns the
 * platform's controls together with the stores, `scan` puts a truck in hand, and `settle` lets the
 * resulting answers arrive before a test looks at the outcome. A test sets an answer with `on`,
 * delays one with `hold` and reads what was sent from `calls`. An answer has to be set up before
 * the step that asks for it.
 */
import dayjs from 'dayjs'
import { closeToast } from 'vant'
import { afterEach, expect, test, vi } from 'vitest'
import type { BuildingProject } from '@/api/endpoints/project'
import { currentRoute } from '@/utils/currentRoute'
import { simulate } from '../../../sim/testPlatform'
import { useOrderStore } from './index'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { timeText } from '@/utils/time'

const ok = (data?: unknown) => ({ status: 0, data })
/** Long enough for a chain of ten answers, also on a busy machine: each turn takes as long as one of them. */
async function settle() {
  // A timer ends each turn, not just a resolved promise, so that timers and promise callbacks
  // queued meanwhile get to run too.
  for (let turn = 0; turn < 10; turn++) await new Promise((resolve) => setTimeout(resolve, 4))
}

type Gate = Record<string, unknown>

/**
 * Tests vary only `in_out`. The print count of 3 is fixed, so that a test can tell whether a
 * phone's own setting has leaked into the site's.
 */
const site = (id: number, in_out: Gate = {}): BuildingProject => ({
  id,
  title: `工地${id}`,
  create_user_id_FK: 1,
  projectConfig: { in_out, print: { printCount: 3 } },
})

/** An administrator at site 7. Of trucks and prices the server knows only what a test tells it. */
async function atTheGate(in_out?: Gate) {
  const platform = simulate({ role: Role.siteAdmin })
  // Success without data: a scan then learns nothing about the truck by itself. A test that needs
  // more calls `on` again for the same path.
  for (const path of ['/api/car/getCarHopper', '/api/car/carInfo', '/api/projectConfig/set'])
    platform.on(path, () => ok())
  // The same settings as those of the site selected below, so it doesn't matter which of the two
  // the store reads.
  platform.on('/api/projectConfig/get', () => ok(site(7, in_out).projectConfig))
  await useUserStore().GetInfo()
  useUserStore().info.selectedRole = Role.siteAdmin
  useProjectStore().SET_SELECT_PROJECT(site(7, in_out))
  // Passes on the name alone. `map(hold)` would otherwise hand over the index and the array as
  // further arguments.
  const hold = (name: string) => platform.hold(name)
  return { ...platform, hold, order: useOrderStore(), project: useProjectStore() }
}

const scan = (plateNumber: string) => {
  const order = useOrderStore()
  order.setOrderInfoByScan({ plateNumber, pic: 'data:image/png;base64,aGk=', path: `${plateNumber}.png` })
  // The plate must be in the order first, since it is part of the key under which a release is
  // remembered.
  order.MU_set_memory_data()
}

// The toast and `currentRoute` are shared by the tests of this module, so what one leaves behind
// would change the next.
afterEach(() => {
  closeToast()
  Object.assign(currentRoute, { name: '', path: '' })
})

test('a release: remembered, printed, reported and its photos sent, in this order', async () => {
  const { order, calls, on } = await atTheGate()
  on('/api/order/sn', () => ok('SN1'))
  expect(await order.AC_Site_genOrderSn({ projectId: 7 })).toBe('SN1')
  // Site 7 already holds SN1, so the second request yields nothing although the server would still
  // answer.
  expect(await order.AC_Site_genOrderSn({ projectId: 7 })).toBeUndefined()
  // Left over from another truck. The release below must go out with an empty `in_muckplace` in
  // spite of it.
  localStorage.setItem('tempMuckplace', '另一辆车的来源')
  scan('粤B12345')
  await settle()
  order.MU_set_order_muckplace({ id: 8, title: '龙华渣土场', muckplace_related: { type: 1 } })

  // Login and scan have made calls too; only those from the release on are compared.
  const before = calls().length
  await order.submitOrder()
  await settle()
  const names = calls()
    .slice(before)
    .map(({ name }) => name)
  // `saveData` comes twice because the release is remembered under the plate's key and under the
  // site's. Calls that aren't in this list are filtered out, so it fixes the order of these steps
  // but doesn't forbid others.
  const steps = ['outOrder', 'saveData', 'saveData', 'Print', 'saveCount', 'getVersion']
  expect(names.filter((name) => steps.includes(name))).toEqual(steps)
  expect(calls('outOrder')[0].params).toMatchObject({
    ...{ orderSn: 'SN1', plateNumber: '粤B12345', muckplaceId: 8, outImg: '粤B12345.png', in_muckplace: '' },
  })
  // A used number must leave the stock, or the next truck would be released under it as well.
  expect(order.snList[7]).toBe('')
})

test('the photo of a truck gets its upload, also when the camera has given it no path', async () => {
  const { order, calls } = await atTheGate()
  order.setOrderInfoByScan({ plateNumber: '粤B12345', pic: 'data:image/png;base64,aGk=', path: '' })
  await order.submitOrder()
  await settle()
  const { outImg } = calls('outOrder')[0].params as { outImg: string }
  // The path in the order and the path of the upload have to be the same, or the photo couldn't be
  // matched to its release. `toMatchObject` also compares the length of an array, so there is
  // exactly one upload.
  expect(calls('uploadPic')).toMatchObject([{ params: { path: outImg } }])
})

test('a refused release is remembered but neither printed nor reported', async () => {
  const { order, calls, on } = await atTheGate()
  on('outOrder', () => ({ status: '1', errmsg: '车牌已在黑名单' }))
  scan('粤B12345')
  await settle()
  // The phone's `errmsg` itself is the rejection, not an object around it.
  await expect(order.submitOrder()).rejects.toBe('车牌已在黑名单')
  expect(calls('saveData').length).toBeGreaterThan(0)
  expect([...calls('Print'), ...calls('saveCount')]).toEqual([])
})

test('the next truck may come before the phone has taken the last one', async () => {
  const { order, calls, hold } = await atTheGate()
  const answer = hold('outOrder')
  scan('粤B11111')
  await settle()
  const released = order.submitOrder()
  // Replaces the truck in hand while the release of 粤B11111 is still waiting. What is saved
  // afterwards must come from the released order, not from the current one.
  scan('粤B22222')
  await settle()
  answer()
  await released
  const keys = calls('saveData').map(({ params }) => (params as { key: string }).key)
  // The key is the plate followed by the site's id: 粤B11111 and 7 give 粤B111117.
  expect(keys).toEqual(expect.arrayContaining(['粤B111117']))
  expect(keys).not.toContain('粤B222227')
})

test('what is found out about one truck never reaches the next', async () => {
  const { order, on } = await atTheGate({ add_motorcade: 0 })
  let arrive = () => {}
  // One promise holds back everything about the first truck: its fleet, its hopper and its last
  // release. They all arrive when the second truck is already in hand.
  const late = new Promise<void>((resolve) => (arrive = resolve))
  const fleets: Record<string, string> = { 粤B11111: '宏业车队', 粤B22222: '顺达车队' }
  on('/api/car/carInfo', async (car) => {
    const { plateNumber } = car as { plateNumber: string }
    if (plateNumber === '粤B11111') await late
    return ok({ carTeam: { id: 1, car_company: fleets[plateNumber] } })
  })
  on('/api/car/getCarHopper', async (car) => {
    // The second truck has no known hopper, so a 25 in its order could only have come from the
    // first.
    if ((car as { carPlate: string }).carPlate === '粤B22222') return ok([])
    await late
    return ok([{ hopper: 25 }])
  })
  on('/api/order/latestTime', () => late.then(() => ok({ time: '2026-01-02 08:00:00' })))

  scan('粤B11111')
  // Not awaited yet, because its answer depends on `arrive` further down.
  const checked = order.AC_latestTime({ projectId: 7, plateNumber: '粤B11111', timeout: 1000 })
  await settle()
  scan('粤B22222')
  await settle()
  arrive()
  await checked
  await settle()
  const { plateNumber, carCompanyTitle, carhopper, lastReleaseTime } = order.orderInfo
  expect([plateNumber, carCompanyTitle, carhopper, lastReleaseTime]).toEqual(['粤B22222', '顺达车队', 0, ''])
})

test('what the user chooses on a slow network stays', async () => {
  const { order, on, hold } = await atTheGate({ add_motorcade: 0 })
  on('/api/car/carInfo', () => ok({ carTeam: { id: 1, car_company: '宏业车队' } }))
  on('/api/car/getCarHopper', () => ok([{ hopper: 25 }]))
  const answers = ['/api/car/carInfo', '/api/car/getCarHopper'].map(hold)
  scan('粤B11111')
  await settle()
  // Both choices are made while the answers are held. If the late answers won, the order would
  // show 25 and 宏业车队.
  order.setOrderCarHopper('18')
  order.MU_set_car_company({ id: 2, title: '顺达车队' })
  for (const answer of answers) answer()
  await settle()
  expect(order.orderInfo).toMatchObject({ carhopper: '18', carCompanyTitle: '顺达车队' })
})

// The first text is broken JSON, for which `parseJson` returns its fallback null. The second
// parses, but to a number, which the check for an object in `GetMomeryInfo` turns away.
test.each(['{"muckplaceId":', '5', ''])(
  'a remembered release that reads %j fills in nothing',
  async (value) => {
    const { order, on } = await atTheGate()
    on('getData', () => ok({ value }))
    scan('粤B12345')
    await settle()
    expect(order.orderInfo).toMatchObject({ muckplaceId: 0, mucktypeId: 0, carhopper: 0, isAssign: 0 })
  },
)

test('prices of another site are neither shown nor stored under the wrong one', async () => {
  const { order, project, hold, on, calls } = await atTheGate()
  on('/api/price/getPriceListByMuck', () => ok({ 1: { 自倒: { 黄土: { 18: { price: 300 } } } } }))
  const answer = hold('/api/price/getPriceListByMuck')
  const loaded = order.AC_Site_getPriceList({ projectId: 7 }).catch(() => {})
  // The site changes while the request for site 7 is under way. Storing by the site selected on
  // arrival would put these prices under PROJECT_PRICE_LIST_8.
  project.SET_SELECT_PROJECT(site(8))
  answer()
  await loaded
  await settle()
  expect(order.orderPriceList).toEqual({})
  expect(calls('saveData').map(({ params }) => params)).not.toContainEqual(
    expect.objectContaining({ key: 'PROJECT_PRICE_LIST_8' }),
  )
})

test('a late price list prices the truck in hand, but not over a typed price', async () => {
  const { order, on } = await atTheGate()
  on('/api/price/getPriceListByMuck', () => ok({ 1: { 自倒: { 黄土: { 18: { price: 300 } } } } }))
  scan('粤B12345')
  await settle()
  // These are the last two steps into the nested list: 自倒, then 黄土, then 18 lead to the price 300.
  Object.assign(order.orderInfo, { mucktype: '黄土', carhopper: '18' })
  await order.AC_Site_getPriceList({ projectId: 7 }).catch(() => {})
  await settle()
  expect(order.orderInfo.price).toBe(300)

  // The list still says 300, so a price of '250' afterwards shows that the typed one was left
  // alone.
  order.MU_set_order_price('250')
  await order.AC_Site_getPriceList({ projectId: 7 }).catch(() => {})
  await settle()
  expect(order.orderInfo.price).toBe('250')
})

test('the hopper of a truck is offered at its site from then on, and no setting of this phone with it', async () => {
  const { order, project, on } = await atTheGate({ carhopperList: ['18', ''] })
  // A choice of this phone only. The settings sent to the server must still carry the site's own
  // print count of 3.
  project.MU_set_print_num_default(1)
  const saved: string[] = []
  on('/api/projectConfig/set', (request) => {
    saved.push((request as { config: string }).config)
    return ok()
  })
  on('/api/car/getCarHopper', () => ok([{ hopper: 25 }]))
  scan('粤B12345')
  await settle()
  expect(order.orderInfo.carhopper).toBe(25)
  const expected = { in_out: { carhopperList: ['18', '25'] }, print: { printCount: 3 } }
  expect(JSON.parse(saved[0])).toMatchObject(expected)

  // A hopper of 0 is no size to offer, so the settings aren't saved a second time.
  on('/api/car/getCarHopper', () => ok([{ hopper: 0, weight: 12 }]))
  scan('粤B22222')
  await settle()
  expect(saved).toHaveLength(1)
})

// Two releases come first: 粤B11111 to 龙华, then 粤B22222 to 坪山. In mode 1 a known plate gets its own
// place and the new plate 粤B33333 the site's last one; in mode 2 even 粤B11111 gets 坪山; mode 3
// takes over nothing.
test.each([
  [1, '粤B11111', '龙华渣土场'],
  [1, '粤B33333', '坪山渣土场'],
  [2, '粤B11111', '坪山渣土场'],
  [3, '粤B11111', ''],
] as const)('mode %d gives %s the dumping place "%s"', async (mode, plate, place) => {
  const { order } = await atTheGate({ slag_type: 1 })
  for (const [truck, id, title] of [
    ['粤B11111', 1, '龙华渣土场'],
    ['粤B22222', 2, '坪山渣土场'],
  ] as const) {
    scan(truck)
    await settle()
    order.MU_set_order_muckplace({ id, title })
    await order.submitOrder()
  }
  await order.AC_setOutConfigOption({ projectId: 7, id: mode })
  // Puts the store back to mode 1, so that the mode under test can only come from what was stored.
  order.outConfigOptionId = 1
  await order.AC_getOutConfigOption({ projectId: 7 })
  scan(plate)
  await settle()
  expect(order.orderInfo).toMatchObject({ muckplace: place, isAssign: place ? 1 : 0 })
})

const now = dayjs()

test.each([
  ['the clock is right', { serverTime: timeText(now), time: '2026-01-02 08:00:00' }, '2026-01-02 08:00:00'],
  ['the phone holds a later release', { time: '2026-01-01 08:00:00' }, '2026-01-02 07:00:00'],
  ['the server knows none', {}, '2026-01-02 07:00:00'],
])('the last release when %s', async (_case, reply, lastReleaseTime) => {
  const { order, on } = await atTheGate()
  // The phone always says 07:00 on 2 January. The server's 08:00 that day is later and wins; its
  // time on 1 January is earlier and loses. Replies without `serverTime` skip the clock check.
  on('queryLXDOrderOnly', () => ok({ finishTime: '2026-01-02 07:00:00' }))
  on('/api/order/latestTime', () => ok(reply))
  const query = { projectId: 7, plateNumber: '粤B12345', timeout: 1000 }
  expect(await order.AC_latestTime(query)).toEqual({ type: 0, lastReleaseTime })
  expect(order.orderInfo.lastReleaseTime).toBe(lastReleaseTime)
})

test('a wrong clock stops the release, a lost network does not', async () => {
  const { order, on, cut } = await atTheGate()
  const query = { projectId: 7, plateNumber: '粤B12345', timeout: 1000 }
  on('/api/order/latestTime', () => ok({ serverTime: timeText(dayjs().add(63, 'second')) }))
  await expect(order.AC_latestTime(query)).rejects.toEqual({ type: -1 })
  // `askServer` turns the failed request into an empty reply. Without a server time there is
  // nothing to compare the clock with, so the release goes on.
  cut('/api/order/latestTime')
  expect(await order.AC_latestTime(query)).toEqual({ type: 0, lastReleaseTime: '' })
})

// Five seconds on either side of the limit leave room for a slow run. A window of 0 counts nothing
// as a repetition, since no time is less than 0 minutes ago.
test.each([
  [30, 29 * 60 + 55, true],
  ['30', 30 * 60 + 5, false],
  [0, 10, false],
])('with a window of %s minutes, %d seconds are a repetition: %s', async (timein, seconds, isShortTime) => {
  const { order } = await atTheGate({ timein })
  order.MU_set_lastReleaseTime(timeText(dayjs().subtract(seconds, 'second')))
  expect(await order.AC_evaluateShortTime()).toMatchObject({ isShortTime })
})

test('an entry that the phone refuses goes to the server, whose warning can be accepted', async () => {
  const { order, calls, on } = await atTheGate()
  on('inOrder', () => ({ status: '1' }))
  on('/api/order/inRecord', (entry) =>
    (entry as { pass?: 1 }).pass ? ok() : { status: -4, errmsg: '车辆未出场' },
  )
  scan('粤B12345')
  await expect(order.initOrder()).rejects.toMatchObject({ status: -4, errmsg: '车辆未出场' })
  // The argument 1 reaches the server as `pass`, which makes it accept the entry that it has just
  // warned about.
  await order.initOrder(1)
  await settle()
  expect(calls('uploadPic').map(({ params }) => params)).toContainEqual(
    expect.objectContaining({ path: '粤B12345.png' }),
  )
})

// The raw value 12346 becomes 12.35: divided by 1000 and rounded to two places. A weighbridge
// whose direction doesn't suit the page leaves both weights empty.
test.each([
  ['scanIn', 'in', { in_weight: 12.35, out_weight: '' }],
  ['scanOut', 'in', { in_weight: '', out_weight: '' }],
  ['SiteCarDriverScanOut', 'out', { in_weight: '', out_weight: 12.35 }],
  ['scan', 'out', { in_weight: '', out_weight: '' }],
] as const)('on the page %s, the %s weighbridge fills %j', (name, type, weights) => {
  currentRoute.name = name
  simulate()
  const order = useOrderStore()
  order.MU_get_carWeight({ type, value: '12346' })
  expect(order.orderInfo).toMatchObject(weights)
})

test('damaged records of the browser are left aside', () => {
  simulate()
  // Written before the store is first used, so that it meets the damaged records when it starts.
  localStorage.setItem('SITE_ORDER_SN', '{"7":')
  localStorage.setItem('releaseMode', '5')
  const order = useOrderStore()
  order.MU_Site_setGenSn({ projectId: 7, orderSn: 'SN1' })
  // Deleting names another number than the one held, so SN1 has to stay.
  order.MU_Site_delSn({ projectId: 7, orderSn: 'LXD1' })
  expect(order.snList[7]).toBe('SN1')
  expect(order.releaseMode).toEqual({ title: '在线', id: 0 })
})

test('outside the native app nothing is released, and nothing waits for ever', async () => {
  const { order } = await atTheGate()
  // Without the bridge, the questions that the scan and the release ask must end by themselves, or
  // the test would run into its time limit.
  vi.stubGlobal('trv_app', false)
  scan('粤B12345')
  await expect(order.submitOrder()).rejects.toBe('请在App中放行')
})
