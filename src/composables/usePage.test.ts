/*
 * Drives `usePage` through a real router, with two routes shown by `RootView`. `open` mounts the
 * first and returns its `page` together with `go`, which navigates and waits until the change has
 * settled. The tests then leave and return, checking timers, query and visits from outside the
 * page.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { usePage } from './usePage'

enableAutoUnmount(afterEach)
afterEach(() => void vi.useRealTimers())

async function open() {
  let page!: ReturnType<typeof usePage>
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/', name: 'own', component: { setup: () => ((page = usePage()), () => null) } },
      { path: '/other', name: 'other', component: { render: () => null } },
    ],
  })
  const go = (address: string) => router.push(address).then(flushPromises)
  await go('/?id=1')
  mount(RootView, { global: { plugins: [router] } })
  await flushPromises()
  // Faked only after mounting, and only these two, so that `go` can still settle its navigations
  // while the test controls the timers.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  return { page, go }
}

test('timers end when the user leaves, and stay ended when he is back', async () => {
  const { page, go } = await open()
  const fired: string[] = []
  page.every(400, () => fired.push('every'))
  page.later(500, () => fired.push('soon'))
  page.later(1000, () => fired.push('too late'))
  // By 900 `every` has fired at 400 and 800, and `soon` at 500. Leaving then clears the runs due
  // at 1000 and 1200.
  vi.advanceTimersByTime(900)
  await go('/other')
  await go('/')
  vi.advanceTimersByTime(5000)
  expect(fired).toEqual(['every', 'soon', 'every'])
})

test('an answer that comes to a hidden page starts no timer', async () => {
  const { page, go } = await open()
  const action = vi.fn()
  await go('/other')
  page.later(100, action)
  vi.advanceTimersByTime(100)
  expect(action).not.toHaveBeenCalled()
  await go('/')
  page.later(100, action)
  vi.advanceTimersByTime(100)
  expect(action).toHaveBeenCalledOnce()
})

test('a hidden page keeps its query, and a return is another visit', async () => {
  const { page, go } = await open()
  const first = page.visit()
  expect(first()).toBe(true)
  await go('/other?id=2')
  // A guard taken while away holds undefined, which equals no visit number, so it stays false.
  expect([page.query.value, first(), page.visit()()]).toEqual([{ id: '1' }, false, false])
  await go('/?id=3')
  expect([page.query.value, first(), page.visit()()]).toEqual([{ id: '3' }, false, true])
})
