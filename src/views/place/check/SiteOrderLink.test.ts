import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import WaitOverlay from '@/components/answers/WaitOverlay.vue'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import SiteOrderLink from './SiteOrderLink.vue'

test('nothing can be confirmed while the phone reads a site ticket, until the user taps', async () => {
  const { on, calls } = simulate({ role: Role.placeAdmin })
  let answer = (_reply: object) => {}
  const answered = new Promise((resolve) => (answer = resolve))
  on('ScanQrCode', () => answered)
  const routes = [{ path: '/', component: SiteOrderLink }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/')
  const link = mount(SiteOrderLink, { global: { plugins: [router] } })
  const overlay = link.getComponent(WaitOverlay)
  await flushPromises()

  await link.get('button').trigger('click')
  expect(overlay.props('show')).toBe(true)
  await link.get('.van-overlay').trigger('click')
  expect(overlay.props('show')).toBe(false)
  answer({ status: 0, data: { content: '/g?o=T1' } })
  await flushPromises()
  expect(calls('/api/placeorder/scanMuckOrder')).toEqual([])
})
