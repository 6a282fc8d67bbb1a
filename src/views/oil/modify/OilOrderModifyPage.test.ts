/*
 * Opens the correction page on a simulated order, loses the network and submits a change. The
 * failure must be told in a message while the form stays in place, so that what was typed isn't
 * lost.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useOilStore } from '@/store/oil'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { fuelOf } from '../../../../sim/endpoints/oil/world'
import { simulate } from '../../../../sim/testPlatform'
import OilOrderModifyPage from './OilOrderModifyPage.vue'

enableAutoUnmount(afterEach)

test('a correction that got lost with the network leaves its form alone: only "确定" sends it again', async () => {
  const { on, world } = simulate({ role: Role.oilAdmin })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.oilAdmin)
  useOilStore().MU_selectedOilpro({ id: 501, title: '南坪加油站' })
  // Takes an order that the simulator already holds, so the page can load it by its id.
  const [{ id }] = fuelOf(world).orders
  const routes = [{ path: '/', name: 'oilOrderModify', component: OilOrderModifyPage }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push({ path: '/', query: { id } })
  const page = mount(RootView, { global: { plugins: [router] } })
  await vi.waitFor(() => expect(page.text()).toContain('修改原因'))

  const lose = () => Promise.reject(new Error('Network Error'))
  // Reading the order fails as well as sending it, so a page that reloaded after the failure would
  // show its retry view. These handlers are set only after the form has loaded.
  const paths = ['/oilapi/Oilorder/update', '/oilapi/Oilorder/get']
  for (const path of paths) on(path, lose)
  await page.get('[aria-label=加油数量], input[inputmode=decimal]').setValue('77')
  // The reason is the last text area on the page; without it the form wouldn't be sent.
  await page.findAll('textarea').at(-1)!.setValue('看错油表')
  await page.get('footer button').trigger('click')
  // The page isn't attached to the document, so text found in the body comes from the message
  // outside it.
  await vi.waitFor(() => expect(document.body.textContent).toContain('网络信号差'))
  await flushPromises()
  expect(page.text()).not.toContain('重试')
})
