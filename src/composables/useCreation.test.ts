import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useUserStore } from '@/store/user'
import { useCreation } from './useCreation'

enableAutoUnmount(afterEach)

/** 'overtaken': the request that seemed lost arrives first, and so this one is refused. */
type Outcome = 'fine' | 'refused' | 'answer lost' | 'request lost' | 'overtaken'
interface Sale {
  buyer: string
}

const lost = new Error('timeout of 20000ms exceeded')
const refusal = { status: -1, errmsg: '余额不足' }

/** A page that sells, and its server, which already has a sale to 林海 unless it `isNew`. */
async function shop({ shows = true, isNew = false } = {}) {
  const sales = isNew ? [] : [{ id: 1, buyer: '林海' }]
  const asked: string[] = []
  let list: Outcome = 'fine'
  let next: Outcome = 'fine'
  let listing: unknown
  let sell!: (sale: Sale, ticket?: number) => Promise<unknown>

  const settle = (outcome: Outcome) => {
    if (outcome === 'refused' || outcome === 'overtaken') throw refusal
    if (outcome !== 'fine') throw lost
  }
  const component = {
    setup() {
      // Pages read their list when they are opened.
      const shown = shows ? [...sales] : undefined
      sell = useCreation('sale', {
        async send({ buyer }: Sale) {
          asked.push(`sell to ${buyer}`)
          if (next !== 'refused' && next !== 'request lost') sales.unshift({ id: sales.length + 1, buyer })
          settle(next)
          return sales[0]
        },
        async newest() {
          asked.push('list')
          await listing
          settle(list)
          return sales.length ? [null, ...sales] : null
        },
        isIt: (row, { buyer }) => row.buyer === buyer,
        earlier: { idOf: ({ id }) => id, shown: () => shown },
      })
      return () => null
    },
  }
  let router: ReturnType<typeof createRouter>
  let app: ReturnType<typeof mount> | undefined

  async function start(userId = 7) {
    app?.unmount()
    setActivePinia(createPinia())
    useUserStore().info.id = userId
    router = createRouter({
      history: createMemoryHistory(),
      routes: [
        { path: '/', name: 'own', component },
        { path: '/other', name: 'other', component: { render: () => null } },
      ],
    })
    await router.push('/')
    app = mount(RootView, { global: { plugins: [router] } })
    await flushPromises()
  }
  await start()

  return {
    asked,
    buyers: () => sales.map(({ buyer }) => buyer).join(),
    start,
    holdList() {
      let release = () => {}
      listing = new Promise<void>((end) => (release = end))
      return release
    },
    async leave() {
      await router.push('/other').then(flushPromises)
      await router.push('/').then(flushPromises)
    },
    /** What the user is told. */
    async sell(buyer: string, outcome: Outcome = 'fine', listOutcome: Outcome = 'fine', ticket?: number) {
      next = outcome
      list = listOutcome
      return sell({ buyer }, ticket).then(
        () => 'sold',
        (failure) => failure.errmsg ?? failure.message,
      )
    },
  }
}

type Shop = Awaited<ReturnType<typeof shop>>
const isThere = '上次提交的已成功，本次未提交，请核对后再试'

const stories: [string, (it: Shop) => Promise<unknown[]>, unknown[], string][] = [
  [
    'a normal try asks for no list',
    async (it) => [await it.sell('林海'), ...it.asked],
    ['sold', 'sell to 林海'],
    '林海,林海',
  ],
  [
    'what has arrived counts as a success, and the next equal one is another',
    async (it) => [await it.sell('林海', 'answer lost'), await it.sell('林海'), await it.sell('林海')],
    [lost.message, 'sold', 'sold'],
    '林海,林海,林海',
  ],
  [
    'an equal record from before the first try is not mistaken for it',
    async (it) => [await it.sell('林海', 'request lost'), await it.sell('林海')],
    [lost.message, 'sold'],
    '林海,林海',
  ],
  [
    'nothing is sent while the list can not be read either',
    async (it) => [
      await it.sell('陈静', 'answer lost'),
      await it.sell('陈静', 'fine', 'request lost'),
      await it.sell('陈静'),
    ],
    [lost.message, lost.message, 'sold'],
    '陈静,林海',
  ],
  [
    'a refusal needs no look',
    async (it) => [await it.sell('陈静', 'refused'), await it.sell('陈静'), ...it.asked],
    [refusal.errmsg, 'sold', 'sell to 陈静', 'sell to 陈静'],
    '陈静,林海',
  ],
  [
    'a changed form is sent at once if the first has not arrived',
    async (it) => [await it.sell('陈静', 'request lost'), await it.sell('周敏')],
    [lost.message, 'sold'],
    '周敏,林海',
  ],
  [
    'a changed form is not sent before the user knows that the first has arrived',
    async (it) => [await it.sell('陈静', 'answer lost'), await it.sell('周敏'), await it.sell('周敏')],
    [lost.message, isThere, 'sold'],
    '周敏,陈静,林海',
  ],
  [
    'the same goes for whoever has left the page, as he may mean another one',
    async (it) => {
      const told = [await it.sell('陈静', 'answer lost')]
      await it.leave()
      return [...told, await it.sell('陈静'), await it.sell('陈静', 'request lost'), await it.sell('陈静')]
    },
    [lost.message, isThere, lost.message, 'sold'],
    '陈静,陈静,林海',
  ],
  [
    'and after a restart of the app',
    async (it) => {
      const told = [await it.sell('陈静', 'answer lost')]
      await it.start()
      return [...told, await it.sell('陈静')]
    },
    [lost.message, isThere],
    '陈静,林海',
  ],
  [
    'what can have only one record has it, whatever was changed since, and holds up no other',
    async (it) => {
      const told = [await it.sell('陈静', 'answer lost', 'fine', 1), await it.sell('周敏', 'fine', 'fine', 2)]
      await it.leave()
      return [...told, await it.sell('陈静静', 'fine', 'fine', 1)]
    },
    [lost.message, 'sold', 'sold'],
    '周敏,陈静,林海',
  ],
  [
    'what arrives only after the look is found by the next try',
    async (it) => [
      await it.sell('陈静', 'request lost', 'fine', 1),
      await it.sell('陈静', 'overtaken', 'fine', 1),
      await it.sell('陈静', 'refused', 'fine', 1),
    ],
    [lost.message, refusal.errmsg, 'sold'],
    '陈静,林海',
  ],
  [
    "another user's lost answer counts as none",
    async (it) => {
      const told = [await it.sell('陈静', 'answer lost')]
      await it.start(8)
      return [...told, await it.sell('陈静')]
    },
    [lost.message, 'sold'],
    '陈静,陈静,林海',
  ],
  [
    'a server that refuses the list keeps nobody from sending for good',
    async (it) => [
      await it.sell('陈静', 'request lost'),
      await it.sell('陈静', 'fine', 'refused'),
      await it.sell('陈静', 'fine', 'refused'),
    ],
    [lost.message, '无法确认上次提交是否成功，请核对后再试', 'sold'],
    '陈静,林海',
  ],
]

test.each(stories)('%s', async (_, act, told, buyers) => {
  const it = await shop()
  expect(await act(it)).toEqual(told)
  expect(it.buyers()).toBe(buyers)
})

test('a page without a list asks for it before the first try, so that no earlier record is mistaken', async () => {
  const it = await shop({ shows: false })
  expect([await it.sell('林海', 'request lost'), await it.sell('林海')]).toEqual([lost.message, 'sold'])
  expect([it.buyers(), ...it.asked]).toEqual(['林海,林海', 'list', 'sell to 林海', 'list', 'sell to 林海'])
})

test('what was there before is not mistaken for it either if the server has refused that list', async () => {
  const it = await shop({ shows: false })
  const told = [
    await it.sell('林海', 'request lost', 'refused'),
    await it.sell('林海'),
    await it.sell('林海'),
  ]
  expect(told).toEqual([lost.message, '无法确认上次提交是否成功，请核对后再试', 'sold'])
  expect(it.buyers()).toBe('林海,林海')
})

test('the very first record can be made, whatever the server says of its empty list', async () => {
  const it = await shop({ shows: false, isNew: true })
  expect([await it.sell('林海', 'answer lost'), await it.sell('林海')]).toEqual([lost.message, 'sold'])
  expect(it.buyers()).toBe('林海')
})

test('whoever leaves during the look is told that nothing was sent', async () => {
  const it = await shop()
  await it.sell('陈静', 'request lost')
  const release = it.holdList()
  const retry = it.sell('陈静')
  await it.leave()
  release()
  expect([await retry, it.buyers()]).toEqual(['已离开页面，未提交，请重试', '林海'])
})
