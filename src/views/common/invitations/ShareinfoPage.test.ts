import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import ShareinfoPage from './ShareinfoPage.vue'

test.each([
  ['13800000001', ['13800000001']],
  [' 13800000001 ', ['13800000001']],
  ['*#06#', []],
  ['**21*13900000000#', []],
  ['10086', []],
  [undefined, []],
])('of a link with the number "%s" the phone dials %j', async (mobile, dialled) => {
  const { calls } = simulate({ role: Role.driver })
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/', component: ShareinfoPage }],
  })
  await router.push({ path: '/', query: { mobile } })
  const page = mount(ShareinfoPage, { global: { plugins: [router] } })
  await page.get('button').trigger('click')
  await flushPromises()
  expect(calls('call').map(({ params }) => params)).toEqual(dialled.map((mobile) => ({ mobile })))
})
