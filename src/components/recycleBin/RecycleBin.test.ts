import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import type { Bin } from './bin'
import RecycleBin from './RecycleBin.vue'

enableAutoUnmount(afterEach)

test('after a refusal the bin no longer shows what somebody else has restored, nor restores it', async () => {
  let data = [1, 2].map((id) => ({ id, title: `工地${id}` }))
  const restore = vi.fn(async (_ids: unknown) => {
    data = data.slice(1)
    throw { status: -1, errmsg: '工地1已恢复' }
  })
  const bin: Bin = { noun: '工地', line: () => '', load: async () => ({ data }), restore }
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
  await router.push('/')
  const page = mount(RecycleBin, { props: { bin }, global: { plugins: [router] }, attachTo: document.body })
  // Retries until the button is there, since `pop()!` throws on an empty list. Of several buttons
  // with the same text it takes the last in the document.
  const tap = (name: string) =>
    vi.waitFor(() =>
      [...document.querySelectorAll('button')]
        .filter(({ textContent }) => textContent === name)
        .pop()!
        .click(),
    )

  await vi.waitFor(() => expect(page.text()).toContain('工地1'))
  await tap('选择')
  await vi.waitFor(() => expect(page.findAll('[role=checkbox]')).toHaveLength(2))
  for (const box of page.findAll('[role=checkbox]')) await box.trigger('click')
  await tap('恢复')
  await tap('确认')
  await vi.waitFor(() => expect(page.text()).not.toContain('工地1'))
  await tap('取消')
  await tap('恢复')
  await tap('确认')
  // Each call is a list of arguments, hence the nesting: first both ids, then only 2.
  await vi.waitFor(() => expect(restore.mock.calls).toEqual([[[1, 2]], [[2]]]))
})
