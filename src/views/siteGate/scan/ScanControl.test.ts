/*
 * Drives the gate's scan control from outside, as a user and the cameras would: it taps buttons,
 * feeds in camera reports and holds back replies of the phone or the server. `openGate` builds the
 * site, a memory router and the mounted page, and returns the helpers with which a test acts and
 * looks. The forms are empty pages, so the tests judge by the route, the order store, local
 * storage and the plates spoken. Much depends on timing: a held reply is let go only after the
 * competing event has happened.
 */
import { dropQuestion } from '@/components/sheets/question'
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { closeToast } from 'vant'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { sleep } from '@/utils/time'
import { simulate } from '../../../../sim/testPlatform'
import GateStatus from './GateStatus.vue'
import PushList from './PushList.vue'
import ScanControl from './ScanControl.vue'

/**
 * Tests about misreadings use variants of these plates, such as 粤BD12346 for the first one, which
 * differs in its last sign only.
 */
const [first, second, third] = ['粤BD12345', '粤B68R21', '粤B7719M']

enableAutoUnmount(afterEach)
// Only `performance` stands still here, so the pause between taps passes when a test says so,
// while timeouts and dates stay real. Tests about longer waits fake more. `vi.waitFor` also moves
// faked time on a little with each check.
beforeEach(() => void vi.useFakeTimers({ toFake: ['performance'] }))
// Some tests fake the date too, which must not reach the next test.
afterEach(() => {
  vi.useRealTimers()
  dropQuestion()
  closeToast()
})

/** The gate of a site that the native app links, with two trucks in front of it. */
async function openGate(in_out: object = {}) {
  const platform = simulate({ role: Role.siteAdmin, plates: [first, second] })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.siteAdmin)
  // `in_out` comes last, so a test can override the defaults. Those that answer or hold
  // `/api/order/latestTime` pass `scan_times_setting: 1`.
  const projectConfig = { in_out: { isSocket: 1, scan_times_setting: 2, ...in_out } }
  useProjectStore().SET_SELECT_PROJECT({ id: 101, title: '滨江新城', projectConfig })

  // Arriving at a form changes nothing in the order, so what a test finds there was put there by
  // the gate.
  const form = { render: () => null }
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { name: 'scan', path: '/siteAdmin/scan', component: ScanControl },
      { name: 'scanIn', path: '/siteAdmin/scanIn', component: form },
      { name: 'scanOut', path: '/siteAdmin/scanOut', component: form },
    ],
  })
  await router.push('/siteAdmin/scan')
  const gate = mount(RootView, { global: { plugins: [router] }, attachTo: document.body })
  await flushPromises()

  // A function, because the route has to be read anew at each check.
  const path = () => router.currentRoute.value.path
  return {
    ...platform,
    router,
    press: async (name: string) => (await shown(name)).click(),
    // Looks at the first call of that name only, so it can't wait for a second one. The flush
    // afterwards lets the page act on the reply.
    async answered(name: string) {
      await vi.waitFor(() => expect(platform.calls(name)[0]?.reply).toBeTruthy())
      await flushPromises()
    },
    // Checks at once, unlike `isAt`, which waits. Whatever might wrongly open a form must have had
    // its chance before this call.
    isAtGate: () => expect(path()).toBe('/siteAdmin/scan'),
    isAt: (form: string) => vi.waitFor(() => expect(path()).toBe(form)),
    /** From now on the page links the cameras itself. */
    linkCameras: () => void (useProjectStore().Selected.projectConfig.in_out.isSocket = 0),
    // The rule names site 101, the one that `openGate` selects, and `config` is a JSON string
    // within the reply. The store has to load the rule again before it counts.
    async allowOnly(plateNumber: string) {
      const rule = { config: '{"releasePlateSwitch":1,"releasePlateProject":[101]}', plate: [plateNumber] }
      platform.on('/api/projectConfig/getPassPlateNumber', () => ({ status: 0, data: rule }))
      await useProjectStore().getProjectReleasePlate({ id: 101 })
    },
    openPushes: () => gate.getComponent(GateStatus).vm.$emit('records'),
    showsPushes: () => gate.getComponent(PushList).props('show'),
    /** The user taps a truck in the push list. */
    choose: (plateNumber: string, id: number) =>
      gate.getComponent(PushList).vm.$emit('choose', {
        ...{ status: '0', errmsg: '' },
        data: { isAction: 0, plateNumber, id, timestamp: id, type: 2, path: '', pic: 'x' },
      }),
    /** A camera of the site reads a truck. */
    report: (plateNumber: string, id: number, type = 2, timestamp = Date.now()) =>
      window.dudoruz_camera(
        JSON.stringify({ status: '0', data: { plateNumber, id, type, timestamp, path: '', pic: 'x' } }),
      ),
  }
}

const toast = () => document.querySelector('.van-toast')?.textContent
/**
 * The id of the camera report whose truck is in hand, as a string. It is null for a truck that the
 * user has scanned himself.
 */
const recordInHand = () => localStorage.getItem('SIMULATION_ID')

/** A visible button, once it is there. */
const shown = (name: string) =>
  vi.waitFor(() => {
    // Looks in the whole document, since sheets may be placed outside the mounted component.
    const buttons = [...document.querySelectorAll('button')]
    const found = buttons.find((one) => one.textContent?.trim() === name && isVisible(one))
    expect(found).toBeTruthy()
    return found!
  })
/**
 * Goes up through the parents, because a button in a hidden sheet has no `display: none` of its
 * own. It reads inline styles only, so something hidden by a class counts as visible.
 */
const isVisible = (element: Element): boolean =>
  !(element instanceof HTMLElement && element.style.display === 'none') &&
  (!element.parentElement || isVisible(element.parentElement))

const openSheets = () =>
  [...document.querySelectorAll('.van-popup')].filter(isVisible).map((sheet) => sheet.textContent)

/** Beyond the pause in which a second tap does nothing. */
const passTime = () => vi.advanceTimersByTime(2001)

// Each row gives the server's reply, the form to expect, and the entry time, muck place and entry
// weight that must be noted. Only status -3 leads to the entry form here; the unclear status 5
// leads to the exit form, with weight '0'.
test.each([
  ['not on the site', { status: -3, data: null }, '/siteAdmin/scanIn', ['', '', '']],
  [
    'on the site',
    { status: 0, data: { create_time: '2026-01-02 03:04:05', muckplace: '梅林隧道', in_weight: 12.5 } },
    '/siteAdmin/scanOut',
    ['2026-01-02 03:04:05', '梅林隧道', 12.5],
  ],
  [
    'on the site, which noted nothing about it',
    { status: 0, data: { create_time: null, muckplace: null, in_weight: null } },
    '/siteAdmin/scanOut',
    ['', '', '0'],
  ],
  ['unclear', { status: 5, data: null }, '/siteAdmin/scanOut', ['', '', '0']],
])('a truck that is %s gets its form', async (_name, reply, path, entry) => {
  const { press, on, isAt } = await openGate()
  // A leftover of the previous truck: the rows that expect '' fail if it isn't cleared.
  localStorage.setItem('tempMuckplace', 'of another truck')
  on('/api/order/carInOutStatus', () => reply)
  await press('扫描车牌')
  await press('确认')
  await isAt(path)
  const { plateNumber, in_weight } = useOrderStore().orderInfo
  const noted = ['tempCreateTime', 'tempMuckplace'].map((key) => localStorage.getItem(key) ?? '')
  expect([plateNumber, ...noted, in_weight]).toEqual([first, ...entry])
})

test('the exit form opens before the server has told what another phone has weighed on entry', async () => {
  const { report, press, on, isAt } = await openGate()
  // The reply waits for the exit form. If the gate waited for the reply in turn, neither would
  // come and the test would fail.
  on('/api/order/carInOutStatus', async () => {
    await isAt('/siteAdmin/scanOut')
    return { status: 0, data: { in_weight: 12.5 } }
  })
  report(first, 41)
  await press('确认')
  await vi.waitFor(() => expect(useOrderStore().orderInfo.in_weight).toBe(12.5))
})

test('a truck about which nobody can be asked stays, and the next one is served', async () => {
  const { press, cut, isAtGate, report, isAt } = await openGate()
  cut('/api/order/carInOutStatus')
  await press('扫描车牌')
  await press('确认')
  await vi.waitFor(() => expect(toast()).toBe('网络信号差，请重试。'))
  isAtGate()
  // Type 1 stands for the entry camera, so this truck goes to the entry form. Without a type,
  // `report` uses 2, the exit.
  report(second, 41, 1)
  await press('确认')
  await isAt('/siteAdmin/scanIn')
})

test('a wrong clock keeps the truck at the gate', async () => {
  const { press, on, isAtGate } = await openGate({ scan_times_setting: 1 })
  // The server's time lies years behind the phone's, which isn't faked here.
  on('/api/order/latestTime', () => ({ status: 0, data: { serverTime: '2020-01-01 00:00:00' } }))
  await press('扫描车牌')
  await press('确认')
  await vi.waitFor(() => expect(document.body.textContent).toContain('手机当前时间有误'))
  isAtGate()
})

test('a truck that a camera reports waits while another one is in hand', async () => {
  const { press, report, isAt, router } = await openGate()
  report(first, 41)
  await shown('确认')
  // With the pause over, the second truck can only be held off because the first is in hand.
  passTime()
  report(second, 42)
  await press('确认')
  await isAt('/siteAdmin/scanOut')
  // Now the first truck is on its form; neither its plate nor its record may change.
  report(second, 43)
  expect([useOrderStore().orderInfo.plateNumber, recordInHand()]).toEqual([first, '41'])

  await router.push('/siteAdmin/scan')
  await press('扫描车牌')
  // The user's own scan has no camera record, so the old id 41 must go.
  await vi.waitFor(() => expect(recordInHand()).toBeNull())
})

test.each([
  ['扫描车牌', 'ScanPlate', false],
  ['扫描车牌', 'ScanPlate', true],
  ['手动拍摄', 'pickPhoto', false],
])('after "%s" without an answer the cameras go on', async (button, method, isAutomatic) => {
  const { press, hold, report, isAt, phone, answered } = await openGate()
  // Known plates need no question, unless the form would open behind the phone's camera.
  await phone.invoke('saveData', { key: 'SMART_PLATE_SETTING_101', value: '1' })
  window.AppBaseConfig.fullAutoScan = isAutomatic
  // `hold` keeps the reply back until the returned function is called, as when the phone's camera
  // stays open.
  const answer = hold(method)
  await press(button)
  passTime()
  report(second, 42)
  await press('确认')
  await isAt('/siteAdmin/scanOut')
  answer()
  // The late reply must have been dealt with before the check, or the check would prove nothing.
  await answered(method)
  expect([useOrderStore().orderInfo.plateNumber, recordInHand()]).toEqual([second, '42'])
})

// The last column is what the user's own sheet shows: the scanned plate, or, after a photo, the
// request to enter one.
test.each([
  ['扫描车牌', 'ScanPlate', first],
  ['手动拍摄', 'pickPhoto', '输入车牌'],
])('what the user captures by "%s" wins over a truck of the cameras', async (button, method, text) => {
  const { press, hold, report, isAtGate } = await openGate()
  const answer = hold(method)
  await press(button)
  passTime()
  report(second, 42)
  await shown('确认')
  answer()
  // Exactly one sheet may be open: the question about the camera's truck has to give way, not lie
  // beneath.
  await vi.waitFor(() => expect(openSheets()).toEqual([expect.stringContaining(text)]))
  expect(openSheets()[0]).not.toContain(second)
  expect(recordInHand()).toBeNull()
  passTime()
  // The same truck is reported again under a new id, after the pause, and still may not push the
  // user's capture aside.
  report(second, 43)
  expect(recordInHand()).toBeNull()
  isAtGate()
})

test("the user's own scan comes although he has just sent away a truck of the cameras", async () => {
  const { press, hold, report } = await openGate()
  const answer = hold('ScanPlate')
  await press('扫描车牌')
  passTime()
  report(second, 42)
  // This refuses the second truck only; the scan that is still running must survive it.
  await press('取消')
  answer()
  await vi.waitFor(() => expect(openSheets()).toEqual([expect.stringContaining(first)]))
})

test('no form of the truck before opens behind the next scan', async () => {
  const { press, hold, isAtGate, answered } = await openGate({ scan_times_setting: 1 })
  // The first truck is confirmed but can't go on until the time is known, which leaves room for
  // another scan.
  const tellTime = hold('/api/order/latestTime')
  await press('扫描车牌')
  await press('确认')
  // Makes sure that the confirmed truck has got as far as this query before the next scan starts.
  await answered('queryLXDOrderOnly')
  passTime()
  const giveScan = hold('ScanPlate')
  await press('扫描车牌')
  // The answer for the first truck arrives while the second scan is open. It must not lead to a
  // form any more.
  tellTime()
  await answered('/api/order/latestTime')
  isAtGate()
  giveScan()
  await vi.waitFor(() => expect(openSheets()).toEqual([expect.stringContaining(second)]))
})

test('an automatic gate releases only what stands at a barrier', async () => {
  const { report, isAt, router, calls, linkCameras } = await openGate()
  linkCameras()
  window.AppBaseConfig.fullAutoScan = true
  // The plates spoken so far, in order; a truck that is ignored leaves no entry.
  const spoken = () => calls('speak').map(({ params }) => (params as { speakContent: string }).speakContent)
  const back = async () => {
    await router.push('/siteAdmin/scan')
    await flushPromises()
  }
  report(first, 41)
  await isAt('/siteAdmin/scanOut')
  const whileOnForm = Date.now()
  // The truck on the form, misread, or the one behind it.
  report(second, 42)
  // The other barrier is free while the exit form is open, so this reading is kept and opens the
  // entry form on return. The exit reading 42 above is not taken up.
  report(third, 43, 1)
  await back()
  await isAt('/siteAdmin/scanIn')

  await back()
  // The phone was slow to take its picture.
  report('粤B00001', 44, 1, whileOnForm)
  // The first one drives off, and is misread.
  report('粤BD12346', 48)
  await flushPromises()
  // Neither 粤B00001, whose picture dates from the time on the form, nor the misread first plate
  // has been taken.
  expect(spoken()).toEqual([first, third])
  // The reading of this truck that was passed over earlier, 42, doesn't bar it now.
  report(second, 45)
  await isAt('/siteAdmin/scanOut')
  expect(recordInHand()).toBe('45')

  // On its way out.
  report(second, 46, 1)
  await back()
  // The same truck, misread.
  report('粤B68R27', 47)
  await flushPromises()
  expect(spoken()).toEqual([first, third, second])
})

test('an automatic gate lets out a whole queue that the native app has reported once', async () => {
  const { report, isAt, router, calls } = await openGate()
  window.AppBaseConfig.fullAutoScan = true
  // Waiting trucks are released by timers here, without another report, so `setTimeout` and `Date`
  // must move together.
  vi.useFakeTimers({ toFake: ['performance', 'setTimeout', 'clearTimeout', 'Date'] })
  const spoken = () => calls('speak').map(({ params }) => (params as { speakContent: string }).speakContent)
  const pass = (seconds: number) => vi.advanceTimersByTimeAsync(1000 * seconds)
  /** The truck on the form has been released. */
  async function goBack() {
    await isAt('/siteAdmin/scanOut')
    await router.push('/siteAdmin/scan')
  }
  const fourth = '粤B5G618'

  report(first, 41)
  await isAt('/siteAdmin/scanOut')
  // One sign differs from the truck on the form, so it counts as that truck; the second one, 43,
  // is kept for later.
  report('粤BD12346', 42)
  report(second, 43)
  await pass(1)
  await goBack()
  await pass(3)
  // The first drives off and is misread again, now in two signs; the second rolls up, and the third comes into sight.
  report('粤BD72348', 44)
  report(third, 45)
  // That makes 4.9 seconds since the return, and the second truck must still wait: the first is
  // only just driving off.
  await pass(1.9)
  expect(spoken()).toEqual([first])
  // Another second, and `goBack` finds the exit form open for the second truck.
  await pass(1)
  await goBack()

  await pass(6)
  await goBack()
  await pass(3)
  report(fourth, 46)
  await pass(3)
  report('粤B2K956', 47)
  await pass(1)
  // The fourth has been taken without a new report, while the fifth, reported a second ago, still
  // waits.
  expect(spoken()).toEqual([first, second, third, fourth])
})

test('the trucks of a fleet keep their order at an automatic gate, however slowly their plates are checked', async () => {
  const { world, on, report, isAt, router } = await openGate()
  window.AppBaseConfig.fullAutoScan = true
  vi.useFakeTimers({ toFake: ['performance', 'setTimeout', 'clearTimeout', 'Date'] })
  const next = '粤BD12346'
  // A known truck whose plate is one sign away from the first one's, so it could be mistaken for a
  // misreading.
  world.trucks.push({ ...world.trucks[0], plate: next })
  // Each check takes two seconds, long enough for the second truck to overtake if the order hung
  // on the answers.
  on('/api/order/plateNumberCheck', (_query, usual) => sleep(2000).then(usual))

  report(first, 41)
  await isAt('/siteAdmin/scanOut')
  await router.push('/siteAdmin/scan')
  report(next, 42)
  report(second, 43)
  // Covers the two seconds of the check as well as the wait at the barrier.
  await vi.advanceTimersByTimeAsync(7000)
  await isAt('/siteAdmin/scanOut')
  expect(useOrderStore().orderInfo.plateNumber).toBe(next)
})

test('a truck stays one truck when the phone has learnt its misread plate', async () => {
  const { phone, report, isAt, isAtGate, router } = await openGate()
  window.AppBaseConfig.fullAutoScan = true
  const misread = '粤BD12346'
  // The misread plate is stored as its own correction, so the phone takes it for a real one.
  await phone.invoke('saveData', { key: `IDENTIFY_PLATE_101_${misread}`, value: misread })
  vi.useFakeTimers({ toFake: ['performance', 'setTimeout', 'clearTimeout', 'Date'] })
  report(misread, 41)
  await isAt('/siteAdmin/scanOut')
  // The right plate of the same truck comes while the form is open, and must not queue up as a
  // second truck.
  report(first, 42)
  await router.push('/siteAdmin/scan')
  await vi.advanceTimersByTimeAsync(9000)
  isAtGate()
})

test('a truck whose misread plate the guard has sent away is taken when it is read right', async () => {
  const { press, report, isAt, allowOnly } = await openGate()
  window.AppBaseConfig.fullAutoScan = true
  vi.useFakeTimers({ toFake: ['performance', 'setTimeout', 'clearTimeout', 'Date'] })
  // The misread plate isn't on the list, so even the automatic gate asks about it.
  await allowOnly(first)
  report('粤BD12346', 41)
  await press('取消')
  report(first, 42)
  // The refusal holds for the misread plate only: the right one, a sign away, is on the list and
  // needs no tap.
  await vi.advanceTimersByTimeAsync(7000)
  await isAt('/siteAdmin/scanOut')
})

test('a truck that had to wait behind another one of its fleet leaves under its own plate', async () => {
  const { report, isAt, isAtGate, router, linkCameras } = await openGate()
  linkCameras()
  window.AppBaseConfig.fullAutoScan = true
  vi.useFakeTimers({ toFake: ['performance', 'Date'] })
  const next = '粤BD12346'
  report(first, 41)
  await isAt('/siteAdmin/scanOut')
  await router.push('/siteAdmin/scan')
  /** The phone takes two seconds for the picture. */
  function reportAfter(seconds: number, plate: string) {
    // Moves the date, while the picture's timestamp lies two seconds before the report, as on a
    // slow phone.
    vi.setSystemTime(Date.now() + 1000 * seconds)
    report(plate, Date.now(), 2, Date.now() - 2000)
  }
  reportAfter(4, next)
  // Compared with `next`, this has Z for both 2 and 4, and the following one has Z for 3.
  reportAfter(4, '粤BD1Z3Z6')
  reportAfter(1, '粤BD12Z46')
  await flushPromises()
  // About nine seconds have passed (4 + 4 + 1). The garbled readings must not open a form under a
  // wrong plate.
  isAtGate()
  // Three seconds later the plate is read properly again, and now it counts.
  reportAfter(3, next)
  await isAt('/siteAdmin/scanOut')
  expect(useOrderStore().orderInfo.plateNumber).toBe(next)
})

test("an automatic gate goes on when the phone's clock has been set back", async () => {
  const { report, isAt, router, linkCameras } = await openGate()
  linkCameras()
  window.AppBaseConfig.fullAutoScan = true
  vi.useFakeTimers({ toFake: ['performance', 'Date'] })
  report(first, 41)
  await isAt('/siteAdmin/scanOut')
  await router.push('/siteAdmin/scan')
  passTime()
  // Eight hours back: the new report is dated before the one already handled, so comparing dates
  // alone would ignore it.
  vi.setSystemTime(Date.now() - 8 * 3600 * 1000)
  report(second, 42)
  await isAt('/siteAdmin/scanOut')
})

test("an automatic gate still expects a truck that has given way to the guard's own scan", async () => {
  const { press, hold, report, isAt, router, linkCameras } = await openGate({ scan_times_setting: 1 })
  linkCameras()
  window.AppBaseConfig.fullAutoScan = true
  // The record id noted for the second truck at the exit. It needs `plateRecordOut` to exist,
  // which the next line provides.
  const seen = () => JSON.parse(localStorage.getItem('plateRecordOut')!)[second]
  localStorage.setItem('plateRecordOut', JSON.stringify({ [second]: 42 }))
  const answer = hold('ScanPlate')
  await press('扫描车牌')
  passTime()
  report(second, 42)
  await shown('确认')
  answer()
  await isAt('/siteAdmin/scanOut')
  // While the form is open the note stays; it is given up on return.
  expect(seen()).toBe(42)
  await router.push('/siteAdmin/scan')
  // So the camera's next reading counts as new.
  await vi.waitFor(() => expect(seen()).not.toBe(42))
})

test('an automatic gate goes on with a truck that came just before the guard cancelled his scan', async () => {
  const { press, report, on, hold, isAt, isAtGate } = await openGate()
  window.AppBaseConfig.fullAutoScan = true
  on('ScanPlate', () => ({ status: -1 }))
  // Set after the reply itself, so that the cancellation comes when the test lets it.
  const cancel = hold('ScanPlate')
  await press('扫描车牌')
  // There is no `passTime` before this: the report falls right after the tap and has to wait for
  // the scan to end.
  report(second, 42)
  await flushPromises()
  isAtGate()
  cancel()
  await isAt('/siteAdmin/scanOut')
})

test('an automatic gate takes what stood there before it was opened', async () => {
  const { report, isAt } = await openGate()
  window.AppBaseConfig.fullAutoScan = true
  // A picture a minute old is fine here, because no form was open when it was taken.
  report(first, 41, 2, Date.now() - 60_000)
  await isAt('/siteAdmin/scanOut')
})

test('an automatic gate asks only about trucks that may not leave', async () => {
  const { press, report, isAt, router, calls, allowOnly, linkCameras } = await openGate()
  linkCameras()
  window.AppBaseConfig.fullAutoScan = true
  report(first, 41)
  await isAt('/siteAdmin/scanOut')
  // Without a list of permitted plates, the server isn't asked about the truck at all.
  expect(calls('/api/order/plateNumberCheck')).toEqual([])

  await allowOnly(third)
  await router.push('/siteAdmin/scan')
  report(second, 42)
  await shown('确认')
  expect(document.body.textContent).toContain('非指定放行车辆')

  // At the other barrier, meanwhile.
  report(third, 43, 1)
  // The question about the second truck holds up the entry as well; once it is answered, the third
  // one's turn comes.
  await press('取消')
  await isAt('/siteAdmin/scanIn')
})

test('a truck may leave as soon as the list says so, also while the guard is asked about it', async () => {
  // The gate isn't automatic here, so the question stays open while the list changes beneath it.
  const { press, report, isAt, on } = await openGate()
  const config = '{"releasePlateSwitch":1,"releasePlateProject":[101]}'
  let tell = (_plate: string[]) => {}
  on('/api/projectConfig/getPassPlateNumber', async () => {
    const plate = await new Promise<string[]>((resolve) => (tell = resolve))
    return { status: 0, data: { config, plate } }
  })
  const isRefused = (refused: boolean) =>
    vi.waitFor(() => expect(document.body.textContent.includes('非指定放行车辆')).toBe(refused))

  report(first, 41)
  await shown('确认')
  // The first list lacks the truck in question, so the warning appears in the open sheet.
  tell([second])
  await isRefused(true)
  void useProjectStore().getProjectReleasePlate({ id: 101 })
  // Lets the new request set `tell`; otherwise the next call would go to the request already
  // answered.
  await flushPromises()
  tell([first])
  await isRefused(false)
  await press('确认')
  await isAt('/siteAdmin/scanOut')
})

test('an automatic gate takes no truck twice while the phone has yet to confirm its release', async () => {
  const gate = await openGate()
  const { report, isAt, isAtGate, router, hold, calls, choose, openPushes, showsPushes } = gate
  gate.linkCameras()
  window.AppBaseConfig.fullAutoScan = true
  const answer = hold('outOrder')
  const order = useOrderStore()
  report(first, 41)
  await isAt('/siteAdmin/scanOut')
  // Not awaited, since the phone's reply is held: waiting here would block the test.
  const released = order.submitOrder()
  await router.push('/siteAdmin/scan')
  report(first, 42)
  const advice = `【${first}】已提交放行，手机尚未确认，需再次放行请从推送列表选择`
  await vi.waitFor(() => expect(document.body.textContent).toContain(advice))
  isAtGate()
  openPushes()
  // The repeated report must not close the list from which the user is about to choose.
  report(first, 42)
  await flushPromises()
  expect(showsPushes()).toBe(true)
  // A choice from the list is deliberate, so it opens the form although the release is
  // unconfirmed.
  choose(first, 42)
  await isAt('/siteAdmin/scanOut')
  await router.push('/siteAdmin/scan')
  report(second, 43)
  await isAt('/siteAdmin/scanOut')

  answer()
  await released
  await router.push('/siteAdmin/scan')
  // The release is confirmed by now, and the truck still at the barrier must not be taken again.
  report(first, 44)
  await flushPromises()
  isAtGate()
  // The exit form has opened three times; the last report adds no speech.
  expect(calls('speak')).toHaveLength(3)
})

// The columns are the submission, the camera that looks next, the seconds in between and the plate
// to be spoken. The first truck is passed over at the other camera even after 280 seconds, but at
// its own exit camera it counts as a new arrival after 120.
test.each([
  ['the exit camera sees who has just come in', 'initOrder', 2, 50, second],
  ['the entry camera sees who has left and waits for the traffic', 'submitOrder', 1, 280, second],
  ['a truck comes two minutes after another one was taken for it', 'submitOrder', 2, 120, first],
] as const)('at an automatic gate %s', async (_name, pass, camera, seconds, next) => {
  const { report, isAt, router, calls, linkCameras } = await openGate()
  linkCameras()
  window.AppBaseConfig.fullAutoScan = true
  vi.useFakeTimers({ toFake: ['performance', 'Date'] })
  report(first, 41, pass === 'initOrder' ? 1 : 2)
  await isAt(pass === 'initOrder' ? '/siteAdmin/scanIn' : '/siteAdmin/scanOut')
  await useOrderStore()[pass]()
  await router.push('/siteAdmin/scan')
  passTime()
  // Moves the date only; the pause between taps has its own clock, which `passTime` has moved on.
  vi.setSystemTime(Date.now() + 1000 * seconds)
  report(first, 42, camera)
  report(second, 43, camera)
  await vi.waitFor(() => expect(calls('speak')).toHaveLength(2))
  expect(calls('speak')[1].params).toEqual({ speakContent: next })
})

test('a user who has left for another page stays there', async () => {
  const { press, hold, answered, isAt, router } = await openGate({ scan_times_setting: 1 })
  const answer = hold('/api/order/latestTime')
  await press('扫描车牌')
  await press('确认')
  await answered('queryLXDOrderOnly')
  // The user leaves while the time is still being asked for, so the answer arrives with the gate
  // no longer on show.
  await router.push('/siteAdmin/scanIn')
  answer()
  await answered('/api/order/latestTime')
  await isAt('/siteAdmin/scanIn')
})

test('two taps are one scan', async () => {
  const { press, calls } = await openGate()
  await press('扫描车牌')
  // No time is let pass in between, so this tap falls within the pause.
  await press('扫描车牌')
  expect(calls('ScanPlate')).toHaveLength(1)
})
