/*
 * Drives the page that corrects a released order, inside a simulated platform, from opening it
 * over the gate's form up to the request that saves the change. `openGate` prepares the site, the
 * routes and the answers, and a test then replaces the fields or answers that matter to it. The
 * tests act by taps, typed text and navigation, and read the outcome from the screen, the order
 * store, the router or the recorded calls. An answer has to be registered, cut or held before the
 * step that requests it.
 */
import { flushPromises } from '@vue/test-utils'
import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import type { NativeSiteOrder } from '@/api/endpoints/order'
import DrawGuard from '@/components/answers/DrawGuard.vue'
import ScanOutSoilType from '@/components/releaseForm/choices/ScanOutSoilType.vue'
import PriceLine from '@/components/releaseForm/lines/PriceLine.vue'
import RemarkLine from '@/components/releaseForm/lines/RemarkLine.vue'
import ScanOutCarSizeTow from '@/components/releaseForm/measures/ScanOutCarSizeTow.vue'
import { first, openFields, screen, second, toast } from '@/components/releaseForm/testForm'
import { useUserStore } from '@/store/user'
import type { SiteConfig } from '@/utils/config'
import { FROM_STATISTICS, GO_BACK_PRO_VIEW, ModGoBack } from '@/utils/local_key'
import { hostedUrl } from '@/utils/page'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import OrderModifyPage from './OrderModifyPage.vue'

// Some tests fix `performance.now` or stub `TRV_SCAN_PAGE`, which would otherwise leak into the
// tests after them.
afterEach(() => void vi.restoreAllMocks().unstubAllGlobals())

/**
 * An order for the plate `second`, while the gate holds `first`, so that a mix-up of the two forms
 * shows in the plate. It is a day shift with 18 方 of 黄土 at 260.
 */
const released: NativeSiteOrder = {
  ...{ id: 7, order_sn: 'A7', car_plate_number: second, finish_time: '2026-05-01 08:00:00', work_type: 0 },
  ...{
    carhopper: '18.00',
    price: '260.00',
    mucktype: '黄土',
    mucktype_id_FK: 1,
    driver_name: '老刘',
    driver_user_id_FK: 3,
  },
  ...{ is_assign: 1, muckplace: '东湖渣土场', muckplace_id_FK: 11 },
}
/**
 * Turns the order into one by weight: no size, and 30.000 − 15.234 tons of load. The third decimal
 * shows whether a weight gets rounded on the way.
 */
const inTons = { carhopper: 0, in_weight: '15.234', out_weight: '30.000' }
const answer = (data: unknown) => () => ({ status: 0, data })
const LIST = '/api/car/carCountList'
const UPDATE = '/api/order/updateOrder'

/** The gate's form holds the first truck, and the page opens over it. */
async function openGate(more: Partial<NativeSiteOrder> = {}, in_out: Partial<SiteConfig['in_out']> = {}) {
  const fields = [ScanOutCarSizeTow, ScanOutSoilType, PriceLine, RemarkLine]
  const gate = await openFields(simulate({ role: Role.siteAdmin }), fields, { in_out })
  const { router, on, press, type } = gate
  for (const page of ['siteAdmin', 'siteCarDriver'])
    router.addRoute({ path: `/${page}/orderModify`, name: page, component: OrderModifyPage })
  on(LIST, answer([{ ...released, ...more }]))
  // The keys 1 and 2 of `prices` are the unit types. By size, 18 方 of 黄土 cost 260 and of 淤泥 140;
  // by weight, a ton of 黄土 costs 10.
  const perTrip = { 黄土: { 18: { price: 260 } }, 淤泥: { 18: { price: 140 } } }
  const prices = { 1: { 东湖渣土场: perTrip }, 2: { 东湖渣土场: { 黄土: { price: 10 } } } }
  on('/api/price/getPriceListByMuck', answer(prices))

  async function go(path = '/siteAdmin/orderModify?sn=A7') {
    await router.push(path)
    // The page requests its order after the push, so the answers have to settle before a test
    // looks at the form.
    await flushPromises()
  }
  // Works on the plate as it stands at that moment, so a second call replaces the sign that the
  // first one set.
  async function changeLastSign(sign: string) {
    await press('修改')
    await screen.findAll('.boxes button').pop()!.trigger('click')
    await press(sign, '确认')
  }
  // The smallest change that can be sent: the order was released for the day shift, and a reason
  // is obligatory.
  async function submitNightShift() {
    await press('晚班')
    await type('请输入修改原因(必填)', '班次不对')
    await press('确定')
  }
  // The tare rule applies to the sites listed in `siteIds`, here the selected site 101. `more` can
  // add `modifybindPiZhong`, which decides whether a plate without a tare may be typed for.
  const bindTares = (more = {}) =>
    on('/api/user/getConfig', answer({ bindPiZhong: true, siteIds: '[101]', ...more }))
  return { ...gate, go, changeLastSign, submitNightShift, bindTares }
}

/**
 * Looked up anew at each call, because the field may have been drawn again since the last one.
 */
const tare = () => screen.get<HTMLInputElement>('[placeholder="进场车重"]').element

// Soil 9 is missing from the price list, yet it must stay on offer: the test leaves it for 黄土 and
// comes back to it. Afterwards the gate must have the same truck object with the same content.
test('the truck at the gate and the order never touch each other', async () => {
  const { go, order, press, chosen, scan } = await openGate({ mucktype: '旧土', mucktype_id_FK: 9 })
  await order.AC_Site_getPriceList({ projectId: 101 })
  await press('淤泥')
  const truck = order.orderInfo
  // A copy, because the identity check below would also pass if the page had written into the
  // gate's own object.
  const asItWas = { ...truck }

  await go()
  expect(chosen()).toEqual(['18 方', '旧土', '内 东湖渣土场', '白班'])
  await press('黄土', '旧土', '晚班')
  expect(order.orderInfo).toMatchObject({ plateNumber: second, mucktypeId: 9, mucktype: '旧土' })
  expect(document.documentElement.className).toContain('night')
  await go('/siteAdmin/scanOut')
  expect(order.orderInfo).toBe(truck)
  expect(truck).toEqual(asItWas)

  await go()
  // A truck scanned while the order is open takes over: the form disappears, and the gate then
  // shows the new plate instead of the truck it held before.
  scan('粤B00001')
  await flushPromises()
  expect(screen.text()).not.toContain('确定')
  await go('/siteAdmin/scanOut')
  expect(order.orderInfo.plateNumber).toBe('粤B00001')
})

test('an order that is loaded again over its own form still gives the truck back', async () => {
  const { go, order, page } = await openGate()
  const truck = order.orderInfo
  await go()
  // The retry loads the order while the store already holds the order's form. If that form were
  // now remembered as the gate's, leaving would give back the wrong one.
  page.getComponent(DrawGuard).vm.$emit('retry')
  await flushPromises()
  await go('/siteAdmin/scanOut')
  expect(order.orderInfo).toBe(truck)
})

// The released price stays as it came, the text 260.00, until another muck is chosen. Then the
// number 140 comes from the list, for 淤泥 at 18 方.
test('another muck has its price, also where no gate has read the prices', async () => {
  const { go, order, press } = await openGate()
  await go()
  expect(order.orderInfo.price).toBe('260.00')
  await press('淤泥')
  expect(order.orderInfo.price).toBe(140)
})

test('a driver who acts for a site is named where its prices and fleets are read', async () => {
  const { go, on } = await openGate()
  await useUserStore().SetSelectRole(Role.driver)
  const read = vi.fn(answer({}))
  for (const path of ['/api/price/getPriceListByMuck', '/api/manager/getCarTeamList']) on(path, read)
  await go('/siteCarDriver/orderModify?sn=A7')
  // Both requests must carry the id of the driver. The comparison covers the whole list of calls,
  // so a further request for either path would fail as well.
  const named = expect.objectContaining({ driverOutId: useUserStore().info.id })
  expect(read.mock.calls).toEqual([named, named].map((query) => [query, expect.anything()]))
})

test('another muck has its price while a weak network holds back the site after a restart', async () => {
  const { go, order, project, press, hold } = await openGate()
  project.isConfigLoaded = false
  hold('/api/project/list')
  // The clock can be moved by hand but also runs on by itself, so that promises that depend on
  // short timers still settle. The real timers are put back even if an assertion fails.
  vi.useFakeTimers({ shouldAdvanceTime: true })
  onTestFinished(() => void vi.useRealTimers())
  await go()
  // The site list stays held, so after these eight seconds the form has to work without it.
  await vi.advanceTimersByTimeAsync(8000)
  await press('淤泥')
  expect(order.orderInfo.price).toBe(140)
})

// The order is still in the list, but `finance_done` makes the page show the reason in place of
// the form's submit button.
test('an order that has been settled meanwhile is not modified', async () => {
  const { go } = await openGate({ finance_done: 1 })
  await go()
  expect(screen.text()).toContain('已结算工单不可修改')
  expect(screen.find('footer button').exists()).toBe(false)
})

// In the first case the site's configuration is missing. In the second it is unknown whether a
// photo is required, and the page then asks for one instead of sending without it.
test.each([
  [{ isConfigLoaded: false }, '获取工地配置失败'],
  [{ rightsOf: '', modifyNeedImg: undefined }, '请上传现场照'],
])('nothing is sent as long as this can not be read: %o', async (missing, told) => {
  const { go, project, calls, cut, submitNightShift } = await openGate()
  await go()
  // Cut after the page has opened, so that the lack is met at the moment of sending and not while
  // the order loads.
  cut('/api/user/getConfig')
  Object.assign(project, missing)
  await submitNightShift()
  expect([toast(), calls(UPDATE)]).toEqual([told, []])
})

test('an order that arrives after the user has left is dropped', async () => {
  const { go, order, on } = await openGate()
  let arrive = () => {}
  // The handler keeps the request open and puts its resolver into `arrive`. The test must
  // therefore open the page, and so make the request, before it calls `arrive`.
  on(LIST, () => new Promise((resolve) => (arrive = () => resolve(answer([released])()))))
  await go()
  await go('/siteAdmin/scanOut')
  arrive()
  await flushPromises()
  expect(order.orderInfo.plateNumber).toBe(first)
})

// Rounding a weight or a price, cutting a remark or snapping a size to the list would each count
// as a change. The remark has 30 × 2 = 60 characters but 90 UTF-16 units, because the emoji takes
// two.
test.each([
  ['weights with three decimals', inTons, true],
  ['a long remark and an odd price', { price: '1.005', order_remark: '长😀'.repeat(30) }, true],
  ['a size off the list', { carhopper: 33 }, true],
  ['a size off the list, without units', { carhopper: 33 }, false],
])('opening changes nothing: %s', async (_case, more, isNewCarSize) => {
  const { go, press, bindTares } = await openGate(more, { checkedPrice: 1 })
  Object.assign(window.AppBaseConfig, { isNewCarSize })
  bindTares()
  await go()
  await press('确定')
  expect(toast()).toBe('未有修改项')
})

test('another plate brings its tare and loses the driver, also after a failed lookup', async () => {
  const { go, order, on, cut, changeLastSign, bindTares } = await openGate(inTons)
  bindTares()
  await go()
  expect([tare().value, tare().disabled]).toEqual(['15.234', true])

  // The failed lookup must keep the old weight and leave the field open to typing, while the
  // driver of the old plate is already removed.
  cut('/api/car/getCarHopper')
  await changeLastSign('8')
  expect(order.orderInfo).toMatchObject({ plateNumber: '粤B68R28', driverId: 0, in_weight: '15.234' })
  expect(tare().disabled).toBe(false)

  on('/api/car/getCarHopper', answer([{ weight: '12.50' }]))
  await changeLastSign('9')
  // The tare 12.50 is stored as 12.5, and the price follows from it: (30.000 − 12.5) tons × 10 =
  // 175. The plate flag must be down again, or a later check would treat the plate as a new one.
  expect(order.orderInfo).toMatchObject({ in_weight: '12.5', price: 175 })
  expect([tare().disabled, order.modifyplate]).toEqual([true, false])
})

// At the site the lookup finds nothing, so the field is fixed just when typing is not allowed. On
// the driver's page the rule alone fixes it, whatever `modifybindPiZhong` says.
test.each([
  ['siteAdmin', true, false],
  ['siteAdmin', false, true],
  ['siteCarDriver', true, true],
])('a plate without a tare at %s, typing allowed %s: fixed %s', async (page, modifybindPiZhong, isFixed) => {
  const { go, on, bindTares } = await openGate(inTons)
  bindTares({ modifybindPiZhong })
  on('/api/car/getCarHopper', answer([]))
  await go(`/${page}/orderModify?sn=A7`)
  expect(tare().disabled).toBe(isFixed)
})

test('a Hong Kong plate may have gaps, and brings no tare', async () => {
  const { go, order, press, bindTares } = await openGate({ ...inTons, car_plate_number: 'AB12' }, { isHK: 1 })
  bindTares()
  await go()
  await press('修改')
  // Four signs in six boxes leave gaps, which this kind of plate permits. Deleting the B in the
  // second box gives A12, and the entry weight must survive that change of plate.
  expect(screen.findAll('.boxes button')).toHaveLength(6)
  expect(screen.find('[aria-label="车牌键盘"]').exists()).toBe(false)
  await screen.findAll('.boxes button')[1].trigger('click')
  await press('删除', '确认')
  expect(order.orderInfo).toMatchObject({ plateNumber: 'A12', in_weight: '15.234' })
})

test('sizes and units', async () => {
  const { go, order, project, press, type, chosen } = await openGate()
  await go()
  await press('其它')
  await type('输入数值', '0.5')
  // A size outside 1 to 100 is reported but stays in the store. No size is marked then, so the
  // first chosen entry is the muck.
  expect([toast(), order.orderInfo.carhopper, chosen()[0]]).toEqual([
    '新增车斗大小范围为1到100方',
    '0.5',
    '黄土',
  ])
  await press('其它')
  // A typed size that is on the list is marked there like a tapped one.
  await type('输入数值', '18')
  expect(chosen()[0]).toBe('18 方')

  // Going to tons and back clears the size to 0, so it has to be chosen again.
  await press('吨数', '方数')
  expect([order.orderInfo.carhopper, chosen()[0]]).toEqual(['0', '黄土'])
  // Removes the last unit that the site allows. The tap on 吨数 is then refused, and the unit type
  // stays 1.
  project.Selected.projectConfig.in_out.priceTonsChecked.pop()
  await press('吨数')
  expect([toast(), order.orderInfo.unitType]).toEqual(['该计算方式未启用', 1])
})

test('without units, a typed size counts while its field still has the focus', async () => {
  const { go, order, press } = await openGate()
  window.AppBaseConfig.isNewCarSize = false
  await go()
  await press('其它')
  // `setValue` fires no blur, so the store must take the size over from the input itself.
  await screen.get('[placeholder="输入"]').setValue('33')
  expect(order.orderInfo.carhopper).toBe('33')
})

/**
 * The default plate is that of the gate's truck and differs from the order's plate. A loading
 * order is fixed to the order only when `second` is passed.
 */
const loading = (id: number, car_plate_number = first) => ({
  ...{ id, car_plate_number, digger_loading_number: `ZC${id}` },
  ...{ digger_related: { number: `${id}号机` }, muckorder_id: 0, status: 1 },
})

test('a loading order with the plate fixes the link and the plate', async () => {
  const { go, calls } = await openGate({ digger_loading: loading(1, second) }, { link_digger: 1 })
  await go()
  // One 修改 button is left and it is disabled. With the own loading order linked and its plate
  // equal to the order's, the list of others isn't requested either.
  expect(
    screen
      .findAll('button')
      .filter((one) => one.text() === '修改')
      .map((one) => one.element.disabled),
  ).toEqual([true])
  expect(calls('/diggerapi/muckorder/diggerList')).toEqual([])
})

test('the link is taken away, restored and changed; a cancelled choice stays cancelled', async () => {
  const { go, on, order, press } = await openGate({ digger_loading: loading(1) }, { link_digger: 1 })
  on('/diggerapi/muckorder/diggerList', answer([loading(2)]))
  let tell = () => {}
  // The answer waits for `tell`, so that a test can cancel a choice before its loading order has
  // been read.
  on(
    '/diggerapi/digger/getLoadingInfo',
    () => new Promise((resolve) => (tell = () => resolve(answer([loading(2)])()))),
  )
  await go()
  // Row 0 is the order's own loading order and row 1 is ZC2 from the list. `afterwards` is pressed
  // before the answer arrives, which makes it come late for a choice that has been cancelled.
  async function choose(row: number, ...afterwards: string[]) {
    await press('修改')
    await screen.findAll('.loading')[row].trigger('click')
    await press('确认', ...afterwards)
    tell()
    await flushPromises()
    return order.orderInfo.loadingSn
  }
  // An empty text means that the link is taken away, and undefined that it stays as released.
  // Tapping the linked row unlinks it, and tapping it again restores it, so the two calls give
  // both values.
  expect(await choose(0)).toBe('')
  expect(await choose(0)).toBeUndefined()
  expect(await choose(1, '取消', '修改')).toBeUndefined()
  await press('取消')
  expect(await choose(1)).toBe('ZC2')
})

test('an order gets the loading order of its own truck, the only one on offer, and gives it back', async () => {
  const { go, on, order, press } = await openGate({}, { link_digger: 1 })
  on('/diggerapi/muckorder/diggerList', answer([loading(2, second)]))
  on('/diggerapi/digger/getLoadingInfo', answer([loading(2, second)]))
  await go()
  // The first round links ZC2. The second taps the same row and ends at undefined, not at an empty
  // text, because this order had no loading order to begin with.
  for (const number of ['ZC2', undefined]) {
    await press('修改')
    await screen.get('.loading').trigger('click')
    await press('确认')
    await vi.waitFor(() => expect(order.orderInfo.loadingSn).toBe(number))
  }
})

test('a link that was taken away can be given back after the plate is corrected', async () => {
  // The own loading order has the order's plate except for its last sign, so the link isn't fixed
  // at first and can be taken away.
  const own = loading(1, `${second.slice(0, -1)}8`)
  const { go, on, order, press } = await openGate({ digger_loading: own }, { link_digger: 1 })
  on('/diggerapi/muckorder/diggerList', answer([]))
  await go()
  async function tapOwn() {
    await press('修改')
    await screen.get('.loading').trigger('click')
    await press('确认')
  }
  await tapOwn()
  expect(order.orderInfo.loadingSn).toBe('')

  // Two buttons read 修改 here, and `find` takes the first, which opens the boxes of the plate.
  await screen
    .findAll('button')
    .find((button) => button.text() === '修改')!
    .trigger('click')
  await screen.findAll('.boxes button').pop()!.trigger('click')
  await press('8', '确认')
  expect(order.orderInfo.plateNumber).toBe(own.car_plate_number)
  // The plates now agree, but the link isn't fixed, because the own loading order is not the
  // linked one. Tapping it must still restore the released state.
  await tapOwn()
  expect(order.orderInfo.loadingSn).toBeUndefined()
})

// Without an id the loading order has to be looked up before it can be updated. If nothing is
// found, the user is told and no update goes out; otherwise the id from the lookup is sent with
// the new plate.
test("the order's own loading order, which comes without an id, gets another plate", async () => {
  const own = { ...loading(1), id: undefined }
  const { go, on, press } = await openGate({ digger_loading: own }, { link_digger: 1 })
  const update = vi.fn<(params: unknown) => unknown>(answer(null))
  on('/diggerapi/muckorder/updateLoading', update)
  await go()
  await press('修改')
  async function correct() {
    await screen.get('.loading button').trigger('click')
    await flushPromises()
    await screen.findAll('.boxes button').pop()!.trigger('click')
    await press('8', '确认')
  }
  on('/diggerapi/digger/diggerLoadingInfo', answer(null))
  await correct()
  await vi.waitFor(() => expect(toast()).toBe('未找到该装车单'))
  expect(update).not.toHaveBeenCalled()

  on('/diggerapi/digger/diggerLoadingInfo', answer(loading(1)))
  await correct()
  await vi.waitFor(() => expect(screen.get('.loading').text()).toContain('粤BD12348'))
  expect(update.mock.calls.map(([params]) => params)).toMatchObject([{ id: 1, carPlateNumber: '粤BD12348' }])
})

test('a lost list of loading orders says so, and comes at the second try', async () => {
  const { go, on, order, press } = await openGate({}, { link_digger: 1 })
  on('/diggerapi/muckorder/diggerList', () => Promise.reject(new Error('Network Error')))
  await go()
  await press('修改')
  // A failed request must not look like an empty list, so the text for no loading orders has to be
  // absent.
  expect(screen.text()).toContain('网络信号差，请检查!')
  expect(screen.text()).not.toContain('暂无装车单')

  on('/diggerapi/muckorder/diggerList', answer([loading(2)]))
  await press('重试')
  await screen.get('.loading').trigger('click')
  on('/diggerapi/digger/getLoadingInfo', answer([loading(2)]))
  await press('确认')
  await vi.waitFor(() => expect(order.orderInfo.loadingSn).toBe('ZC2'))
})

test('the phone gets one change however long it takes, and the page goes back once', async () => {
  const { go, on, hold, calls, press, type, router } = await openGate()
  on('carCountInfoFromSn', answer(released))
  on('modifyOrder', answer({}))
  const release = hold('modifyOrder')
  await go('/siteAdmin/orderModify?sn=A7&type=1')
  const back = vi.spyOn(router, 'go')
  await press('晚班')
  await type('请输入修改原因(必填)', '班次 不对')
  const button = screen.get('footer button')
  await button.trigger('click')
  // Five seconds pass on the clock, so the second tap can't be dropped as a quick double tap. The
  // change still under way has to stop it.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 5000)
  await button.trigger('click')
  release()
  await vi.waitFor(() => expect(back.mock.calls).toEqual([[-1]]))
  // The expected list has one entry, so a second change would fail here. The space typed into the
  // reason is gone from what is sent.
  expect(calls('modifyOrder')).toMatchObject([{ params: { operationRemark: '班次不对' } }])
})

test('whoever turns back during a correction stays until it has been answered', async () => {
  const { go, hold, router, submitNightShift } = await openGate()
  hold(UPDATE)
  await go()
  await submitNightShift()
  // The update is still held, so the attempt to leave must be refused: the route stays the same
  // and a message asks for patience.
  await go('/siteAdmin/scanOut')
  expect([toast(), router.currentRoute.value.name]).toEqual(['提交中，请稍候（最多20秒）', 'siteAdmin'])
})

test('without a network, a restarted phone corrects its own order with a photo', async () => {
  const { go, on, cut, calls, project, press, submitNightShift } = await openGate()
  cut('/api/user/getConfig')
  // With the configuration unreachable and the photo rule unknown, a photo is asked for before the
  // phone gets the change.
  Object.assign(project, { rightsOf: '', modifyNeedImg: undefined })
  on('carCountInfoFromSn', answer(released))
  on('modifyOrder', answer({}))
  await go('/siteAdmin/orderModify?sn=A7&type=1')
  await submitNightShift()
  expect([toast(), calls('modifyOrder')]).toEqual(['请上传现场照', []])
  await press('添加现场照片')
  await vi.waitFor(() => screen.get('[aria-label="查看现场照片"]'))
  // Moves the clock on, so that the second submit counts as a tap of its own.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 5000)
  await press('确定')
  await vi.waitFor(() => expect(calls('modifyOrder')).toHaveLength(1))
})

test('after a change of its plate on the phone the list of the old plate is skipped', async () => {
  const { go, on, router, changeLastSign, submitNightShift } = await openGate()
  on('carCountInfoFromSn', answer(released))
  on('modifyOrder', answer({}))
  await go('/siteAdmin/orderModify?sn=A7&type=1')
  // The mark says that the list of a plate lies between this page and its start. After a change of
  // plate the page goes back two steps instead of one and removes the mark.
  localStorage.setItem(GO_BACK_PRO_VIEW, '1')
  const back = vi.spyOn(router, 'go')
  await changeLastSign('8')
  await submitNightShift()
  await vi.waitFor(() => expect(back.mock.calls).toEqual([[-2]]))
  expect(localStorage.getItem(GO_BACK_PRO_VIEW)).toBeNull()
})

// With a mark, both buttons lead back to /trucks, but 取消 leaves the mark and 打印 removes it.
// Without one the way leads to a scan page, that of the driver if either the page or the role is
// the driver's.
test.each([
  { page: 'siteAdmin', mark: '1', button: '取消', to: '/trucks', markLeft: '1' },
  { page: 'siteAdmin', mark: '1', button: '打印', to: '/trucks' },
  { page: 'siteAdmin', button: '取消', to: '/siteAdmin/scan' },
  { page: 'siteAdmin', isFullMap: true, button: '打印', to: '/siteAdmin/scanFullMap' },
  { page: 'siteAdmin', role: Role.driver, button: '取消', to: '/siteCarDriver/scan' },
  { page: 'siteCarDriver', button: '打印', to: '/siteCarDriver/scan' },
])('the print dialog of $page leads by $button to $to', async (way) => {
  const { go, on, press, router, submitNightShift } = await openGate()
  on(UPDATE, answer({}))
  const print = vi.fn<(params: unknown) => unknown>(answer({}))
  on('/api/order/print', print)
  vi.stubGlobal('TRV_SCAN_PAGE', way.isFullMap)
  for (const key of [GO_BACK_PRO_VIEW, FROM_STATISTICS]) localStorage.setItem(key, '1')
  if (way.mark) localStorage.setItem(ModGoBack, way.mark)
  // Builds a history in which /trucks lies two steps behind the order page.
  for (const path of ['/trucks', '/orders', `/${way.page}/orderModify?sn=A7`]) await go(path)
  // Switched after the page has opened, so that the target shows the current role and not the
  // route.
  if (way.role) await useUserStore().SetSelectRole(way.role)

  await submitNightShift()
  await press(way.button)
  await vi.waitFor(() => expect(router.currentRoute.value.path).toBe(way.to))
  const keys = [ModGoBack, GO_BACK_PRO_VIEW, FROM_STATISTICS].map((key) => localStorage.getItem(key))
  expect(keys).toEqual([way.markLeft ?? null, null, null])
  // 取消 must print nothing, and 打印 exactly this one order.
  const printed = way.button === '打印' ? [{ orderId: 7 }] : []
  await vi.waitFor(() => expect(print.mock.calls.map(([params]) => params)).toMatchObject(printed))
})

// A small picture is replaced by the whole one found under the path in the reply. If the first
// reply failed, its path serves as the address, and without a path the hosted photo does. The
// driver's page shows the hosted photo even when the phone has one.
test.each([
  ['siteAdmin', { status: 0, data: { pic: 'small', path: 'kept' } }, 'whole'],
  ['siteAdmin', { status: 1, data: { path: 'elsewhere' } }, 'elsewhere'],
  ['siteAdmin', { status: 1 }, 'hosted'],
  ['siteCarDriver', { status: 0, data: { pic: 'small', path: 'kept' } }, 'hosted'],
])('the photo of an order on the phone at %s, after %j', async (page, reply, photo) => {
  const { go, on, press } = await openGate()
  sessionStorage.setItem('order_release', 'order_NA')
  on('carCountInfoFromSn', answer({ ...released, out_img_path: 'exit.jpg' }))
  on('getPic', (params) =>
    (params as { path: string }).path === 'kept' ? answer({ pic: 'whole' })() : reply,
  )
  await go(`/${page}/orderModify?sn=A7&type=1`)
  await press('修改')
  const address = photo === 'hosted' ? hostedUrl('exit.jpg') : photo
  await vi.waitFor(() => expect(screen.get('[alt="车牌照片"]').attributes('src')).toBe(address))
})
