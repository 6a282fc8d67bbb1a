import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import CarHailingWhitePage from './CarHailingWhitePage.vue'
import ChangeCarBoss from './ChangeCarBoss.vue'

test('a boss who was added although the answer got lost is listed once the next try is refused', async () => {
  const { on, calls } = simulate({ role: Role.siteBoss })
  let tries = 0
  on('/truckapi/project/whitelistsave', async (_, usual) => {
    const reply = await usual()
    if (!tries++) throw new Error('Network Error')
    return reply
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
  await router.push('/')
  const page = mount(CarHailingWhitePage, { global: { plugins: [router] } })
  await vi.waitFor(() => expect(page.text()).toContain('黄志强'))
  for (const times of [1, 2]) {
    expect(page.text()).not.toContain('冯军')
    page.getComponent(ChangeCarBoss).vm.$emit('addUser', { userId: 24 })
    await vi.waitFor(() => expect(calls('/truckapi/project/whitelistsave')).toHaveLength(times))
  }
  await vi.waitFor(() => expect(page.text()).toContain('冯军'))
})
