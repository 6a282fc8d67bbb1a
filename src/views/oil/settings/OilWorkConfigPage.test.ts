/*
 * Checks how the boss's two switches, for price changes and stock changes, behave while readings
 * and savings overlap or fail. `openPage` signs a boss in on a simulated platform, holds back the
 * reading of the configuration and mounts the page; `openLoaded` goes on until the switches are
 * shown. The tests then tap, delay or refuse requests, and compare what the switches show with
 * what was sent.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import type { StationSwitches } from '@/api/endpoints/oil'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import OilWorkConfigPage from './OilWorkConfigPage.vue'

enableAutoUnmount(afterEach)

const READ = '/api/user/getInfoByMobile'
const SAVE = '/api/user/updateUser'

/** A boss who lets his attendants change the stock, but not the prices. */
async function openPage() {
  const platform = simulate({ role: Role.oilBoss })
  const user = useUserStore()
  await user.GetInfo()
  await user.SetSelectRole(Role.oilBoss)
  const config: StationSwitches = { switch_oil_fee_hike: 0, switch_oil_inventory: 1 }
  // The person is changed in the simulated platform, not in the store, so the page has to fetch
  // these values: 0 and 1 appear as off and on.
  Object.assign(
    platform.world.people.find(({ id }) => id === user.info.id)!,
    { config },
  )

  // Must come before mounting, or the page's own reading could be answered before a test has seen
  // the state without switches.
  const release = platform.hold(READ)
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/', component: OilWorkConfigPage }],
  })
  await router.push('/')
  const page = mount(OilWorkConfigPage, { global: { plugins: [router] } })
  const switches = () => page.findAll('[role=switch]')
  return {
    ...platform,
    user,
    release,
    isOn: () => switches().map((one) => one.attributes('aria-checked') === 'true'),
    tap: (place: number) => switches()[place].trigger('click'),
    // One pair for each save, in the order of the switches. The list is built anew on each call,
    // so `pop` in a test removes nothing from the record.
    sent: () =>
      platform.calls(SAVE).map(({ params }) => {
        const { config } = params as { config: StationSwitches }
        return [config.switch_oil_fee_hike, config.switch_oil_inventory]
      }),
  }
}

async function openLoaded() {
  const it = await openPage()
  it.release()
  await vi.waitFor(() => expect(it.isOn()).toEqual([false, true]))
  return it
}

test('no switch can be turned before the configuration has come', async () => {
  const { isOn, release } = await openPage()
  await flushPromises()
  expect(isOn()).toEqual([])
  release()
  await vi.waitFor(() => expect(isOn()).toEqual([false, true]))
})

test('a configuration that was asked for earlier and comes late puts nothing back', async () => {
  const { user, tap, isOn, sent } = await openLoaded()
  await tap(1)
  await vi.waitFor(() => expect(sent()).toEqual([[0, 0]]))
  // Imitates the late answer by putting the old values into the store after the save. The second
  // switch must stay off, and the next tap must send [1, 0]; [1, 1] would mean that the old value
  // had come back.
  user.mu_set_user_config({ switch_oil_fee_hike: 0, switch_oil_inventory: 1 })
  await flushPromises()
  expect(isOn()).toEqual([false, false])
  await tap(0)
  await vi.waitFor(() => expect(sent().slice(1)).toEqual([[1, 0]]))
})

test('two quick taps end with both switches as tapped', async () => {
  const { hold, tap, isOn, sent } = await openLoaded()
  // The first save is still waiting when the second tap comes. Each save carries both values, so
  // the last one must be [1, 0], or it would undo the first tap.
  const release = hold(SAVE)
  await tap(0)
  await tap(1)
  expect(isOn()).toEqual([true, false])
  release()
  await vi.waitFor(() => expect(sent()).toHaveLength(2))
  await flushPromises()
  expect([sent().pop(), isOn()]).toEqual([
    [1, 0],
    [true, false],
  ])
})

test('a failure puts only its own switch back', async () => {
  const { on, tap, isOn, sent } = await openLoaded()
  let isFirst = true
  on(SAVE, (_sent, usual) => {
    // Only the first save is refused. From [0, 1], the first switch returns to 0 while the second
    // keeps its new 0, so both end off and the last save must say [0, 0].
    const reply = isFirst ? { status: -1, errmsg: '无权修改' } : usual()
    isFirst = false
    return reply
  })
  await tap(0)
  await tap(1)
  await vi.waitFor(() => expect(isOn()).toEqual([false, false]))
  await vi.waitFor(() => expect(sent().pop()).toEqual([0, 0]))
})
