/*
 * Checks that an overlay covers the page while a site ticket is read by the scanner and then
 * checked by the server. A tap removes it only after 3 s without an answer. The test decides when
 * the scanner answers, and the server never does.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import WaitOverlay from '@/components/answers/WaitOverlay.vue'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import SiteOrderLink from './SiteOrderLink.vue'

afterEach(() => void vi.useRealTimers())

test('nothing can be confirmed while a site ticket is read and checked, until a tap after 3 s of silence', async () => {
  // Only the clock is faked, because `flushPromises` relies on real timers.
  vi.useFakeTimers({ toFake: ['performance'] })
  const { on } = simulate({ role: Role.placeAdmin })
  let answer!: (reply: object) => void
  on('ScanQrCode', () => new Promise((resolve) => (answer = resolve)))
  const check = vi.fn(() => new Promise(() => {}))
  on('/api/placeorder/scanMuckOrder', check)
  const routes = [{ path: '/', component: SiteOrderLink }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/')
  const link = mount(SiteOrderLink, { global: { plugins: [router] } })
  await flushPromises()

  const scan = () => link.get('button').trigger('click').then(flushPromises)
  function read() {
    answer({ status: 0, data: { content: '/g?o=T1' } })
    return flushPromises()
  }
  async function isCoveredAfterTap(milliseconds: number) {
    vi.advanceTimersByTime(milliseconds)
    await link.get('.van-overlay').trigger('click')
    return link.getComponent(WaitOverlay).props('show')
  }

  await scan()
  expect(await isCoveredAfterTap(2999)).toBe(true)
  await read()
  expect(check).toHaveBeenCalledOnce()
  // The scanner's answer has started the 3 s anew: 2999 ms after it a tap still does nothing, and
  // 1 ms later it uncovers the page.
  expect(await isCoveredAfterTap(2999)).toBe(true)
  expect(await isCoveredAfterTap(1)).toBe(false)

  await scan()
  expect(await isCoveredAfterTap(3000)).toBe(false)
  await read()
  // The user has given up the second scan, so its late answer must not start another check: the
  // count stays at one.
  expect(check).toHaveBeenCalledOnce()
})
