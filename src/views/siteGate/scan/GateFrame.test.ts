/*
 * Mounts the gate frame in the app's root view and lets the site's settings arrive in two steps,
 * as they do on a phone: an empty copy first, then one that allows automatic release. The gate has
 * to react to the second step while it is already on screen.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { dropQuestion } from '@/components/sheets/question'
import RootView from '@/shell/RootView.vue'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import GateFrame from './GateFrame.vue'

enableAutoUnmount(afterEach)
// An open question lives outside the mounted component, so it is dropped separately.
afterEach(dropQuestion)

test('a gate becomes automatic as soon as the site allows it, and asks for templates that fit', async () => {
  const { on, phone } = simulate({ role: Role.siteAdmin })
  // The key ends in the site's id, so it must match the 101 that `learn` selects.
  await phone.methods.saveData({ key: 'isDIYConfingOption_101', value: '1' } as never)
  on('/api/projectConfig/quickSelectChange', () => ({ status: 0, data: true }))
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.siteAdmin)
  const learn = (in_out: object) =>
    useProjectStore().SET_SELECT_PROJECT({ id: 101, title: '滨江新城', projectConfig: { in_out } })

  // The phone's own copy comes before the server's answer.
  learn({})
  const scan = { path: '/siteAdmin/scan', component: GateFrame, props: { range: [new Date(), new Date()] } }
  const router = createRouter({ history: createMemoryHistory(), routes: [scan] })
  await router.push('/siteAdmin/scan')
  mount(RootView, { global: { plugins: [router] }, attachTo: document.body })
  await flushPromises()
  // This comes after mounting on purpose: set earlier, it would only prove the initial state.
  learn({ automatic_release: 2 })
  await vi.waitFor(() => expect(document.body.textContent).toContain('请重新配置自定义放行规则'))
  expect(window.AppBaseConfig.fullAutoScan).toBe(true)
})
