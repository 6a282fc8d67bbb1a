/*
 * Starts the router with its guards and callbacks against a simulated phone that names its user at
 * once, late or never, and checks which page is open in the end. Time is faked, so `pass` moves
 * the phone's answers and the guards' timers together. The guards keep the last asked page and the
 * owner in module variables, which `start` doesn't reset.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../sim/testPlatform'
import { installCallbacks } from './callbacks'
import { installGuards } from './guards'
import { obstacle } from './obstacle'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
const page = { render: () => null }

/** A start of the app at this address. */
async function start(path: string, late: number | 'never', role: number | undefined = Role.siteAdmin) {
  const sim = simulate({ role, late: { GetApplyTokenInfo: late } })
  localStorage.setItem('selectedRole', String(Role.siteAdmin))
  const router = createRouter({
    history: createMemoryHistory(),
    routes: ['home', 'orders', 'userCenter'].map((name) => ({ path: `/${name}`, name, component: page })),
  })
  installGuards(router)
  installCallbacks(router)
  // Not awaited: the navigation may hang on the phone's answer, which comes only as `pass` moves
  // the clock.
  void router.push(path).catch(() => {})
  await pass(0.1)
  return { ...sim, router, user: useUserStore(), at: () => router.currentRoute.value.name }
}

test.each([4, 12, 60])(
  'a phone that names its user after %i s opens the page that was asked for',
  async (late) => {
    const { at, user, calls } = await start('/orders', late * 1000)
    await pass(9.5)
    // By now 9.6 s have passed. An answer due after 4 s has opened the page already, while for 12
    // s and 60 s the guard has given up waiting and offers a retry.
    if (late > 9) expect(obstacle.value).toMatchObject({ text: '手机没有响应，请稍候', button: '重试' })
    await pass(late)
    expect([at(), user.info.id, obstacle.value]).toEqual(['orders', 4, null])
    expect(calls('needLogin')).toEqual([])
  },
)

test('a late answer opens only the page that was asked for last', async () => {
  const { at, router } = await start('/userCenter', 12_000)
  void router.push('/orders')
  await pass(9.5)
  expect(at()).toBe('userCenter')
  // This replaces `/orders` as the page asked for last, so the answer due later must lead here.
  void router.push('/home')
  await pass(30)
  expect(at()).toBe('home')
})

test('a phone that stays silent is asked again at a tap', async () => {
  const { at, world } = await start('/orders', 'never')
  await pass(60)
  // The phone answers without delay from here on, but nothing asks it until the obstacle's button
  // repeats the navigation.
  world.phone.late = {}
  obstacle.value!.act()
  await pass(1)
  expect(at()).toBe('orders')
})

test('a login opens the page that was refused, however late the phone names the user', async () => {
  const { at, world, phone } = await start('/orders', 0, 0)
  expect(obstacle.value).toMatchObject({ text: '请先登录' })
  world.phone.user = world.people.find(({ id }) => id === 4)!
  // The login's own question takes 15 s, so the page opens through the watcher on the confirmed
  // user, not through a waiting navigation.
  world.phone.late = { GetApplyTokenInfo: 15_000 }
  phone.receive({ callback: { name: 'loginSuccess', args: [] } })
  await pass(20)
  expect(at()).toBe('orders')
})

test.each([Role.siteBoss, Role.carBoss])(
  'after a restart role %i sees whose site he looks at, and whom his invitations name',
  async (role) => {
    // Only the id survives a restart. `refresh` reads the site when the title is missing, and does
    // so in a timer after a page that isn't public, hence the move to `/orders` and the wait.
    localStorage.setItem('Project.Selected.id', '101')
    const { router, user, world } = await start('/userCenter', 0)
    await user.SetSelectRole(role)
    void router.push('/orders')
    await pass(1)
    const [{ title, create_user }] = world.sites
    expect(useProjectStore().Selected).toMatchObject({ id: 101, title, create_user })
  },
)

test.each([
  ['signed out', null, 0],
  ['been followed by another', 21, 21],
])('a late answer never brings back a user who has %s meanwhile', async (_name, next, expected) => {
  const { user, world, phone } = await start('/userCenter', 2500)
  void user.GetInfo({ silent: true }).catch(() => {})
  // After 2 s of 2.5 the answer is still on its way when the user is cleared.
  await pass(2)
  user.CLEAR_INFO()
  world.phone.late = {}
  world.phone.user = next ? { id: next, token: 'next' } : null
  if (next) phone.receive({ callback: { name: 'loginSuccess', args: [] } })
  await pass(60)
  expect(user.info.id).toBe(expected)
})

test.each([
  ['/userCenter', '#/userCenter'],
  ['/orders', '#/'],
])('a page left open at %s is loaded anew for the next user at %s', async (path, address) => {
  const { world, phone } = await start(path, 0)
  // The router has a memory history, so this address changes only when `reopen` writes it. The
  // public `/userCenter` is kept for the next user; `/orders` gives way to the root.
  window.location.hash = '#/left'
  world.phone.user = { id: 21, token: 'next' }
  phone.receive({ callback: { name: 'loginSuccess', args: [] } })
  await pass(1)
  expect(window.location.hash).toBe(address)
})
