/*
 * Runs parts of the workbench against a simulated platform and a fake clock. Each test signs in a
 * driver, puts him on duty if it needs a shift, and mounts a small page in the real document,
 * because tap searches there for its buttons. Time moves only through pass or a jump of the system
 * time, so the order of taps, answers and waits is part of what is tested.
 */
import { enableAutoUnmount, mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { h, type VNode } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useDigMachineStore } from '@/store/digMachine'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { sleep, timeText } from '@/utils/time'
import { simulate } from '../../../../sim/testPlatform'
import { useBossConfig } from '../useBossConfig'
import { LOADING_ENTRY, useLoadingPhoto } from './useLoadingPhoto'
import { useWaitingLoadings } from './useWaitingLoadings'
import WaitingLoadings from './WaitingLoadings.vue'

// Months count from 0, so 4 is May. At ten in the morning, a shift begun 23 hours earlier lies on
// the previous day.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 4, 12, 10) }))
enableAutoUnmount(afterEach)
afterEach(() => void vi.useRealTimers())

/**
 * The async variant also lets promises settle between timers, which the chains of requests need.
 */
const pass = (seconds = 0.1) => vi.advanceTimersByTimeAsync(seconds * 1000)

async function tap(text: string) {
  const buttons = [...document.querySelectorAll('button')]
  // A button without an aria-label adds the text "null" to the search, which does no harm here. If
  // no button matches, the click throws and the test fails.
  buttons.find((one) => `${one.getAttribute('aria-label')}${one.textContent}`.includes(text))!.click()
  await pass()
}

/** A driver on his machine. */
async function driver() {
  const sim = simulate({ role: Role.diggerDriver })
  // Time moves on while GetInfo is pending, so an answer that waits for a timer can arrive.
  await Promise.all([useUserStore().GetInfo(), pass()])
  useUserStore().SET_SELECTED_ROLE(Role.diggerDriver)
  const store = useDigMachineStore()
  store.MU_DIGGER_INFO({ id: 1, digger_id: 701, project_id_FK: 105, buildingproject_related: { id: 105 } })
  return { sim, store }
}

/** A page with a part of the workbench. */
async function open(setup: () => () => VNode) {
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/', name: 'workbench', component: { setup } },
      { path: LOADING_ENTRY, name: 'entry', component: { render: () => null } },
    ],
  })
  await router.push('/')
  mount(RootView, { global: { plugins: [router] }, attachTo: document.body })
  await pass()
  return router
}

function photoButton() {
  const takePhoto = useLoadingPhoto(useBossConfig())
  return () => h('button', { onClick: takePhoto }, '装车拍照')
}

test('after a lost answer a release is linked to the same loading, unless that has one now', async () => {
  const { sim } = await driver()
  const loadings = Array.from({ length: 11 }, (_, i) => ({ id: i + 1 }))
  sim.on('/diggerapi/digger/getLoadingNotRelated', (query) => {
    const start = 10 * ((query as { page: number }).page - 1)
    return { status: 0, data: { data: loadings.slice(start, start + 10), last_page: 2 } }
  })
  const tries: unknown[] = []
  sim.on('/diggerapi/digger/orderRelatedLoading', (link) => {
    tries.push((link as { loadingId: number }).loadingId)
    // The second try takes effect although its answer is lost: loading 11 leaves the list and page
    // 2 becomes empty.
    if (tries.length === 2) loadings.pop()
    return new Promise(() => {})
  })
  await open(() => {
    const waiting = useWaitingLoadings()
    void waiting.reload()
    return () => h(WaitingLoadings, { waiting })
  })

  // Every three minutes the lists are read anew: here during the first try.
  await pass(170)
  // Nine steps lead from loading 1 to 10, and the tenth turns to page 2, where 11 stands alone.
  for (let i = 0; i < 10; i++) await tap('下一单')
  for (let i = 0; i < 3; i++) {
    await tap('时间：')
    await tap('关联')
    await pass(25)
  }
  // The second try keeps 11. The third finds page 2 empty and falls back to the last loading of
  // page 1, which is 10.
  expect(tries).toEqual([11, 11, 10])
})

test.each([
  ['ends', 0, '/'],
  ['goes on, because the phone is a day ahead,', 24, LOADING_ENTRY],
])('on a weak signal a forgotten shift %s while the driver takes a photo', async (_, hoursAhead, path) => {
  const { sim, store } = await driver()
  store.MU_SET_WORKING({ id: 88, diggerId: 701, start_time: timeText(dayjs().subtract(23, 'hour')) })
  // With 24 hours ahead, the server's time lies one hour before the start of the shift, so the
  // shift is not old by that clock.
  const serverTime = timeText(dayjs().subtract(hoursAhead, 'hour'))
  // Three seconds outlast the 1.5 that begin waits, so the camera opens before the server's time
  // is known.
  sim.on('/api/order/latestTime', () => sleep(3000).then(() => ({ status: 0, data: { serverTime } })))
  // Keeps the driver in the camera until release, by which time the late answer has arrived.
  const release = sim.hold('pickPhoto')
  const { currentRoute } = await open(photoButton)

  await tap('装车拍照')
  await pass(1.5)
  expect(sim.calls('pickPhoto')).toHaveLength(1)
  await pass(3)
  release()
  await pass()
  expect(currentRoute.value.path).toBe(path)
})

test.each([
  ['no loading goes into a shift that the boss has ended', 15, 'fine', 0],
  ['no loading goes into a shift that the boss has ended', 24, 'fine', 0],
  ['loadings go on without a network', 15, 'off', 1],
] as const)('after the phone has slept on the workbench, %s: %i hours', async (_, hours, network, photos) => {
  const { sim, store } = await driver()
  store.MU_SET_WORKING({ id: 88, diggerId: 701, start_time: timeText() })
  await open(photoButton)

  sim.on('/diggerapi/digger/getUserAttendanceStatus', () => ({ status: 0, data: null }))
  sim.world.phone.network = network
  // Only the clock jumps and no timer fires, as on a sleeping phone. Both 15 and 24 hours exceed
  // the hour after which the shift is looked up again.
  vi.setSystemTime(dayjs().add(hours, 'hour').toDate())
  await tap('装车拍照')
  await pass(2)
  expect(sim.calls('pickPhoto')).toHaveLength(photos)
  // A shift that the boss has ended, or that goes on offline, must not be clocked off from here.
  expect(sim.calls('/diggerapi/digger/downAttendance')).toEqual([])
})
