/*
 * Runs the driver's menu, truck list, clock, trip and plate logic against a simulated server.
 * `atOwnTruck` prepares most tests: it signs in as a driver, selects his truck and mounts a
 * composable on a routed page. Tests then replace answers with `on` or delay them with `hold`, to
 * show what happens when answers are late or lost. A held answer must be released before its
 * request is awaited, or the test would hang.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { createMemoryHistory, createRouter, RouterView } from 'vue-router'
import AddPlatename from '@/components/plates/editors/AddPlatename.vue'
import { usePlatePad } from '@/components/plates/keyboard/usePlatePad'
import { asker } from '@/store/asker'
import { useDriverStore } from '@/store/driver'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import DriverEditCarPlate from './home/DriverEditCarPlate.vue'
import { menuOf } from './home/menu'
import { loadTrucks, selectTruck } from './home/trucks'
import { ALL, storeChoice, storedChoices } from './trips/filters'
import { storeSitesOf, useTruckTabs } from './trips/useTruckTabs'
import { useClock } from './work/useClock'
import { useDuty } from './work/useDuty'

enableAutoUnmount(afterEach)

/** The driver has opened the truck that he drives. */
async function atOwnTruck<Parts>(use: () => Parts) {
  const sim = simulate({ role: Role.driver })
  await useUserStore().GetInfo()
  await loadTrucks()
  const driver = useDriverStore()
  // The list is sorted with his own truck first, so index 0 is the one he drives.
  selectTruck(driver.homeList[0])
  let parts!: Parts
  // The composable runs in the setup of a real route component, and the second route takes any
  // other path, so a push there unmounts it as leaving the page would.
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/', component: { setup: () => void (parts = use()), render: () => null } },
      { path: '/:all(.+)', component: { render: () => null } },
    ],
  })
  // The route must be resolved before mounting; only then does `RouterView` run the setup at once
  // and fill `parts` before they are returned.
  await router.push('/')
  mount(RouterView, { global: { plugins: [router] } })
  return { ...sim, ...parts, driver, router }
}

function useWork() {
  const { duty } = useDuty()
  return { duty, ...useClock(duty) }
}

// 考勤记录 stands in the first and third row but not in the second, where he may sign without getting
// tasks.
test.each([
  [false, false, false, '添加车队 添加车牌 扫牌上班 考勤记录 上传车贴'],
  [true, false, false, '工地签卡 添加车队 添加车牌 扫牌上班 上传车贴'],
  [true, true, true, '运输任务 工地签卡 添加车队 添加车牌 扫牌上班 考勤记录 上传车贴'],
])('signing %s, tasks %s and photos %s give the menu %s', (maySign, getsTasks, withPhoto, texts) => {
  expect(menuOf({ maySign, getsTasks, withPhoto }).map(({ text }) => text)).toEqual(texts.split(' '))
})

test('his own truck comes first, then those in use, then the idle ones, newest first', async () => {
  const { driver } = await atOwnTruck(() => ({}))
  // An empty `isWorking` and a missing one both count as idle. Those two are then ordered by
  // `update_time`, February before January.
  driver.MU_set_driverCarList([
    { id: 'old', update_time: '2024-01-01 08:00:00', isWorking: {} },
    { id: 'taken', isWorking: { driver: { id: 22 } } },
    { id: 'new', update_time: '2024-02-01 08:00:00' },
    { id: 'own', isWorking: { driver: { id: '3' } } },
  ])
  expect(driver.homeList.map(({ id }) => id)).toEqual(['own', 'taken', 'new', 'old'])
})

test('a truck that was added although the answer got lost is listed at once', async () => {
  const { on, router } = await atOwnTruck(() => ({}))
  let tries = 0
  on('/api/driver/bindCar', async (_, usual) => {
    // The server carries out the request before the error is thrown, so the truck is bound
    // although the first try looks like a failure.
    const reply = await usual()
    if (!tries++) throw new Error('Network Error')
    return reply
  })
  const sheet = mount(DriverEditCarPlate, { props: { show: true }, global: { plugins: [router] } })
  for (const tried of [1, 2]) {
    sheet.getComponent(AddPlatename).vm.$emit('plateConfirm', '粤B2K956')
    // Lets `sending` reach the child first; otherwise the wait below could pass on the value from
    // before the request.
    await nextTick()
    await vi.waitFor(() => expect(sheet.getComponent(AddPlatename).props('sending')).toBe(false))
    // The first try must already report an answer, although it failed, and the second adds one
    // more.
    expect(sheet.emitted('answered') ?? []).toHaveLength(tried)
  }
  await vi.waitFor(() => expect(document.body.textContent).toContain('该车牌已存在'))
})

test("the clock button waits for the truck's configuration", async () => {
  const { hold, duty, clock, router } = await atOwnTruck(useWork)
  const release = hold('/api/driver/workConfigByCar')
  // Not awaited yet, because its answer is held; `known` is awaited after the release.
  const known = duty.reload()
  await flushPromises()
  // While the configuration is unknown this tap must change nothing, so the path stays `/`. The
  // same tap after the release leads to the work page.
  await clock()
  expect(router.currentRoute.value.path).toBe('/')
  release()
  await known
  await clock()
  expect(router.currentRoute.value.fullPath).toBe('/driver/driverMachineWork?type=2')
})

test('the late configuration of the truck before is dropped', async () => {
  const { hold, on, duty, driver } = await atOwnTruck(useWork)
  const release = hold('/api/driver/workConfigByCar')
  // The request for the first truck stays open while the next lines choose another truck and load
  // its configuration.
  void duty.reload()
  on('/api/driver/workConfigByCar', () => ({ status: 0, workConfig: { is_photo: 0 } }))
  selectTruck(driver.homeList[2])
  await duty.reload()
  release()
  // Gives the late answer time to arrive, as the check would otherwise pass before it could
  // overwrite anything.
  await flushPromises()
  expect([driver.workConfig, driver.workingText, duty.data.value]).toEqual([
    { is_photo: 0 },
    '2',
    'elsewhere',
  ])
})

test('a clock-in whose answer was lost is found at the next tap', async () => {
  const { on, duty, clock, driver } = await atOwnTruck(useWork)
  // First the server knows of no truck at work, then it names the selected one. The tap must
  // discover that and end in `here`.
  on('/api/driver/DriverIsWorking', () => ({ status: 0, data: [] }))
  await duty.reload()
  on('/api/driver/DriverIsWorking', () => ({ status: 0, data: { car: driver.selected.car } }))
  await clock()
  await vi.waitFor(() => expect(duty.data.value).toBe('here'))
})

test.each([
  ['/api/driver/goOffWork', 'off'],
  ['/api/driver/gotoWorkInner', 'here'],
])('%s is seen at once though its answer was lost', async (url, outcome) => {
  const { on, duty, clock, driver } = await atOwnTruck(useWork)
  // To clock in he must be off duty first; the other case needs him still at work.
  if (outcome === 'here') await driver.AC_goOffWorkDriver(asker())
  on('/api/driver/workConfigByCar', () => ({ status: 0, workConfig: { is_photo: 0 } }))
  on(url, async (_, usual) => {
    // The change is made on the server and only its answer is lost, so the state has to be asked
    // for again.
    await usual()
    throw new Error('Network Error')
  })
  await duty.reload()
  // Not awaited, since it goes on only after the dialog is confirmed.
  void clock()
  // Until a dialog exists, `pop()` gives `undefined` and the click throws, which makes `waitFor`
  // try again. The last button is taken in case earlier dialogs are still in the document.
  await vi.waitFor(() => [...document.querySelectorAll<HTMLElement>('.van-dialog__confirm')].pop()!.click())
  await vi.waitFor(() => expect(duty.data.value).toBe(outcome))
})

test('who goes back while his truck is being checked has clocked in all the same', async () => {
  const { on, hold, calls, duty, clock, driver, router } = await atOwnTruck(useWork)
  await driver.AC_goOffWorkDriver(asker())
  // With `is_photo` 0 the tap asks in a dialog, instead of going to the work page as in the
  // earlier clock test.
  on('/api/driver/workConfigByCar', () => ({ status: 0, workConfig: { is_photo: 0 } }))
  await duty.reload()
  const release = hold('/api/driver/carIsWorking')
  void clock()
  await vi.waitFor(() => [...document.querySelectorAll<HTMLElement>('.van-dialog__confirm')].pop()!.click())
  // Lets the held check of the truck start before he leaves the page.
  await flushPromises()
  // Unmounts the component that runs the clock. The clock-in must still be sent, and exactly once.
  await router.push('/driver/home')
  release()
  await vi.waitFor(() => expect(calls('/api/driver/gotoWorkInner')).toHaveLength(1))
})

test.each([true, false])('the sites of the chosen days are stored only on their page: %s', async (isHere) => {
  await atOwnTruck(() => ({}))
  // The second argument tells whether the page is still open; if it is not, the stored list must
  // lack the site.
  await storeSitesOf([new Date(2000, 0), new Date()], () => isHere)
  expect(/滨江新城/.test(localStorage.getItem('projectList') ?? '')).toBe(isHere)
})

test('late released trips never stand among the deleted ones', async () => {
  const days = [new Date(2000, 0), new Date()]
  const { hold, show, deleted, released } = await atOwnTruck(() => useTruckTabs(() => days))
  const release = hold('/api/driver/carOrderList')
  // Both tabs are opened before the held answer comes, so that it arrives when the second one has
  // already been chosen.
  const both = Promise.all([show('place'), show('zd')])
  release()
  await both
  // Makes sure that the released trips did arrive; without them the next check would prove
  // nothing.
  expect(released.rows.value).not.toEqual([])
  expect(deleted.rows.value.filter(({ status }) => status !== -1)).toEqual([])
})

test("a filter's choice holds for its truck only, and not when he opens the one he drives", async () => {
  const { driver } = await atOwnTruck(() => ({}))
  const [own, other] = driver.homeList
  const site = { id: '101', text: 'A&B工地' }
  // Each row names the truck where the site is chosen, the one opened next and the choice then
  // expected. Only reopening the same truck keeps it, unless it is his own.
  for (const [chosenAt, opened, entry] of [
    [other, other, site],
    [other, driver.homeList[2], ALL],
    [own, own, ALL],
  ] as const) {
    selectTruck(chosenAt)
    storeChoice('projectId', site)
    selectTruck(opened)
    expect(storedChoices().projectId).toEqual(entry)
  }
})

test('after 临 only digits can be typed, also at the next opening, until a province is chosen', () => {
  // One pad serves both provinces, so 京 also has to undo what 临 left behind.
  const { begin, select, keyboard } = usePlatePad({ keepsTemporary: true })
  const takesLettersAfter = (province: string) => {
    begin()
    select(0)
    keyboard.value.onType(province)
    // Begins anew as for the next opening; the restriction must come from the province typed
    // before.
    begin()
    select(2)
    return !keyboard.value.off?.includes('A')
  }
  expect(['临', '京'].map(takesLettersAfter)).toEqual([false, true])
})
