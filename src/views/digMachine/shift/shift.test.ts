/*
 * Drives the real clock-on, stage and clock-off form through a simulated phone and server, and
 * checks what the server holds afterwards. `driver` prepares a man who is off duty and returns the
 * steps he can take; a test opens a form at a given time, taps buttons by their text and then
 * reads the toast, the calls sent or the stages stored. All time is fake: `pass` advances timers
 * and the guards' clock together, while `at` only sets the date. Most failures are made by
 * replacing or holding one answer of the simulation after `driver` has run.
 */
import { enableAutoUnmount, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import type { StageEntry } from '@/api/endpoints/digMachine'
import DateTimeWheel from '@/components/calendar/wheels/DateTimeWheel.vue'
import RootView from '@/shell/RootView.vue'
import { usePage } from '@/composables/usePage'
import { useDigMachineStore } from '@/store/digMachine'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { excavatorsOf, openShift } from '../../../../sim/data/excavators'
import { simulate } from '../../../../sim/testPlatform'
import { useShift } from '../workbench/useShift'
import DigMachineWorkPage from './DigMachineWorkPage.vue'
import { meterFault } from './meter'

const API = '/diggerapi/digger/'

/**
 * Shows nothing, but reloads the attendance whenever it is shown, so that returning from a form
 * picks up the shift the server knows.
 */
const Workbench = {
  setup() {
    const { loadAttendance } = useShift()
    usePage().onShown(() => void loadAttendance())
    return () => null
  },
}

// The double-tap guards are shared between tests, so the clock keeps advancing.
let clock = 0
/**
 * Moves `clock` first, so that a timer that fires during the advance already reads the new
 * `performance.now`.
 */
const pass = (milliseconds = 50) => ((clock += milliseconds), vi.advanceTimersByTimeAsync(milliseconds))
/**
 * Changes the date without firing timers or moving `clock`, which allows jumps of hours and even
 * steps backwards.
 */
const at = (time: string) => vi.setSystemTime(new Date(`2026-05-${time}`))

enableAutoUnmount(afterEach)
afterEach(() => void vi.useRealTimers())

/**
 * Presses buttons one after another, each found by the start of its text or by its exact
 * aria-label. A missing button throws, so a form that isn't ready fails the test here.
 */
async function tap(...texts: string[]) {
  for (const text of texts) {
    const buttons = [...document.querySelectorAll('button')]
    // The last match wins: where two buttons carry the same text, the one later in the document is
    // pressed.
    buttons
      .filter((one) => one.textContent!.trim().startsWith(text) || one.getAttribute('aria-label') === text)
      .pop()!
      .click()
    await pass()
  }
}

/** A driver who is off duty on the 12th of May. */
async function driver() {
  vi.useFakeTimers({ now: new Date('2026-05-12 07:00:00') })
  // `clock` isn't reset for a new test. If it began at 0 again, a guard set by the previous test
  // would lie in the future and swallow taps.
  vi.spyOn(performance, 'now').mockImplementation(() => clock)
  Element.prototype.scrollIntoView = () => {}
  const sim = simulate({ role: Role.diggerDriver })
  // Ends the shift in the server's data alone, so the app isn't told. It needs an open shift,
  // which the simulation has at the start.
  const forceOff = () => (openShift(sim.world, { userId: 10 })!.end_time = '2026-05-12 07:00:00')
  forceOff()
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/', name: 'workbench', component: Workbench },
      { path: '/work', name: 'work', component: DigMachineWorkPage },
    ],
  })
  let app: ReturnType<typeof mount> | undefined

  // Acts like a restart of the app: a fresh Pinia forgets everything in memory, so what is still
  // known afterwards came from storage or the server.
  async function reload() {
    app?.unmount()
    setActivePinia(createPinia())
    // `pass` has to run alongside, because under fake timers a reply that waits for a timer would
    // never arrive.
    await Promise.all([useUserStore().GetInfo(), pass(), router.push('/')])
    useUserStore().SET_SELECTED_ROLE(Role.diggerDriver)
    useDigMachineStore().MU_DIGGER_INFO({ id: 1, digger_id: 701, digger_related: { id: 701 } })
    useDigMachineStore().Mu_set_bossConfig({ stagingType: true })
    app = mount(RootView, { global: { plugins: [router] }, attachTo: document.body })
  }

  async function open(type: number, time: string) {
    // Outlasts the rest of 1500 in `stageSaving`, so a save in the previous form can't block one
    // in this form.
    await pass(3000)
    at(time)
    await router.push(`/work?type=${type}`)
    await pass()
  }

  // Clock-on enters 100 and clock-off 110, because `meterFault` rejects a reading below the one at
  // clock-on.
  async function clockWith(meter: string, button: string) {
    await app!.find('[inputmode=decimal]').setValue(meter)
    await tap('添加现场照片', button)
  }

  await reload()
  return {
    sim,
    reload,
    open,
    forceOff,
    async clockOn(time: string, work = ['装车', '土方开挖']) {
      await open(1, time)
      await tap('白班', ...work)
      await clockWith('100', '上班打卡')
    },
    async nextStage(time: string, type = '台班') {
      await open(4, time)
      await tap(type, '修边坡', '添加现场照片', '保存')
    },
    clockOff: () => clockWith('110', '下班打卡'),
    // Emits the wheel's new value directly instead of scrolling it, then presses the button that
    // confirms it.
    async turnTo(time: string, button = '确定') {
      app!.findComponent(DateTimeWheel).vm.$emit('update:modelValue', `2026-05-${time}`)
      await pass()
      await tap(button)
    },
    leave: () => router.push('/').then(() => pass()),
    isAtWorkbench: () => router.currentRoute.value.path === '/',
    /** Of his latest shift, as the server has them. */
    stages: () =>
      excavatorsOf(sim.world).shifts[0].stages.map((one: StageEntry) => `${one.work_time_span} ${one.hours}`),
    isOnDuty: () => !!openShift(sim.world, { userId: 10 }),
  }
}

type Driver = Awaited<ReturnType<typeof driver>>
/**
 * A stage ends one second before the next begins. The first lasts 1 h 59 min 59 s, or 1.9997
 * hours, which rounds to 2.00.
 */
const twoStages = ['08:00:00~09:59:59 2.00', '10:00:00~13:00:00 3.00']

const shifts: [string, (he: Driver) => Promise<unknown>, string[]][] = [
  [
    'passes midnight',
    async (he) => {
      // The first stage runs from 22:10:00 to 00:04:59, that is 1 h 54 min 59 s or 1.92 hours.
      // Times after midnight carry 次日, counted from the day of the clock-on.
      await he.clockOn('12 22:10:00')
      await he.nextStage('13 00:05:00')
      await he.open(2, '13 06:35:00')
    },
    ['22:10:00~次日00:04:59 1.92', '次日00:05:00~次日06:35:00 6.50'],
  ],
  [
    'follows a forced clock-off',
    async (he) => {
      await he.clockOn('12 07:10:00')
      await he.nextStage('12 07:30:00')
      // The app still holds the stages of 07:10 and 07:30 here; neither may turn up in the shift
      // that begins at 08:00.
      he.forceOff()
      await he.clockOn('12 08:00:00')
      await he.nextStage('12 10:00:00')
      await he.open(2, '12 13:00:00')
    },
    twoStages,
  ],
  [
    'sees reloads on a slow phone',
    async (he) => {
      await he.clockOn('12 08:00:00')
      await he.reload()
      await he.nextStage('12 10:00:00')
      await he.reload()
      const release = he.sim.hold('getData')
      await he.open(2, '12 13:00:00')
      // While getData is held back the form shows no footer; after the release both stages must
      // still be there.
      expect(document.querySelector('footer')).toBeNull()
      release()
      await pass()
    },
    twoStages,
  ],
  [
    'is reloaded before the configuration has answered',
    async (he) => {
      // The release function is dropped, so this request is never answered and the stages have to
      // come out right without it.
      he.sim.hold(API + 'getConfig')
      await he.clockOn('12 08:00:00')
      await he.reload()
      await he.nextStage('12 10:00:00')
      await he.open(2, '12 13:00:00')
    },
    twoStages,
  ],
  [
    'has lost the stage of its clock-on',
    async (he) => {
      he.sim.on('saveData', () => ({ status: -1 }))
      await he.clockOn('12 08:00:00')
      // With the list empty, the stage entered at 08:30 has no predecessor and is saved without a
      // start. The clock-off form then starts it at the clock-on, so the half hour from 08:00
      // isn't lost.
      useDigMachineStore().stagingData = []
      await he.nextStage('12 08:30:00')
      await he.nextStage('12 10:00:00')
      await he.open(2, '12 13:00:00')
    },
    twoStages,
  ],
  [
    'changes its stage without a network',
    async (he) => {
      await he.clockOn('12 08:00:00')
      he.sim.world.phone.network = 'off'
      await he.nextStage('12 10:00:00')
      he.sim.world.phone.network = 'fine'
      // The stage that was closed offline has no count yet. Building the clock-off cards asks
      // again for closed stages whose count is zero.
      he.sim.on(API + 'getLoadCount', () => ({ status: 0, data: { count: 7 } }))
      await he.open(2, '12 13:00:00')
      expect(document.body.textContent).toContain('装车单7')
    },
    twoStages,
  ],
  [
    'has a stage whose hours do not count',
    async (he) => {
      // 计车 is a kind whose hours aren't shown, so its span is stored with 0 hours while the next
      // stage counts as usual.
      await he.clockOn('12 08:00:00', ['计车', '土方开挖'])
      await he.nextStage('12 10:00:00')
      await he.open(2, '12 13:00:00')
    },
    ['08:00:00~09:59:59 0', twoStages[1]],
  ],
  [
    'gets a later start, and no new end',
    async (he) => {
      await he.clockOn('12 08:00:00')
      await he.open(2, '12 13:00:00')
      // Tapping the start opens the wheel for the start and then the one for the end. Cancelling
      // the second keeps 13:00:00, which leaves 3.50 hours.
      await tap('08:00:00')
      await he.turnTo('12 09:30:00')
      await tap('取消')
    },
    ['09:30:00~13:00:00 3.50'],
  ],
  [
    'is split at clock-off',
    async (he) => {
      await he.clockOn('12 08:00:00')
      await he.open(2, '12 13:00:00')
      await tap('08:00:00', '确定')
      await he.turnTo('12 09:59:59')
      // Adding a stage ends the latest one at the present time, so the clock is put back to
      // exactly 13:00:00. The new stage starts one second after 09:59:59.
      at('12 13:00:00')
      await tap('继续添加', '台班', '修边坡')
    },
    twoStages,
  ],
  [
    'gets a forgotten earlier stage last, and then waits',
    async (he) => {
      await he.clockOn('12 08:00:00')
      await he.open(2, '12 13:00:00')
      await tap('08:00:00')
      await he.turnTo('12 10:00:00')
      // The added card first starts at 13:00:01, a second after the latest end, and is then moved
      // to the morning.
      await tap('确定', '继续添加', '台班', '修边坡', '13:00:01')
      await he.turnTo('12 08:00:00')
      await he.turnTo('12 09:59:59')
      at('12 13:06:00')
      // Six minutes have passed, so this tap only brings the latest stage up to now, and that is
      // the first card, not the last. The tap in the shared test below ends the shift: 10:00 to
      // 13:06 is 3.10 hours.
      await he.clockOff()
    },
    ['10:00:00~13:06:00 3.10', twoStages[0]],
  ],
  [
    'began before the midnight before its clock-on',
    async (he) => {
      await he.clockOn('13 00:30:00')
      await he.open(2, '13 06:00:00')
      await tap('00:30:00')
      // 次日 depends on the day of the clock-on, the 13th, and not on the stage's own start, so
      // 06:00:00 stays without it.
      await he.turnTo('12 23:30:00')
      await tap('取消')
    },
    ['23:30:00~06:00:00 6.50'],
  ],
  [
    'stores the stage of its clock-on only while the next one is entered',
    async (he) => {
      useDigMachineStore().Mu_set_bossConfig({})
      const release = he.sim.hold(API + 'getConfig')
      // No work is chosen while the settings are unknown, so the first stage is stored incomplete
      // and its chips have to be tapped at clock-off.
      await he.clockOn('12 08:00:00', [])
      await he.open(4, '12 10:00:00')
      release()
      await pass()
      await tap('台班', '修边坡', '添加现场照片', '保存')
      await he.open(2, '12 13:00:00')
      const chips = [...document.querySelectorAll<HTMLElement>('[aria-label=工作阶段1] .chip')]
      for (const work of ['装车', '土方开挖']) chips.find((chip) => chip.textContent!.includes(work))!.click()
      await pass()
    },
    twoStages,
  ],
]

// Each case stops with the clock-off form open; the final tap and the comparison with the server's
// stages are shared.
test.each(shifts)('no hour is lost or counted twice in a shift that %s', async (_, work, stages) => {
  const he = await driver()
  await work(he)
  await he.clockOff()
  expect([he.isOnDuty(), he.stages()]).toEqual([false, stages])
})

test('stages that share a second stop the clock-off', async () => {
  const he = await driver()
  await he.clockOn('12 08:00:00')
  await he.nextStage('12 10:00:00')
  await he.open(2, '12 13:00:00')
  await tap('08:00:00', '确定')
  // The next stage starts at 10:00:00 too. Ends are inclusive, so this one second is an overlap,
  // and the later stage gets the mark.
  await he.turnTo('12 10:00:00')
  await he.clockOff()
  expect(document.querySelector('[aria-label=工作阶段2]')!.textContent).toContain('（工作时间重复）')
  expect(he.isOnDuty()).toBe(true)
})

test('a clock-off form that has waited brings its last stage up to now, and stops once', async () => {
  const he = await driver()
  await he.clockOn('12 08:00:00')
  await he.open(2, '12 10:00:00')
  // 210 seconds after the form was opened exceed the limit of 180, so the first tap refreshes the
  // end and sends nothing.
  at('12 10:03:30')
  await he.clockOff()
  expect(he.isOnDuty()).toBe(true)
  await tap('下班打卡')
  // 2 h 3 min 30 s is 2.058 hours, rounded to 2.06. The stage keeps its seconds, whereas the
  // attendance below is sent with the minute only.
  expect(he.stages()).toEqual(['08:00:00~10:03:30 2.06'])
  expect(he.sim.calls(API + 'downAttendance')).toMatchObject([{ params: { endTime: '2026-05-12 10:03:00' } }])
})

const toast = () => document.querySelector('.van-toast')!.textContent

/** The server acts, but its answer doesn't come. */
const loseAnswer = ({ sim }: Driver, path: string) =>
  sim.on(API + path, async (_, usual) => {
    await usual()
    throw new Error('Network Error')
  })

test('after a lost answer to a clock-off, the next tap finds the shift ended', async () => {
  const he = await driver()
  await he.clockOn('12 08:00:00')
  loseAnswer(he, 'downAttendance')
  await he.open(2, '12 13:00:00')
  await he.clockOff()
  expect(toast()).toBe('网络信号差，请检查!')
  await pass(2000)
  // Restores the ordinary answer. The server has already ended the shift, so it now refuses, and
  // the app must take this as the end and clear its own record.
  he.sim.on(API + 'downAttendance', (_, usual) => usual())
  await tap('下班打卡')
  expect(toast()).toBe('司机未上班')
  expect([he.isAtWorkbench(), useDigMachineStore().WorkingInfo]).toEqual([true, {}])
})

test('a refused clock-on keeps its form, and leaves no stage for the next shift', async () => {
  const he = await driver()
  he.sim.on(API + 'upAttendance', () => ({ status: -1, errmsg: '该挖机已有司机上班' }))
  await he.clockOn('12 08:00:00')
  expect([toast(), he.isAtWorkbench()]).toEqual(['该挖机已有司机上班', false])
  // A refusal on the first try proves that no shift began, so `clockOnWith` removes its note. Left
  // there, it would become the first stage of a later shift.
  expect(localStorage.getItem('work_digger_up')).toBeNull()
})

const clockOns: [string, number, (he: Driver) => Promise<unknown>][] = [
  [
    'what an earlier shift has left behind',
    841,
    async (he) => {
      // A leftover list would make `saveFirstStage` believe that the new shift already has a
      // stage.
      useDigMachineStore().stagingData = [{ selectWorkTypeId: 842 }]
      await he.clockOn('12 08:00:00')
    },
  ],
  [
    'an answer that got lost, and as corrected since',
    842,
    async (he) => {
      loseAnswer(he, 'upAttendance')
      await he.clockOn('12 08:00:00')
      await pass(2000)
      he.sim.on(API + 'upAttendance', (_, usual) => usual())
      // The second try overwrites the note with 台班. A refusal now doesn't delete it, since the
      // shift may have begun with the first try.
      await tap('台班', '上班打卡')
    },
  ],
  [
    'an answer that comes only after the form was left',
    841,
    async (he) => {
      const release = he.sim.hold(API + 'upAttendance')
      await he.clockOn('12 08:00:00')
      await he.leave()
      release()
      await pass()
    },
  ],
  [
    'an app that was killed before the answer',
    841,
    async (he) => {
      // The server begins the shift, but the promise never settles. Only the stored note can bring
      // the stage back after the reload.
      he.sim.on(API + 'upAttendance', (_, usual) => usual().then(() => new Promise(() => {})))
      await he.clockOn('12 08:00:00')
      await he.reload()
      await pass(20_000)
    },
  ],
]

test.each(['refused', 'lost'])(
  'a form that is still open once the shift has begun begins no second one: %s',
  async (outcome) => {
    const he = await driver()
    const release = he.sim.hold(API + 'upAttendance')
    await he.clockOn('12 08:00:00')
    await he.leave()
    await he.open(1, '12 08:01:00')
    release()
    await pass()
    if (outcome === 'lost') loseAnswer(he, 'upAttendance')
    // The form is already at this address, so the push inside changes nothing and the old form is
    // filled in. Its different work must not replace or join the stage that the first clock-on
    // left.
    await he.clockOn('12 08:01:00', ['台班', '修边坡'])
    expect(he.isAtWorkbench()).toBe(true)
    expect(excavatorsOf(he.sim.world).shifts[0].stages).toMatchObject([{ start_item_id: 841 }])
  },
)

test('a driver whose settings have not been read is asked for his work all the same', async () => {
  const he = await driver()
  // Without a known setting `wantsStages` asks the server, whose answer makes the empty work a
  // fault before any shift begins.
  useDigMachineStore().Mu_set_bossConfig({})
  await he.clockOn('12 08:00:00', [])
  expect([toast(), he.isOnDuty()]).toEqual(['请完善工作详情', false])
})

test.each(clockOns)('the first stage of a shift outlives %s', async (_, kind, work) => {
  const he = await driver()
  await work(he)
  expect(he.isAtWorkbench()).toBe(true)
  // The photo has to survive along with the kind of work, hence the check of `url`.
  expect(excavatorsOf(he.sim.world).shifts[0].stages).toMatchObject([
    { start_item_id: kind, url: expect.stringContaining('png') },
  ])
})

test("a refused clock-off doesn't speak of the clock-on whose answer was lost", async () => {
  const he = await driver()
  loseAnswer(he, 'upAttendance')
  // The lost answer leaves the note of the first stage behind, which must not colour how the later
  // refusal is reported.
  await he.clockOn('12 08:00:00')
  await he.leave()
  he.sim.on(API + 'downAttendance', () => ({ status: -1, errmsg: '请联系老板' }))
  await he.open(2, '12 13:00:00')
  await he.clockOff()
  expect([toast(), he.isAtWorkbench()]).toEqual(['请联系老板', false])
})

test.each(['getLoadCount', 'getUserAttendanceStatus'])(
  'a shift ends without an answer to %s',
  async (path) => {
    // Both failures are answers of a server that was reached. They don't hold up the clock-off,
    // unlike the cut connection in the test about counted loadings.
    for (const failure of [
      { status: -1, errmsg: '查询失败' },
      Object.assign(new Error('服务器出错(500)'), { reply: { code: 500 } }),
    ]) {
      const he = await driver()
      await he.clockOn('12 08:00:00')
      he.sim.on(API + path, () => Promise.reject(failure))
      await he.open(2, '12 13:00:00')
      await he.clockOff()
      expect([he.isOnDuty(), he.stages()]).toEqual([false, ['08:00:00~13:00:00 5.00']])
    }
  },
)

test('a phone whose date is wrong ends no shift, and once it is right the hours are', async () => {
  const he = await driver()
  await he.clockOn('12 08:00:00')
  he.sim.on('/api/order/latestTime', () => ({ status: 0, data: { serverTime: '2026-05-12 11:20:00' } }))
  await he.open(2, '13 11:20:00')
  await he.clockOff()
  expect(document.body.textContent).toContain('手机当前时间有误')
  expect(he.isOnDuty()).toBe(true)

  // The date goes back by a day, so the stage's end now lies ahead. The first tap corrects it and
  // the second ends the shift at 11:20:32, after the two seconds of `pass`: 3.34 hours.
  at('12 11:20:30')
  // Vue ignores a tap that is older than its button.
  addEventListener('click', (event) => Object.assign(event, { _vts: Infinity }), true)
  await pass(2000)
  await tap('下班打卡', '下班打卡')
  expect([he.isOnDuty(), he.stages()]).toEqual([false, ['08:00:00~11:20:32 3.34']])
})

test.each([
  ['a phone that is two minutes slow', () => ({ status: 0, data: { serverTime: '2026-05-12 13:02:00' } })],
  ["a server that doesn't tell the time", () => new Promise(() => {})],
])('%s keeps nobody on duty', async (_, tellTime) => {
  const he = await driver()
  await he.clockOn('12 08:00:00')
  he.sim.on('/api/order/latestTime', tellTime)
  await he.open(2, '12 13:00:00')
  await he.clockOff()
  // Gives the form time to stop waiting for a server time that never comes.
  await pass(7000)
  expect(he.isOnDuty()).toBe(false)
})

test("a shift isn't ended before its loadings are counted", async () => {
  const he = await driver()
  await he.clockOn('12 08:00:00')
  he.sim.cut(API + 'getLoadCount')
  await he.open(2, '12 13:00:00')
  await he.clockOff()
  expect([toast(), he.isOnDuty()]).toEqual(['网络信号差，请检查!', true])
  await pass(2000)
  he.sim.on(API + 'getLoadCount', () => ({ status: 0, data: { count: 7 } }))
  await tap('下班打卡')
  expect(he.sim.calls(API + 'downAttendance')).toMatchObject([{ params: { orderCount: 7 } }])
})

test('a position without an address is enough to clock on', async () => {
  const he = await driver()
  he.sim.on('GetLocationInfo', () => ({ status: 0, data: { latitude: 22.5, longitude: 113.9 } }))
  await he.clockOn('12 08:00:00')
  const position = { address: '', lat: 22.5, lng: 113.9 }
  expect(he.sim.calls(API + 'upAttendance')).toMatchObject([{ params: position }])
})

// Both limits are inclusive, a reading equal to the one at clock-on would pass, and a trailing
// point is accepted.
test.each([
  ['', '请输入码表时间'],
  ['0.00', '输入范围'],
  ['100000000', '输入范围'],
  ['99.99', '小于上班时'],
  ['100.', 'fine'],
  ['99999999.99', 'fine'],
])('after 100 at clock-on, the meter reading "%s": %s', (reading, fault) => {
  expect(meterFault(reading, '100.00') ?? 'fine').toContain(fault)
})

test("a lost answer to an overtime claim asks nothing about the next day's", async () => {
  const he = await driver()
  // Fills in and sends one claim, then returns how many have been sent so far. The second day must
  // raise this to 2, without a question left over from the first.
  const claim = async (day: number) => {
    await he.open(3, `${day} 22:00:00`)
    const [start, end] = document.querySelectorAll<HTMLElement>('.period .van-field')
    for (const [field, hour] of [
      [start, 19],
      [end, 21],
    ] as const) {
      field.click()
      await pass()
      await he.turnTo(`${day} ${hour}:00`, '确认')
    }
    const reason = document.querySelector('textarea')!
    // Vue reads a text field on its input event, so setting the value alone would go unnoticed.
    Object.assign(reason, { value: '赶工期' }).dispatchEvent(new Event('input'))
    await tap('添加现场照片', '下班打卡')
    await he.leave()
    return he.sim.calls(API + 'applyWorkOvertime').length
  }
  loseAnswer(he, 'applyWorkOvertime')
  expect([await claim(12), await claim(13)]).toEqual([1, 2])
})
