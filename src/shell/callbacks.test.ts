/*
 * Drives the installed callbacks as the browser and the native app would, with `pageshow` events
 * and `BecomeActive`, and watches what follows. The first test queues work for two addresses
 * before the role work is loaded; the second moves the date between wakes and counts how often the
 * page reads its data.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { onShown } from '@/composables/onShown'
import { simulate } from '../../sim/testPlatform'
import { installCallbacks } from './callbacks'
import RootView from './RootView.vue'
import { fetchRoleWork, withRoleWork } from './withRoleWork'
import { makeRouter } from './router'

test('a hidden scan is never taken into a form that was opened while the role work was on its way', async () => {
  const { calls } = simulate()
  installCallbacks(makeRouter())
  const showAt = (path: string) => {
    window.location.hash = path
    window.dispatchEvent(new Event('pageshow'))
  }

  showAt('/siteAdmin/home')
  showAt('/siteAdmin/scanOut')
  void fetchRoleWork()
  // Calls wait in order, so this promise resolves after both `pageshow` calls have run. The first
  // of them kept the home's address, which no longer matches, so one `getData` remains.
  await new Promise(withRoleWork)
  expect(calls('getData')).toMatchObject([{ params: { key: 'ios_plate' } }])
})

test('a home is read again when the phone wakes on another day, and no form is', async () => {
  const read = vi.fn()
  const page = { setup: () => onShown(read), render: () => 'page' }
  const routes = ['/siteAdmin/home', '/siteAdmin/scanOut'].map((path) => ({
    path,
    name: path,
    component: page,
  }))
  const router = createRouter({ history: createMemoryHistory(), routes })
  installCallbacks(router)
  const app = mount(RootView, { global: { plugins: [router] } })
  async function wakeOn(day: string, path: string) {
    await router.push(path)
    await nextTick()
    read.mockClear()
    // Only the date is faked: `flushPromises` still needs real timers.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${day}T07:00`) })
    ;(window as unknown as { BecomeActive(): void }).BecomeActive()
    await flushPromises()
    expect(app.text()).toBe('page')
    return read.mock.calls.length
  }

  expect(await wakeOn('2026-03-01', '/siteAdmin/home')).toBe(1)
  expect(await wakeOn('2026-03-01', '/siteAdmin/home')).toBe(0)
  // The date is new here, but `wake` passes over a path that doesn't end in `/home`.
  expect(await wakeOn('2026-03-02', '/siteAdmin/scanOut')).toBe(0)
  vi.useRealTimers()
})
