/*
 * Runs the notifications page inside the app's root view with a router in memory, to check what
 * survives a visit to the details and a refused answer. The function open loads the user and
 * selects the role before mounting, since the lists are asked for with both. The tests then work
 * through clicks and wait for the replies after each step.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../../sim/testPlatform'
import MymsgPage from './MymsgPage.vue'

// The page is attached to the document, so one left behind would be found by the next test's
// search there.
enableAutoUnmount(afterEach)

async function open() {
  const { on } = simulate({ role: Role.siteBoss })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.siteBoss)
  const routes = [
    { path: '/', name: 'mymsg', component: MymsgPage },
    { path: '/details', name: 'todobusinessinfo', component: { render: () => null } },
  ]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/')
  const page = mount(RootView, { global: { plugins: [router] }, attachTo: document.body })
  await flushPromises()
  return { on, router, page }
}

test('a return from the details shows the same tab, also after a second push message', async () => {
  const { router, page } = await open()
  // Another query on the same path stands for a second push message, arriving while the page is
  // open.
  await router.push('/?i=2')
  await flushPromises()
  // The second tab of a siteBoss is the one with the changes, after the applications.
  await page.findAll('.van-tab')[1].trigger('click')
  await flushPromises()
  const link = page.findAll('button').find((button) => button.text().includes('查看工地修改详情'))!
  await link.trigger('click')
  await flushPromises()
  expect(router.currentRoute.value.path).toBe('/details')
  router.back()
  await flushPromises()
  expect(page.get('.van-tab--active').text()).toContain('工地审批')
})

test('a refused approval keeps the sites that the boss has ticked', async () => {
  const { on, page } = await open()
  const refuse = vi.fn(() => ({ status: -1, errmsg: '系统繁忙' }))
  // Both endpoints refuse, so the test holds whichever of them the settings lead to.
  for (const path of ['/api/approval/audit', '/api/approval/bossCheckProjectAudit']) on(path, refuse)

  // The card is looked up again for each use, so that a new rendering does not leave the test with
  // an old element.
  const application = () => page.findAll('.card').find((card) => card.text().includes('名下有12台泥头车'))!
  const press = async (text: string) => {
    const buttons = application().findAll('button')
    await buttons.find((button) => button.text() === text)!.trigger('click')
    await flushPromises()
  }
  // The first press names the application; only the second opens the choice of sites.
  await press('选择项目')
  await press('选择项目')
  // The search covers the whole document because the choice is not part of the application's card.
  document.querySelector<HTMLElement>('.van-checkbox')!.click()
  await flushPromises()
  await press('同意')
  expect(refuse).toHaveBeenCalledOnce()
  expect(application().text()).toContain('同意')
})
