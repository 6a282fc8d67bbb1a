/*
 * Drives the real entry and exit forms through a router and simulated phone and server, and checks
 * what is sent when a truck is let through. `openForm` puts the first truck on the form, and the
 * tests then tap buttons, delay or withhold answers, and look at the recorded calls. Many use fake
 * timers, so waiting limits are tested by moving the clock. The recurring rule is that late
 * answers may complete an order, but may not overwrite what the guard chose, touch the next truck
 * or cause a second release.
 */
import { dropQuestion } from '@/components/sheets/question'
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { afterAll, afterEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { noteOpenEntry } from '@/components/releaseForm/truck/truckLookups'
import RootView from '@/shell/RootView.vue'
import { useAppStore } from '@/store/app'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { CARD_SIGNING_RELEASE, CARD_SIGNING_RELEASE_RECORD_REMARK } from '@/utils/local_key'
import { sleep, timeText } from '@/utils/time'
import { simulate } from '../../../../sim/testPlatform'
import ScanInPage from './ScanInPage.vue'
import ScanOutPage from './ScanOutPage.vue'

/**
 * `openForm` brings the first truck; tests that must prepare something before a truck arrives go
 * back to the gate and use the second.
 */
const [first, second] = ['粤BD12345', '粤B68R21']

enableAutoUnmount(afterEach)
// An open question or a faked clock would otherwise carry over into the next test.
afterEach(() => {
  dropQuestion()
  vi.useRealTimers()
})

// A title bar goes on measuring itself for a while.
afterAll(() => new Promise((resolve) => setTimeout(resolve, 350)))

/** The form with the first truck; at exit nothing is missing but a muck type. */
async function openForm({ entry = false, in_out = {}, camera = { extra_picture_setting: 0 } } = {}) {
  // Both switches start at 0, so neither a fleet nor a dumping place is asked for. With the hopper
  // size that `arrive` sets, only the muck type is missing. A test's own `in_out` is spread last
  // and can turn them on again.
  const platform = simulate({ role: Role.siteAdmin })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.siteAdmin)
  const project = useProjectStore()
  const site = platform.world.sites[0]
  const projectConfig = {
    in_out: { car_company: 0, slag_type: 0, ...in_out },
    camera,
  }
  project.SET_SELECT_PROJECT({ ...site, projectConfig, muckTypeList: site.muckTypes })
  project.MU_set_motorcadeList({ car_company: site.fleets, car_group: site.fleets })
  const order = useOrderStore()

  const page = { render: () => h('div') }
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/siteAdmin/scan', name: 'scan', component: page },
      { path: '/siteAdmin/scanOut', name: 'scanOut', component: ScanOutPage },
      { path: '/siteAdmin/scanIn', name: 'scanIn', component: ScanInPage },
      { path: '/sign', name: 'sign', component: page },
    ],
  })
  // Starts at the gate, so that the form is entered by a change of route, as with a real scan.
  await router.push('/siteAdmin/scan')
  const form = mount(RootView, { global: { plugins: [router] }, attachTo: document.body })

  // Sets the hopper size itself. Tests about a hopper, tare or memory that comes late have to fill
  // the order by hand instead.
  async function arrive(plateNumber: string) {
    order.setOrderInfoByScan({ plateNumber, path: `${plateNumber}.png` })
    order.SET_ORDER_CARHOPPER('18')
    await router.push(entry ? '/siteAdmin/scanIn' : '/siteAdmin/scanOut')
    await flushPromises()
  }
  // Matches the whole button text and throws if there is no such button, so each tap also proves
  // that the button is there with exactly that label.
  async function tap(name: string) {
    await form
      .findAll('button')
      .find((button) => button.text() === name)!
      .trigger('click')
    await flushPromises()
  }
  await arrive(first)
  // The plates handed to the phone for release, in order and with repetitions, whether or not the
  // phone has answered.
  const released = () =>
    platform.calls('outOrder').map(({ params }) => (params as { plateNumber: string }).plateNumber)
  return { ...platform, order, project, router, form, arrive, tap, released }
}

const texts = () => document.body.textContent

async function answerDialog(button: 'confirm' | 'cancel') {
  document.querySelector<HTMLElement>(`.van-dialog__${button}`)!.click()
  await flushPromises()
}

// The phone's answer is withheld while the guard leaves the form and returns. Neither the button
// that says the release is running nor the one that says it is done may send the truck a second
// time.
test('each truck is released once', async () => {
  const { hold, tap, released, router } = await openForm()
  const answer = hold('outOrder')
  await tap('黄土')
  await tap('打印并放行')
  await vi.waitFor(() => expect(released()).toEqual([first]))

  await router.push('/siteAdmin/scan')
  await router.push('/siteAdmin/scanOut')
  await tap('打印并放行中...')
  answer()
  await vi.waitFor(() => expect(texts()).toContain('已放行'))
  await tap('已放行')
  expect(released()).toEqual([first])
})

test.each([
  ['leaves', '打印并放行', 'outOrder'],
  ['enters', '入场放行', 'inOrder'],
])(
  'a truck that %s waits for the photo that a slow phone is still handing over',
  async (way, button, method) => {
    const { hold, tap, form, calls } = await openForm({
      entry: way === 'enters',
      camera: { extra_picture_setting: 1 },
    })
    // The photo is requested but not handed over, so the tap on the release button has to wait for
    // it.
    const answer = hold('pickPhoto')
    await tap('黄土')
    await form.get('[aria-label=添加车斗照]').trigger('click')
    await tap(button)
    // Real time for a premature release to show up; without it the empty list would prove nothing.
    await new Promise((resolve) => setTimeout(resolve, 50))
    expect(calls(method)).toEqual([])
    answer()
    await vi.waitFor(() =>
      expect(calls(method)).toMatchObject([{ params: { extraImg: [expect.any(String)] } }]),
    )
  },
)

// The picture never comes. The first tap waits for it and then stops at the missing muck type; the
// second must go through without waiting for the same photo again.
test('a photo that the user has called off holds up one tap at most', async () => {
  const { hold, tap, form, released } = await openForm({ camera: { extra_picture_setting: 1 } })
  hold('pickPhoto')
  // Only the timeouts are faked. Promises go on by themselves, so the clock can be moved without
  // freezing the page.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await form.get('[aria-label=添加车斗照]').trigger('click')
  await tap('打印并放行')
  await vi.advanceTimersByTimeAsync(3000)
  vi.useRealTimers()
  await tap('黄土')
  await tap('打印并放行')
  await vi.waitFor(() => expect(released()).toEqual([first]))
})

const byWeight = { priceTonsChecked: ['2'] }

test('a truck that is paid by weight waits for the weight of its entry as long as it may take', async () => {
  const { on, hold, order, tap, calls } = await openForm({ in_out: byWeight })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // The phone never tells the entry weight, so it can only come from the server, which needs 9.9
  // seconds. A release that stopped waiting earlier would lack the 12.5.
  hold('queryOrderStatus')
  on('/api/order/carInOutStatus', async () => {
    await sleep(9900)
    return { status: 0, data: { in_weight: 12.5 } }
  })
  void noteOpenEntry()
  order.setOrderCarTons({ type: 'out', data: 30 })
  await tap('黄土')
  await tap('打印并放行')
  await vi.advanceTimersByTimeAsync(13000)
  expect(calls('outOrder')).toMatchObject([{ params: { inWeight: 12.5 } }])
})

test.each([
  ['leaves', '打印并放行', 'out', 'outOrder', { outWeight: 30 }],
  ['enters', '入场放行', 'in', 'inOrder', { inWeight: 30 }],
] as const)(
  'a truck that %s keeps the weight that the guard saw when he tapped',
  async (way, button, type, method, expected) => {
    const { on, order, tap, arrive, calls, router } = await openForm({
      entry: way === 'enters',
      in_out: { show_weight: 1 },
    })
    await router.push('/siteAdmin/scan')
    // An entry made just now raises the question for an entering truck; the release time set below
    // does the same for a leaving one.
    on('queryOrderStatus', () => ({ status: '0', data: { index: 0, orderInfo: { createTime: timeText() } } }))
    await arrive(second)
    order.MU_set_lastReleaseTime(timeText())
    if (way === 'leaves') await tap('黄土')
    let answer = () => {}
    // Holds the release between the tap and the question, so that the scale can change in both
    // phases.
    order.awaitAnswer(new Promise<void>((resolve) => (answer = resolve)))

    order.setOrderCarTons({ type, data: 30 })
    await tap(button)
    // The truck rolls off: 30 at the tap, 9 while the form waits, 8 while the question is open.
    // The order must carry 30.
    order.setOrderCarTons({ type, data: 9 })
    answer()
    await vi.waitFor(() => expect(texts()).toContain('是否继续？'))
    order.setOrderCarTons({ type, data: 8 })
    await answerDialog('confirm')
    await vi.waitFor(() => expect(calls(method)).toMatchObject([{ params: expected }]))
  },
)

test('the form closes after the release although the guard has just tried to leave it', async () => {
  const { order, tap, released, router } = await openForm()
  let answer = () => {}
  order.awaitAnswer(new Promise<void>((resolve) => (answer = resolve)))
  await tap('黄土')
  await tap('打印并放行')
  // Leaving is refused while the release is pending, and only a notice appears. That attempt must
  // not keep the form open once the truck has gone.
  await tap('取消')
  expect(texts()).toContain('提交中，请稍候')
  answer()
  await vi.waitFor(() => expect(released()).toEqual([first]))
  await vi.waitFor(() => expect(router.currentRoute.value.name).toBe('scan'))
})
const tare = { bindPiZhong: 1, siteIds: '[101]' }

// Each kind of late answer is tried with a tap and at an automatic gate. By weight the price is
// (30 - 12.5) * 10 = 175: the weight at the exit, less the tare that arrives late, times the price
// per ton.
test.each(
  [true, false].flatMap((isAutomatic) => [
    {
      isAutomatic,
      late: 'its tare',
      in_out: byWeight,
      expected: { inWeight: 12.5, price: '175' },
      price: 180,
    },
    { isAutomatic, late: 'its hopper', in_out: {}, expected: { carhopper: 18, price: '180' }, price: 180 },
    {
      isAutomatic,
      late: 'its loading order',
      in_out: { link_digger: 1 },
      expected: { diggerLoadingId: expect.any(Number), mucktype: '淤泥' },
      price: 180,
    },
    {
      isAutomatic,
      late: 'its fleet',
      in_out: { car_company: 1, auto_related_captain: 1 },
      expected: { carCompany: '顺通运输' },
      price: 180,
    },
    { isAutomatic, late: 'a new price', in_out: {}, expected: { price: '999' }, price: 999 },
  ]),
)(
  'a truck waits for what the server tells late: $late, automatic gate: $isAutomatic',
  async ({ isAutomatic, in_out, expected, price }) => {
    const { world, phone, on, order, router, tap, calls } = await openForm({ in_out })
    const { muckTypes, prices, fleets } = world.sites[0]
    // What the phone remembers of the last truck differs from this one in hopper size. A release
    // that doesn't wait would go with 20 instead of 18 and cost 200 instead of 180.
    const lastTruck = JSON.stringify({
      ...{ carhopper: '20', mucktypeId: muckTypes[0].id, mucktype: '黄土' },
      ...{ carCompanyId: fleets[0].id, carCompanyTitle: fleets[0].title },
    })
    await phone.invoke('saveData', { key: 'LAST_SCAN_OUT_CONFIG101', value: lastTruck })
    await router.push('/siteAdmin/scan')
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    // Each of these answers takes 2.5 seconds. Without `data` the simulated server gives its usual
    // reply, only later.
    const answerLate = (path: string, data?: object) =>
      on(path, async (_query, usual) => {
        await sleep(2500)
        return data ? { status: 0, data } : usual()
      })
    answerLate('/api/user/getConfig', tare)
    answerLate('/api/car/getCarHopper', [{ hopper: '18', weight: 12.5 }])
    answerLate('/api/carteam/getCarNumberInfo')
    answerLate('/diggerapi/muckorder/diggerList')
    answerLate('/api/price/getPriceListByMuck')
    Object.assign(prices, { '1/自倒/黄土/18': price, '1/自倒/黄土/20': 200, '2/自倒/黄土': 10 })

    window.AppBaseConfig.fullAutoScan = isAutomatic
    order.setOrderInfoByScan({ plateNumber: second })
    order.MU_set_memory_data()
    await router.push('/siteAdmin/scanOut')
    order.setOrderCarTons({ type: 'out', data: 30 })
    await vi.advanceTimersByTimeAsync(100)
    // The tap comes while the answers are still out. The automatic gate gets none and has to wait
    // by itself.
    if (!isAutomatic) await tap('打印并放行')
    await vi.advanceTimersByTimeAsync(8000)
    expect(calls('outOrder')).toMatchObject([{ params: expected }])
  },
)

test('a dumping place that the phone remembers only after the tap is shown before the truck leaves', async () => {
  const { world, phone, order, project, router, tap, calls, released } = await openForm({
    in_out: { slag_type: 1 },
  })
  const [{ id: muckplaceId, title: muckplace }] = world.sites[0].muckPlaces
  project.MU_set_project_muckplcae(world.sites[0].muckPlaces)
  const value = JSON.stringify({ carhopper: '20', muckplaceId, muckplace })
  await phone.invoke('saveData', { key: 'LAST_SCAN_OUT_CONFIG101', value })
  await router.push('/siteAdmin/scan')
  // The phone needs 300 ms to read its memory, so the remembered place reaches the form only after
  // the tap.
  world.phone.late = { getData: 300 }
  order.setOrderInfoByScan({ plateNumber: second })
  order.MU_set_memory_data()
  await router.push('/siteAdmin/scanOut')
  await tap('黄土')
  await tap('打印并放行')
  // The first tap stops here although the place gets filled in meanwhile: the guard has not seen
  // it yet. His second tap accepts it.
  await vi.waitFor(() => expect(texts()).toContain('请选择倒土方式'), 3000)
  expect(released()).toEqual([])
  await tap('打印并放行')
  await vi.waitFor(() => expect(calls('outOrder')).toMatchObject([{ params: { muckplaceId } }]))
})

test('an entering truck does not wait for a phone that has had its time', async () => {
  const { hold, tap, arrive, calls, router } = await openForm({ entry: true })
  await router.push('/siteAdmin/scan')
  hold('queryOrderStatus')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await arrive(second)
  // The phone's time runs out before the tap. The clock isn't moved afterwards, so the entry must
  // be sent without any further wait.
  await vi.advanceTimersByTimeAsync(3000)
  await tap('入场放行')
  expect(calls('inOrder')).toHaveLength(1)
})

test('an entering truck does not wait for what only its exit needs', async () => {
  const { hold, order, tap, calls, router } = await openForm({ entry: true })
  await router.push('/siteAdmin/scan')
  // This lookup of hopper and tare never answers. The exit waits for it, but the entry has to go
  // within three seconds.
  hold('/api/car/getCarHopper')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  order.setOrderInfoByScan({ plateNumber: second })
  order.MU_set_memory_data()
  await router.push('/siteAdmin/scanIn')
  await tap('入场放行')
  await vi.advanceTimersByTimeAsync(3000)
  expect(calls('inOrder')).toHaveLength(1)
})

test('the first truck waits for its price when the gate could not load the prices', async () => {
  const { on, order, arrive, tap, calls, released, router } = await openForm()
  await router.push('/siteAdmin/scan')
  // Puts the order store in the state of a gate whose prices are not loaded, so the price depends
  // on the answer below.
  order.priceSiteId = 0
  let tell = () => {}
  const told = new Promise<void>((resolve) => (tell = resolve))
  // Nested by unit, way of dumping, muck type and hopper size; `arrive` sets the hopper to 18,
  // which leads to 300.
  const data = { 1: { 自倒: { 黄土: { 18: { price: 300 } } } } }
  on('/api/price/getPriceListByMuck', () => told.then(() => ({ status: 0, data })))
  await arrive(second)
  await tap('黄土')
  await tap('打印并放行')
  // Without a price the truck must still be waiting after this pause.
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(released()).toEqual([])
  tell()
  await vi.waitFor(() => expect(calls('outOrder')).toMatchObject([{ params: { price: '300' } }]))
})

test('a truck whose release waits for a silent server leaves, though the guard wants to go on', async () => {
  const { hold, order, tap, released, router } = await openForm()
  await router.push('/siteAdmin/scan')
  hold('/api/car/getCarHopper')
  // `performance` is faked along with the timeouts here, so measured durations move with the
  // simulated clock too.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  order.setOrderInfoByScan({ plateNumber: second })
  order.MU_set_memory_data()
  await router.push('/siteAdmin/scanOut')
  order.SET_ORDER_CARHOPPER('18')
  await tap('黄土')
  await tap('打印并放行')
  await vi.advanceTimersByTimeAsync(2000)
  // Two seconds into the wait the guard tries to leave. The truck must still be released within
  // the eight seconds that follow, and the form must close.
  await tap('取消')
  await vi.advanceTimersByTimeAsync(8000)
  expect(released()).toEqual([second])
  expect(router.currentRoute.value.name).toBe('scan')
})

test('a truck does not wait for a silent server that is only told of it', async () => {
  const { on, project, tap, released } = await openForm()
  project.plateConfigList = { plateConfig: 1, plateList: [] }
  // The request is never answered. Its result doesn't enter the order, so the release must go on
  // without it.
  on('/api/muckplace/getCarPlateLoading', () => new Promise(() => {}))
  await tap('黄土')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await tap('打印并放行')
  await vi.advanceTimersByTimeAsync(4000)
  expect(released()).toEqual([first])
})

test('a form without a truck goes back to the gate, unless a scan is still handed over', async () => {
  const { order, router, form } = await openForm()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // In both rounds the form opens without a plate and waits two seconds. A plate that arrives then
  // keeps the form open; with an empty one it returns to the gate within two more.
  for (const plateNumber of [first, '']) {
    await router.push('/siteAdmin/scan')
    order.setOrderInfoByScan({ plateNumber: '' })
    await router.push('/siteAdmin/scanOut')
    await vi.advanceTimersByTimeAsync(2000)
    expect(form.text()).not.toContain('修改')
    order.setOrderInfoByScan({ plateNumber })
    await vi.advanceTimersByTimeAsync(2000)
    expect(router.currentRoute.value.name).toBe(plateNumber ? 'scanOut' : 'scan')
  }
})

test('one truck after another', async () => {
  const { tap, released, router, arrive } = await openForm()
  // The first round releases the truck from `openForm` and then brings the second; after the
  // second release the first plate is only put on the form. Hence two releases, not three.
  for (const plate of [second, first]) {
    await tap('黄土')
    await tap('打印并放行')
    await vi.waitFor(() => expect(router.currentRoute.value.name).toBe('scan'))
    await arrive(plate)
  }
  expect(released()).toEqual([first, second])
})

test('a late answer for one truck leaves the next one alone', async () => {
  const { hold, tap, released, router, arrive, calls } = await openForm()
  const answer = hold('outOrder')
  // The camera record of the first truck is 11; the next truck puts 12 in the same place before
  // the phone answers. The late answer must delete 11 and leave 12 alone.
  localStorage.setItem('SIMULATION_ID', '11')
  await tap('黄土')
  await tap('打印并放行')
  await vi.waitFor(() => expect(released()).toEqual([first]))

  await router.push('/siteAdmin/scan')
  await arrive(second)
  localStorage.setItem('SIMULATION_ID', '12')
  answer()
  await vi.waitFor(() =>
    expect(calls('speak')).toMatchObject([{ params: { speakContent: `${first}放行成功` } }]),
  )
  // The form of the second truck has to stay open, although the release of the first would
  // normally close its own.
  expect(router.currentRoute.value.name).toBe('scanOut')
  await vi.waitFor(() => expect(calls('deleteCameraData')).toMatchObject([{ params: { id: 11 }, reply: {} }]))
  expect(localStorage.getItem('SIMULATION_ID')).toBe('12')

  await tap('黄土')
  await tap('打印并放行')
  await vi.waitFor(() => expect(released()).toEqual([first, second]))
  await vi.waitFor(() => expect(router.currentRoute.value.name).toBe('scan'))
})

test('a refused truck can be scanned again, and its form tells why', async () => {
  const { on, tap, router } = await openForm()
  on('outOrder', () => ({ status: '-1', errmsg: '手机存储已满' }))
  await tap('黄土')
  await tap('打印并放行')
  await vi.waitFor(() => expect(texts()).toContain(`【${first}】手机存储已满`))
  // A refusal also closes the form, but it must not mark the truck as released.
  await vi.waitFor(() => expect(router.currentRoute.value.name).toBe('scan'))
  expect(texts()).not.toContain('已放行')
})

test('a truck that left a moment ago goes again only if the user says so', async () => {
  const { order, tap, calls } = await openForm({ in_out: { timein: 30 } })
  // Five minutes ago lies within the 30 of `timein`, so the question has to appear.
  const time = timeText(dayjs().subtract(5, 'minute'))
  order.MU_set_lastReleaseTime(time)
  await tap('黄土')
  // After the refusal the same tap has to ask again. The empty list in the second round proves
  // that the cancelled try sent nothing.
  for (const answer of ['cancel', 'confirm'] as const) {
    await tap('打印并放行')
    await vi.waitFor(() => expect(texts()).toContain(`上一次放行时间${time},是否继续？`))
    expect(calls('outOrder')).toEqual([])
    await answerDialog(answer)
  }
  await vi.waitFor(() => expect(calls('outOrder')).toMatchObject([{ params: { normal: '0' } }]))
})

test('a truck that a colleague has let out while its form was open goes again only if the user says so', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { on, tap } = await openForm({ in_out: { timein: 30 } })
  const time = timeText()
  // The server reports the colleague's release only after the form is open, so what the form
  // learned at its start isn't enough.
  on('/api/order/latestTime', () => ({ status: 0, data: { time } }))
  // The form stays open for 70 simulated seconds before the guard taps.
  vi.setSystemTime(Date.now() + 70_000)
  await tap('黄土')
  await tap('打印并放行')
  await vi.waitFor(() => expect(texts()).toContain(`上一次放行时间${time},是否继续？`))
})

test('without a gatekeeper the truck goes by itself, unless somebody works on the form', async () => {
  const { order, project, released, router, arrive, tap } = await openForm()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  window.AppBaseConfig.fullAutoScan = true
  // Sets the muck type through the store and not by a tap, so it doesn't count as somebody working
  // on the form.
  const setMuckType = () => order.MU_set_order_mucktype(project.Selected.muckTypeList[0])
  await router.push('/siteAdmin/scan')

  await arrive(second)
  setMuckType()
  await vi.advanceTimersByTimeAsync(3000)
  expect(released()).toEqual([second])
  // Coming back to a truck that has already gone must not release it again.
  await router.push('/siteAdmin/scanOut')
  await vi.advanceTimersByTimeAsync(3000)
  await router.push('/siteAdmin/scan')

  await arrive(first)
  // This tap shows that somebody is at the form. From then on the automatic gate leaves the
  // release to him, though nothing is missing.
  await tap('黄土')
  await vi.advanceTimersByTimeAsync(3000)
  expect(released()).toEqual([second])
})

test('a phone that does not answer for one truck does not hold up the next at an automatic gate', async () => {
  const { hold, order, project, released, router, arrive, calls } = await openForm()
  const answer = hold('outOrder')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  window.AppBaseConfig.fullAutoScan = true
  await router.push('/siteAdmin/scan')
  for (const plate of [second, first]) {
    await arrive(plate)
    order.MU_set_order_mucktype(project.Selected.muckTypeList[0])
    // After ten seconds the form still waits for the phone; within eight more it gives up, says
    // that the release is unconfirmed, and makes room for the next truck.
    await vi.advanceTimersByTimeAsync(10000)
    expect(router.currentRoute.value.name).toBe('scanOut')
    await vi.advanceTimersByTimeAsync(8000)
    expect(texts()).toContain(`【${plate}】已提交放行，手机尚未确认`)
    expect(router.currentRoute.value.name).toBe('scan')
  }
  // Both withheld answers arrive now. Each truck must still be announced and printed once, under
  // its own plate and in the order of release.
  answer()
  await vi.advanceTimersByTimeAsync(1000)
  expect(released()).toEqual([second, first])
  const said = [second, first].map((plate) => ({ params: { speakContent: `${plate}放行成功` } }))
  expect(calls('speak')).toMatchObject(said)
  expect(calls('Print')).toHaveLength(2)
})

test('an automatic gate releases a truck without the photo that its camera never takes', async () => {
  const { hold, order, project, calls, router, arrive } = await openForm({ in_out: { show_weight: 1 } })
  hold('pickPhoto')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  Object.assign(window.AppBaseConfig, { fullAutoScan: true, pickPhotoScan: true })
  // With a gatekeeper this setting makes the photo compulsory. An automatic gate doesn't check for
  // it, and must not wait for ever for a picture that never comes.
  project.Selected.projectConfig.camera.extra_picture_setting = 2
  await router.push('/siteAdmin/scan')
  await arrive(second)
  order.MU_set_order_mucktype(project.Selected.muckTypeList[0])
  // Meanwhile it rolls onto the scale.
  order.setOrderCarTons({ type: 'out', data: 12 })
  await vi.advanceTimersByTimeAsync(3000)
  // The reading of 12 was taken while the truck was still rolling; the order must carry the final
  // 30.
  order.setOrderCarTons({ type: 'out', data: 30 })
  await vi.advanceTimersByTimeAsync(15000)
  expect(calls('outOrder')).toMatchObject([{ params: { plateNumber: second, outWeight: 30 } }])
})

test('an automatic gate weighs a truck that rolls onto the scale once it stands there', async () => {
  const { order, project, calls, router, arrive } = await openForm({ in_out: { show_weight: 1 } })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  window.AppBaseConfig.fullAutoScan = true
  await router.push('/siteAdmin/scan')
  await arrive(second)
  order.MU_set_order_mucktype(project.Selected.muckTypeList[0])
  // The weight changes every second, so the truck isn't standing yet. Only the last value, 24,
  // stays unchanged long enough to be taken.
  for (const data of [6, 12, 18, 24]) {
    order.setOrderCarTons({ type: 'out', data })
    await vi.advanceTimersByTimeAsync(1000)
  }
  await vi.advanceTimersByTimeAsync(2000)
  expect(calls('outOrder')).toMatchObject([{ params: { outWeight: 24 } }])
})

test.each([
  ['reads again later', 42, 'scan'],
  ['has not read, but the guard, keeps its form', 0, 'scanOut'],
])('a truck that turns back before the scale and that a camera %s', async (_name, record, page) => {
  const { order, project, released, router, arrive } = await openForm({ in_out: byWeight })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  window.AppBaseConfig.fullAutoScan = true
  await router.push('/siteAdmin/scan')
  // With 42 the truck in hand comes from a camera record; with 0 it has none, as when the guard
  // entered it. In both cases 42 is remembered for this plate.
  localStorage.setItem('SIMULATION_ID', String(record))
  localStorage.setItem('plateRecordOut', JSON.stringify({ [second]: 42 }))
  await arrive(second)
  order.MU_set_order_mucktype(project.Selected.muckTypeList[0])
  // Without a weight the form holds out for a full minute. Shortly after, it gives up on a truck
  // that a camera can read again, and forgets the remembered record so that the next reading isn't
  // ignored.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(router.currentRoute.value.name).toBe('scanOut')
  await vi.advanceTimersByTimeAsync(5000)
  expect(texts()).toContain('请输入进出场车重！')
  expect(router.currentRoute.value.name).toBe(page)
  // Then the camera's next reading counts as new.
  expect(JSON.parse(localStorage.getItem('plateRecordOut')!)[second] === 42).toBe(!record)
  expect(released()).toEqual([])
})

test("an automatic gate weighs the next truck at once after the phone's clock has been set back", async () => {
  const { order, project, released, router, arrive } = await openForm({ in_out: byWeight })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  window.AppBaseConfig.fullAutoScan = true
  for (const plate of [first, second]) {
    await router.push('/siteAdmin/scan')
    await arrive(plate)
    order.MU_set_order_mucktype(project.Selected.muckTypeList[0])
    order.setOrderCarTons({ type: 'out', data: 30 })
    await vi.advanceTimersByTimeAsync(7000)
    order.setOrderCarTons({ type: 'out', data: 31 })
    await vi.advanceTimersByTimeAsync(5000)
    // Turns the clock back eight hours after each truck. Times noted for the first one then lie in
    // the future and must not delay the weighing of the second.
    vi.setSystemTime(Date.now() - 8 * 3600 * 1000)
  }
  expect(released()).toEqual([first, second])
})

test('a truck that was taken for an entering one for a moment keeps its driver', async () => {
  const { on, order, router, arrive } = await openForm()
  const driver = { user_id: 7, username: '李强', mobile: '13800000007' }
  on('/api/driver/getDriverList', () => ({ status: 0, data: [{ ...driver, work_status: 1 }] }))
  await router.push('/siteAdmin/scan')
  await arrive(second)
  await vi.waitFor(() => expect(order.orderInfo.driverId).toBe(7))
  await router.push('/siteAdmin/scanIn')
  // The entry form takes the driver out of the order, so the exit form has to look him up again
  // and not rely on the first search.
  await vi.waitFor(() => expect(order.orderInfo.driverId).toBe(0))
  await router.push('/siteAdmin/scanOut')
  await vi.waitFor(() => expect(order.orderInfo).toMatchObject({ driverId: 7, driverName: '李强' }))
})

test('who comes back from the signature finds what he has filled in', async () => {
  const { order, project, router } = await openForm({ in_out: { auto_related_captain: 1 } })
  // Waits for the fleet lookup to finish first, so that the guard's changes come after it.
  await vi.waitFor(() => expect(order.orderInfo.carCompanyTitle).toBe('宏达车队'))
  // A list without any price for this truck, so the typed 88 can't be mistaken for a calculated
  // price.
  order.MU_Site_orderPriceList({ 1: {} })
  const filled = { price: '88', remark: '夜班', carCompanyId: String(project.motorcadeList[1].id) }
  Object.assign(order.orderInfo, filled)
  await router.push('/sign')
  await router.push('/siteAdmin/scanOut')
  // Gives a repeated lookup the time to overwrite something, if the return to the form were taken
  // for a new truck.
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(order.orderInfo).toMatchObject(filled)
})

/** Changes settings while the form is hidden, and comes back to its truck. */
async function visitSettings({ router }: Awaited<ReturnType<typeof openForm>>, change: () => unknown) {
  await router.push('/sign')
  await change()
  await router.push('/siteAdmin/scanOut')
}

test('automatic release that is switched on meanwhile keeps what was chosen, and waits for a tap', async () => {
  const gate = await openForm({ in_out: { automatic_release: 2, slag_type: 1, car_company: 1 } })
  const { order, project, world, tap, released } = gate
  const [template] = world.sites[0].templates
  project.MU_set_project_muckplcae(world.sites[0].muckPlaces)
  await tap('黄土')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await visitSettings(gate, () => {
    // The template's hopper size of 20 contradicts the 18 already in the order. Only the dumping
    // place, which nobody has chosen, may be taken from it.
    project.MU_set_project_quickSelect([{ ...template, carhopper: 20 }])
    useAppStore().isDIYConfingOption = '1'
    window.AppBaseConfig.fullAutoScan = true
  })
  // Long enough for an automatic release. It must not happen, because the guard has already worked
  // on this form.
  await vi.advanceTimersByTimeAsync(7000)
  expect(released()).toEqual([])
  const chosen = { mucktype: '黄土', carhopper: '18' }
  expect(order.orderInfo).toMatchObject({ ...chosen, muckplace: template.muckplace!.title })

  // The place in the order came from a template, so a changed template may replace it.
  const muckplace = world.sites[0].muckPlaces.find(({ id }) => id !== template.muckplace!.id)!
  await visitSettings(gate, () => project.MU_set_project_quickSelect([{ ...template, muckplace }]))
  await flushPromises()
  expect(order.orderInfo).toMatchObject({ ...chosen, muckplace: muckplace.title })

  // Now the guard has chosen for himself. The next change of template must leave his choice alone,
  // which `isAssign: 0` confirms.
  await tap('自倒')
  await visitSettings(gate, () => project.MU_set_project_quickSelect([template]))
  await flushPromises()
  expect(order.orderInfo).toMatchObject({ muckplace: '自倒', isAssign: 0 })
})

test.each(['tapped', 'remembered', 'automatic'])(
  'a truck whose dumping place is deleted waits for another choice: %s',
  async (how) => {
    const gate = await openForm({ in_out: { slag_type: 1 } })
    const { order, project, world, form, tap, released } = gate
    const [gone, ...others] = world.sites[0].muckPlaces
    window.AppBaseConfig.fullAutoScan = how === 'automatic'
    // At the automatic gate the place is already absent from the list when the order gets it; in
    // the other cases it is deleted afterwards.
    project.MU_set_project_muckplcae(how === 'automatic' ? others : [gone, ...others])
    await tap('黄土')
    if (how === 'tapped') await form.findAll('[aria-label=倒土方式] .chip')[1].trigger('click')
    else order.MU_set_order_muckplace(gone)
    await flushPromises()

    await visitSettings(gate, () => project.MU_set_project_muckplcae(others))
    await flushPromises()
    // A second visit without any change: the deleted place must not come back when the form is
    // shown again.
    await visitSettings(gate, flushPromises)
    await tap('打印并放行')
    await vi.waitFor(() => expect(document.querySelector('.van-toast')?.textContent).toBe('请选择倒土方式'))
    expect(form.find('[aria-label=倒土方式] [aria-checked=true]').exists()).toBe(false)
    expect(released()).toEqual([])

    await tap('自倒')
    // Taps until the truck has gone, for four seconds at most. The exact list also fails if
    // repeated taps release it twice.
    await vi.waitFor(async () => {
      await tap('打印并放行')
      expect(released()).toEqual([first])
    }, 4000)
  },
)

test('the fleet link that is switched on meanwhile finds the fleet of the truck in hand', async () => {
  const gate = await openForm()
  const { order, project } = gate
  // Turns off the search for a bound fleet, so that only the owner's fleet can be found.
  project.releaseplateConfig.plateNumberBind = false
  await gate.arrive(first)
  // The owner is known by now, but with the link off his fleet isn't filled in. What appears later
  // must therefore come from switching the link on.
  await vi.waitFor(() => expect(order.orderInfo.captainId).toBeTruthy())
  expect(order.orderInfo.carCompanyTitle).toBeFalsy()
  await visitSettings(gate, () => (project.Selected.projectConfig.in_out.auto_related_captain = 1))
  await vi.waitFor(() => expect(order.orderInfo.carCompanyTitle).toBe('宏达车队'))
})

test('the truck in hand follows the excavator link, on and off', async () => {
  const gate = await openForm()
  const { order, project } = gate
  // Switching the link on looks up the loading order for the truck already in hand; switching it
  // off must remove both its id and its details.
  await visitSettings(gate, () => (project.Selected.projectConfig.in_out.link_digger = 1))
  await vi.waitFor(() => expect(order.orderInfo.diggerLoadingId).toBeTruthy())
  await visitSettings(gate, () => (project.Selected.projectConfig.in_out.link_digger = 0))
  await flushPromises()
  expect(order.orderInfo.diggerLoadingId).toBeFalsy()
  expect(order.orderInfo.diggerLoadingInfo).toEqual({})
})

/**
 * Differs from the template in muck type and hopper size, so a late answer of the phone that wins
 * over the template would show.
 */
const lastRelease = JSON.stringify({ carhopper: 20, mucktypeId: 1, mucktype: '上一车' })

test('a mode that remembers fills in only what the truck in hand lacks', async () => {
  const gate = await openForm()
  const { order, phone, world } = gate
  const { id: mucktypeId, title: mucktype } = world.sites[0].muckTypes[0]
  const value = JSON.stringify({ carhopper: 20, mucktypeId, mucktype })
  await phone.invoke('saveData', { key: 'LAST_SCAN_OUT_CONFIG101', value })
  // Switching the mode reads the phone's memory for this truck. The missing muck type is filled
  // in, while the hopper size stays 18 although 20 is remembered.
  await visitSettings(gate, () => order.AC_setOutConfigOption({ projectId: 101, id: 2 }))
  await vi.waitFor(() => expect(order.orderInfo).toMatchObject({ mucktype, carhopper: '18' }))
})

test.each([600, 2900, 'never'] as const)(
  'an automatic gate releases by its template when the phone is late: %s',
  async (late) => {
    const { order, project, world, phone, calls, router } = await openForm({
      in_out: { automatic_release: 2 },
    })
    await phone.invoke('saveData', { key: 'LAST_SCAN_OUT_CONFIG101', value: lastRelease })
    await router.push('/siteAdmin/scan')
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    project.Selected.quickSelect = world.sites[0].templates
    useAppStore().isDIYConfingOption = '1'
    window.AppBaseConfig.fullAutoScan = true
    // The memory arrives early in the wait, late in it or not at all. The result must be the
    // template's values in all three cases.
    world.phone.late = { getData: late }

    order.setOrderInfoByScan({ plateNumber: second })
    order.MU_set_memory_data()
    await router.push('/siteAdmin/scanOut')
    await vi.advanceTimersByTimeAsync(7000)
    expect(calls('outOrder')).toMatchObject([{ params: { mucktype: '淤泥', carhopper: 18 } }])
  },
)

test('a late remark of the last truck leaves the typed one', async () => {
  const { order, phone, hold, router, arrive } = await openForm()
  await phone.invoke('saveData', { key: `${CARD_SIGNING_RELEASE}_101`, value: '1' })
  await phone.invoke('saveData', { key: `${CARD_SIGNING_RELEASE_RECORD_REMARK}_101`, value: '上一车' })
  await router.push('/siteAdmin/scan')
  const answer = hold('getData')
  await arrive(second)
  // Typed while the phone still holds its answer. The remembered remark is offered afterwards and
  // must find the field taken.
  order.setOrderRemark('夜班')
  answer()
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(order.orderInfo.remark).toBe('夜班')
  // The next truck starts with an empty remark, so the remembered one is filled in as usual. This
  // shows that the phone did deliver it.
  await arrive(first)
  await vi.waitFor(() => expect(order.orderInfo.remark).toBe('上一车'))
})

test('a truck whose entry the phone has yet to confirm enters again only if the user says so', async () => {
  const { hold, tap, arrive, calls, router } = await openForm({ entry: true })
  // The first entry is sent but never confirmed. It may have succeeded, so the same plate has to
  // be asked about before it is sent again.
  hold('inOrder')
  await tap('入场放行')
  await vi.waitFor(() => expect(calls('inOrder')).toHaveLength(1))
  await router.push('/siteAdmin/scan')
  await arrive(first)
  await tap('入场放行')
  await vi.waitFor(() => expect(texts()).toContain('短时间内已经入场过一次'))
  await answerDialog('cancel')
  expect(calls('inOrder')).toHaveLength(1)
})

test('an entry that has reached nobody is not asked about at the next try', async () => {
  const { on, world, tap, arrive, calls, router } = await openForm({ entry: true })
  on('inOrder', () => ({ status: '-1' }))
  // The phone refuses and the server can't be reached, so no entry exists anywhere. The second try
  // must go out without a question.
  world.phone.network = 'off'
  await tap('入场放行')
  await vi.waitFor(() => expect(router.currentRoute.value.name).toBe('scan'))
  await arrive(first)
  await tap('入场放行')
  await vi.waitFor(() => expect(calls('inOrder')).toHaveLength(2))
})

interface Refusal {
  status: number
  errmsg?: string
}

// Columns: the server's refusal, or null if it can't be reached; the text that the user sees; and
// his answer where he is asked.
test.each<[string, Refusal | null, string, ('confirm' | 'cancel')?]>([
  [
    'an objection that the user overrules',
    { status: -4, errmsg: '车辆在场' },
    `[${first}]入场成功`,
    'confirm',
  ],
  ['one that he accepts', { status: -4, errmsg: '车辆未出场' }, '', 'cancel'],
  ['a refusal', { status: -2 }, '放行失败'],
  ['a refusal with a reason', { status: -1, errmsg: '工地已停工' }, '工地已停工'],
  ['no network', null, '网络信号差，请检查!'],
])('an entry that the phone refuses goes to the server: %s', async (_name, refusal, message, answer) => {
  const { on, cut, order, tap, router } = await openForm({ entry: true })
  // Refuses the entry until it is sent with `pass`, which happens when the user overrules the
  // objection.
  const record = vi.fn((entry) => {
    // The truck rolls off the scale.
    order.setOrderCarTons({ type: 'in', data: 9 })
    return entry.pass ? { status: 0 } : refusal
  })
  // The phone always refuses, which is what sends the entry to the server.
  on('inOrder', () => ({ status: '-1' }))
  if (refusal) on('/api/order/inRecord', record)
  else cut('/api/order/inRecord')

  order.setOrderCarTons({ type: 'in', data: 30 })
  await tap('入场放行')
  if (answer) {
    await vi.waitFor(() => expect(texts()).toContain(refusal!.errmsg))
    await answerDialog(answer)
  }
  await vi.waitFor(() => expect(router.currentRoute.value.name).toBe('scan'))
  expect(texts()).toContain(message)
  // Two requests if the objection is overruled, one if the refusal stands, none without a network.
  expect(record).toHaveBeenCalledTimes(refusal ? (answer === 'confirm' ? 2 : 1) : 0)
  // The scale drops to 9 during the first request; the repeated one must still carry the 30 of the
  // tap.
  for (const [entry] of record.mock.calls) expect(entry.inWeight).toBe(30)
})
