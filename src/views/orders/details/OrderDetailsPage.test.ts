/*
 * Mounts the details page for a site boss on a simulated platform and reads the buttons in its
 * footer, once for a truck that has left and once for one that hasn't.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import OrderDetailsPage from './OrderDetailsPage.vue'

test.each([
  ['has left', '2024-05-01 10:00:00', ['AI检测分析']],
  ['is still on its site', undefined, undefined],
])('a site boss opens the order of a truck that %s: the bar offers %j', async (_, finish_time, offered) => {
  const { on } = simulate({ role: Role.siteBoss })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.siteBoss)
  const order = { id: 1, order_sn: 'A', car_plate_number: '粤B1', finish_time }
  on('/api/car/carCountList', () => ({ status: 0, data: [order] }))
  const routes = [{ path: '/', component: OrderDetailsPage }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  // Navigation is finished before mounting, so the page finds `sn` in its query from the start.
  await router.push('/?sn=A')
  const page = mount(OrderDetailsPage, { global: { plugins: [router] } })
  await flushPromises()
  expect(page.text()).toContain('粤B1')
  const bar = page.findAll('footer').map((footer) => footer.findAll('button').map((button) => button.text()))
  // `bar` has one list of buttons per footer. Without a footer `bar[0]` is undefined, which is
  // what the second row expects.
  expect(bar[0]).toEqual(offered)
})
