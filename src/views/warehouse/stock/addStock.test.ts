/*
 * Types a material name into the page one character at a time and checks the title that is sent.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import AddStockPage from './AddStockPage.vue'

test.each([
  ['河沙 中砂', '河沙 中砂'],
  [' 河沙😀 ', '河沙'],
])('the name "%s", typed key by key, is kept as "%s"', async (typed, title) => {
  const { calls } = simulate({ role: Role.wareBoss })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
  await router.push('/')
  const page = mount(AddStockPage, { global: { plugins: [router] } })
  await flushPromises()
  const field = page.get('textarea')
  // for...of walks by code point, so 😀 arrives as one key, not as two halves.
  for (const key of typed) await field.setValue(field.element.value + key)
  await page
    .findAll('button')
    .find((one) => one.text() === '确定')!
    .trigger('click')
  await flushPromises()
  // The list must match in length too, so a second call with a title would fail the test.
  expect(calls().filter(({ params }) => (params as { title?: string })?.title)).toMatchObject([
    { params: { title } },
  ])
  page.unmount()
})
