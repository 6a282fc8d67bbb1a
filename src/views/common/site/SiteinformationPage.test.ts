/*
 * Mounts the site page of a site administrator on a simulated platform and checks what becomes of
 * typed text when the address picker is left, when a change request is refused, and when the
 * stored name is long. Each test begins with open(), which logs in, selects a site, mounts the
 * page and waits until its first textarea exists. The tests then replace single answers with on,
 * or read the recorded requests with calls.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { no } from '../../../../sim/phone/methods'
import { simulate } from '../../../../sim/testPlatform'
import SiteinformationPage from './SiteinformationPage.vue'

/** The page of a site administrator, with the site 101. */
async function open(title?: string) {
  const platform = simulate({ role: Role.siteAdmin })
  // Has to happen before the page is mounted, so that the form loads with this title.
  if (title) platform.world.sites[0].title = title
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.siteAdmin)
  useProjectStore().Selected.id = 101

  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/', name: 'siteinformation', component: SiteinformationPage }],
  })
  await router.push('/')
  const page = mount(RootView, { global: { plugins: [router] } })
  await vi.waitFor(() => expect(page.find('textarea').exists()).toBe(true))
  // The textareas are looked up again at each call, so a rerender cannot leave a stale element.
  // Index 0 is the name, a click on 1 asks for an address, and 2 takes the detailed address.
  const field = (i: number) => page.findAll('textarea')[i]
  const values = () => page.findAll('textarea').map(({ element }) => element.value)
  return { ...platform, page, field, values }
}

test('leaving the address picker empties nothing', async () => {
  const { on, field, values } = await open()
  await field(0).setValue('滨江新城二期')
  const before = values()
  const cancel = vi.fn(() => no('已取消'))
  on('selectAddress', cancel)
  await field(1).trigger('click')
  await vi.waitFor(() => expect(cancel).toHaveBeenCalled())
  await flushPromises()
  expect(values()).toEqual(before)
})

test('a refused change keeps what was typed, and can be sent again', async () => {
  const { on, page, field, values } = await open()
  const refuse = vi.fn((_change: unknown) => ({ status: -1, errmsg: '已有申请在审核中', data: null }))
  on('/api/project/applyUpdateProject', refuse)
  await field(0).setValue('滨江新城二期')
  const button = page.find('footer button')
  // The second round shows that a refusal leaves the button usable: the count can only reach 2 if
  // the same change is sent again. Flushing lets the page deal with the refusal before the next
  // click.
  for (const times of [1, 2]) {
    await button.trigger('click')
    await vi.waitFor(() => expect(refuse).toHaveBeenCalledTimes(times))
    await flushPromises()
  }
  expect(refuse.mock.lastCall?.[0]).toMatchObject({ id: '101', title: '滨江新城二期' })
  expect(values()[0]).toBe('滨江新城二期')
})

test('a longer name that was given elsewhere survives a change of the address', async () => {
  // The space and the full-width brackets in this title must reach the request unchanged, while
  // the space typed into the address, "滨河大道 2002号", is gone from it. The array in the expectation
  // also demands exactly one request.
  const title = '深圳市福田区滨江新城 一期（东区）土石方与基坑支护工程'
  const { calls, page, field } = await open(title)
  await field(2).setValue('滨河大道 2002号')
  await page.find('footer button').trigger('click')
  const path = '/api/project/applyUpdateProject'
  await vi.waitFor(() =>
    expect(calls(path)).toMatchObject([{ params: { title, address: '滨河大道2002号' } }]),
  )
})
