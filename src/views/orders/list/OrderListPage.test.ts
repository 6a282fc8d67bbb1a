/*
 * Runs the order list page inside the app's root view against a simulated server, to check when it
 * sends requests and when it offers the modify button. `openList` signs in, picks a role and a
 * site, and shows one old order. The tests then hold back, fail or change the answer about the
 * boss's limit. That limit governs the button: until it is known, no order may be modified.
 */
import { flushPromises, mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import OrderListPage from './OrderListPage.vue'

// Runs after a failed test too, so that faked timers don't leak into the next one.
afterEach(() => void vi.useRealTimers())

/** The list of a single order, which left the site ten days ago. */
async function openList(role: Role, name: string, answers: Record<string, () => unknown> = {}) {
  const platform = simulate({ role })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(role)
  const project = useProjectStore()
  project.SET_SELECT_PROJECT({ id: 101, title: '滨江新城', projectConfig: {} })
  // The page asks for a limit only if the site's creator has an id; without one it would offer the
  // button at once.
  project.MU_set_create_user({ id: 1 })
  // Ten days is beyond the limit of three used below, so a limit that applies does hide the
  // button.
  const finish_time = dayjs().subtract(10, 'day').format('YYYY-MM-DD 08:00:00')
  const order = { id: 1, order_sn: 'A', car_plate_number: '粤B1', status: 4, finish_time }
  platform.on('/api/car/carCountList', () => ({ status: 0, data: [order] }))
  for (const [path, answer] of Object.entries(answers)) platform.on(path, answer)

  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/', name, component: OrderListPage },
      { path: '/other', component: { render: () => null } },
    ],
  })
  await router.push('/')
  const page = mount(RootView, { global: { plugins: [router] } })
  await flushPromises()
  expect(page.text()).toContain('粤B1')
  return { ...platform, page, go: (address: string) => router.push(address).then(flushPromises) }
}

test.each([
  ['a card of many asks only when its end is seen', Role.siteAdmin, 'orderList', 0],
  ["a driver's trip asks at once", Role.driver, 'DriverOrderList', 1],
])('unloading reports: %s', async (_, role, name, requests) => {
  const { calls } = await openList(role, name)
  expect(calls('/api/car/unloading')).toHaveLength(requests)
})

/**
 * Both values matter: `limitModifyTime` is ignored unless `limitModify` is on.
 */
const limit = { limitModify: true, limitModifyTime: 3 }

test.each<[string, object, number[], boolean]>([
  ['his boss limits nobody', {}, [], true],
  ['his boss limits others', limit, [5], true],
  ['his boss limits him', limit, [4], false],
])('an administrator may change an old order after a restart: %s', async (_, authority, ids, mayChange) => {
  // Holds the boss's answer back until the test calls it, so the page can be seen before the limit
  // is known.
  let tell = () => {}
  const { page } = await openList(Role.siteAdmin, 'orderList', {
    '/api/user/getConfig': () =>
      new Promise((resolve) => (tell = () => resolve({ status: 0, data: { authority } }))),
    '/api/user/getSpecialUser': () => ({ status: 0, data: { ids } }),
  })
  expect(page.text()).not.toContain('修改工单')
  tell()
  await flushPromises()
  expect(page.text().includes('修改工单')).toBe(mayChange)
  // The gate's calendar begins so at each showing, and on a weak network it learns no more.
  useUserStore().SET_MODIFY_BTN({ bool: false, limitModifyTime: 0 })
  await flushPromises()
  expect(page.text().includes('修改工单')).toBe(mayChange)
})

test.each([
  ['an answer', { status: 0, data: {} }, true],
  ['a refusal', { status: -1, errmsg: '无权限' }, false],
])('on a lost network the limit is asked for every 3 s of a visit, until %s', async (_, reply, mayChange) => {
  // Throws instead of returning an error status: a lost connection is repeated, while a refusal is
  // an answer and ends the repeats.
  const ask = vi.fn((): unknown => {
    throw new Error('Network Error')
  })
  const { page, go } = await openList(Role.siteAdmin, 'orderList', { '/api/user/getConfig': ask })
  // Just these two are faked; the clock stays real, so the order remains ten days old.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  async function requestsIn(milliseconds: number) {
    ask.mockClear()
    await vi.advanceTimersByTimeAsync(milliseconds)
    return ask.mock.calls.length
  }

  await go('/?workType=1')
  await go('/?workType=2')
  // Repeats fall at 3 s and 6 s, which makes two in 7 s. The earlier visits' chains have ended, or
  // there would be more.
  expect(await requestsIn(7000)).toBe(2)
  await go('/other')
  // Leaving the page stops the repeats.
  expect(await requestsIn(7000)).toBe(0)
  await go('/')
  expect(page.text()).not.toContain('修改工单')
  ask.mockReturnValue(reply)
  // The repeat at 3 s gets its reply, so none follows at 6 s. After a refusal the limit is still
  // unknown and the button stays hidden.
  expect(await requestsIn(7000)).toBe(1)
  expect(page.text().includes('修改工单')).toBe(mayChange)
})
