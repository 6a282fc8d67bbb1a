import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import OrderListPage from './OrderListPage.vue'

test.each([
  ['a card of many asks only when its end is seen', Role.siteAdmin, 'orderList', 0],
  ["a driver's trip asks at once", Role.driver, 'DriverOrderList', 1],
])('unloading reports: %s', async (_, role, name, requests) => {
  const { on, calls } = simulate({ role })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(role)
  useProjectStore().SET_SELECT_PROJECT({ id: 101, title: '滨江新城', projectConfig: {} })
  const order = { id: 1, order_sn: 'A', car_plate_number: '粤B1', status: 4 }
  on('/api/car/carCountList', () => ({ status: 0, data: [order] }))

  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/', name, component: OrderListPage }],
  })
  await router.push('/')
  const page = mount(RootView, { global: { plugins: [router] } })
  await flushPromises()
  expect(page.text()).toContain('粤B1')
  expect(calls('/api/car/unloading')).toHaveLength(requests)
})
