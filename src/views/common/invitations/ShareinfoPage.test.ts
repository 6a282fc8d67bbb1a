/*
 * Opens the invitation page with a query and presses its buttons: the first dials the number in
 * the link, the second sends the application. The platform's recorded calls show what was dialled
 * or sent.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter, type LocationQueryRaw } from 'vue-router'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import ShareinfoPage from './ShareinfoPage.vue'

async function open(query: LocationQueryRaw) {
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/', component: ShareinfoPage }],
  })
  await router.push({ path: '/', query })
  const page = mount(ShareinfoPage, { global: { plugins: [router] } })
  await flushPromises()
  const confirm = page.findAll('button')[1]
  const isLocked = () => confirm.attributes('disabled') !== undefined

  // Waits for the button to unlock before the click and for its loading class to go afterwards, so
  // the caller finds the request finished.
  async function accept() {
    await vi.waitFor(() => expect(isLocked()).toBe(false))
    await confirm.trigger('click')
    await vi.waitFor(() => expect(confirm.classes()).not.toContain('van-button--loading'))
  }
  return { page, router, isLocked, accept }
}

// Spaces around a mobile number are trimmed. Service codes, short numbers and a missing number
// lead to no call at all.
test.each([
  ['13800000001', ['13800000001']],
  [' 13800000001 ', ['13800000001']],
  ['*#06#', []],
  ['**21*13900000000#', []],
  ['10086', []],
  [undefined, []],
])('of a link with the number "%s" the phone dials %j', async (mobile, dialled) => {
  const { calls } = simulate({ role: Role.driver })
  const { page } = await open({ mobile })
  await page.get('button').trigger('click')
  await flushPromises()
  expect(calls('call').map(({ params }) => params)).toEqual(dialled.map((mobile) => ({ mobile })))
})

test('the phone may open the next invitation in the same page', async () => {
  const { calls } = simulate({ role: Role.driver })
  const invitation = { mobile: '13800000001', roleId: Role.siteAdmin, projectId: 101 }
  const { router, isLocked, accept } = await open(invitation)
  await accept()
  expect(isLocked()).toBe(true)
  // Only the query changes and the component stays mounted, so the page itself has to unlock the
  // button for project 102.
  await router.push({ path: '/', query: { ...invitation, projectId: 102 } })
  await accept()
  // Numbers put into the query come back as strings.
  expect(calls('/api/approval/apply')).toMatchObject([
    { params: { projectId: '101' } },
    { params: { projectId: '102' } },
  ])
})
