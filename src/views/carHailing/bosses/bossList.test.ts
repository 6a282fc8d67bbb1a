/*
 * Tests the whitelist page when a save succeeds but its answer is lost. The first attempt stores
 * the boss and then fails; the second brings up a dialog, and cancelling it must leave the boss
 * listed without a second save.
 */
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import CarHailingWhitePage from './CarHailingWhitePage.vue'
import ChangeCarBoss from './ChangeCarBoss.vue'

test('a boss who was added although the answer got lost is listed before he is added twice', async () => {
  const { on, calls } = simulate({ role: Role.siteBoss })
  on('/truckapi/project/whitelistsave', async (_, usual) => {
    // The usual handler runs first, so the boss is stored before the error reaches the page.
    await usual()
    throw new Error('Network Error')
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
  await router.push('/')
  const page = mount(CarHailingWhitePage, { global: { plugins: [router] } })
  await vi.waitFor(() => expect(page.text()).toContain('黄志强'))
  const add = () => page.getComponent(ChangeCarBoss).props('onAddUser')({ userId: 24 })
  await add()
  expect(page.text()).not.toContain('冯军')

  // Not awaited here, because this attempt finishes only after the dialog is answered.
  const secondTry = add()
  const answer = await vi.waitUntil(() =>
    [...document.querySelectorAll<HTMLElement>('.van-dialog button')].find(
      (one) => one.textContent === '取消',
    ),
  )
  answer.click()
  await secondTry
  await vi.waitFor(() => expect(page.text()).toContain('冯军'))
  expect(calls('/truckapi/project/whitelistsave')).toHaveLength(1)
})
