/*
 * Ends something through a page's button and its confirmation, then expects it to vanish while the
 * next read is still held back. One case ends a driver's shift, the other leaves an excavator
 * boss.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import CurrentDiggerBoss from './joining/CurrentDiggerBoss.vue'
import ManagemodifyPage from './staff/ManagemodifyPage.vue'

// Pages are attached to the document body, where one left mounted would offer its buttons to the
// next test.
enableAutoUnmount(afterEach)

test.each([
  ['强制下班', '强制下班', '滨江新城', Role.carBoss, ManagemodifyPage, '/api/driver/driverWorkStatus'],
  ['退出', '仍要退出', '高志远', Role.diggerAdmin, CurrentDiggerBoss, '/diggerapi/digger/getUserByRoleList'],
])('what "%s" has ended is gone before the page has been read again', async (...of) => {
  const [button, confirmation, shown, role, component, path] = of
  const { hold } = simulate({ role })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(role)
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component }] })
  await router.push('/?id=3&topName=泥头车司机')
  const page = mount(RootView, { global: { plugins: [router] }, attachTo: document.body })
  await vi.waitFor(() => expect(page.text()).toContain(shown))

  // Held only once the page has shown its data, so the text can't vanish thanks to a fresh reply.
  hold(path)
  // Searches the whole document, as a dialog may lie outside the page, and takes the last match.
  const press = (text: string) =>
    [...document.querySelectorAll('button')]
      .filter((one) => one.textContent?.trim() === text)
      .pop()!
      .click()
  press(button)
  await flushPromises()
  press(confirmation)
  await vi.waitFor(() => expect(document.body.textContent).toContain(`${button}成功`))
  await flushPromises()
  expect(page.text()).not.toContain(shown)
})
