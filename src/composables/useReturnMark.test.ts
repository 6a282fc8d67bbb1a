/*
 * Checks when `useReturnMark` takes a shown list for a return and when for a fresh visit.
 * `openList` mounts a kept-alive list behind a start page and logs each activation in `shown`, as
 * 'fresh' or as the mark found. The first entry is therefore 'fresh' in each test, and the second
 * tells what coming back was taken for.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { h, KeepAlive, type VNode } from 'vue'
import { createRouter, createWebHashHistory, RouterView } from 'vue-router'
import { changeMark, useDetailOpening, useReturnMark } from './useReturnMark'

const KEY = 'list'

async function openList() {
  const shown: string[] = []
  // Read anew at each activation, so a test can change the site while the list is hidden.
  const site = { id: 1 }
  const opening: { list?: (to: string) => void; widget?: (to: string, mark?: string) => void } = {}
  const List = {
    setup() {
      opening.list = useReturnMark(KEY, {
        subject: () => site.id,
        onFresh: () => shown.push('fresh'),
        onReturn: (mark) => shown.push(mark),
      }).openDetails
      opening.widget = useDetailOpening(KEY)
      return () => h('ul')
    },
  }
  const other = { render: () => h('p') }
  // Web history keeps `forward` in its state, which `useReturnMark` reads to recognize a list that
  // is opened anew.
  const router = createRouter({
    history: createWebHashHistory(),
    routes: [
      { path: '/', component: other },
      { path: '/list', component: List },
      { path: '/details', component: other },
    ],
  })
  await router.push('/')
  await router.push('/list')
  // Without `KeepAlive` the list would be set up again on return and would have forgotten its
  // earlier subject.
  const pages = ({ Component }: { Component: VNode }) => h(KeepAlive, () => Component)
  mount({ render: () => h(RouterView, null, { default: pages }) }, { global: { plugins: [router] } })
  await flushPromises()
  return { shown, site, router, opening }
}

type Opened = Awaited<ReturnType<typeof openList>>

test.each<[string, (list: Opened) => unknown, string]>([
  ['its details', ({ opening }) => opening.list!('/details'), '1'],
  ['the details that a widget has opened', ({ opening }) => opening.widget!('/details', '2'), '2'],
  [
    'details that have changed something',
    ({ opening }) => {
      opening.list!('/details')
      // Replaces the '1' that `openDetails` has just stored; in the reverse order it would be
      // overwritten.
      changeMark(KEY, 'reset')
    },
    'reset',
  ],
  [
    'details, for another site',
    ({ opening, site }) => {
      opening.list!('/details')
      site.id = 2
    },
    'fresh',
  ],
  [
    'a page that nobody has marked, whatever it has changed',
    ({ router }) => {
      // No mark is stored at this point, so this writes nothing and the return finds none.
      changeMark(KEY, 'reset')
      return router.push('/details')
    },
    'fresh',
  ],
])('back from %s', async (_, leave, found) => {
  const list = await openList()
  await leave(list)
  await flushPromises()
  expect(list.router.currentRoute.value.path).toBe('/details')
  list.router.back()
  await flushPromises()
  // Going back in web history ends later than the call, so the result is polled for.
  await expect.poll(() => list.shown).toEqual(['fresh', found])
})

test('a list that is opened anew is no return, though its details were left for another page', async () => {
  const { opening, router, shown } = await openList()
  opening.list!('/details')
  await flushPromises()
  // The mark is still stored and the site is the same, so only the missing forward entry makes the
  // next visit fresh.
  await router.replace('/')
  await router.push('/list')
  await flushPromises()
  expect(shown).toEqual(['fresh', 'fresh'])
})
