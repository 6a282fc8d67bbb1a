/*
 * Checks the store actions that pass a request on: which answer reaches the mutation, what an
 * addition shows, and when the caller gets a rejection. Plain objects with a count and a SET
 * method stand in for the stores, since an action needs nothing but its mutation on "this". The
 * types at the end extend the check to the real stores at compile time.
 */
import { closeToast } from 'vant'
import { afterEach, expect, expectTypeOf, test } from 'vitest'
import { nextTick } from 'vue'
import type { ApiReply } from '@/api/request'
import { latestOnly } from '@/utils/latestOnly'
import { passAddition, passNewest, passThrough } from './passThrough'

// A toast lives in the document, not in the test, so an open one could be found by the next case.
afterEach(() => closeToast())

test('a late count replaces neither a newer one nor an emptied one', async () => {
  // Holds one resolver for each request, in the order of the calls, so the test can answer them in
  // another order. Each is there as soon as the call returns, because the action reaches the
  // endpoint before its first wait.
  const waiting: ((reply: ApiReply<number>) => void)[] = []
  const newest = latestOnly()
  const count = passNewest(
    () => new Promise<ApiReply<number>>((answer) => waiting.push(answer)),
    'SET',
    newest,
  )
  const store = { count: 0, SET: (value: number) => (store.count = value) }

  const today = count.call(store, {})
  const yesterday = count.call(store, {})
  // The newer request is answered first with 5, then the older one with 9. The store stays at 5,
  // yet the first caller still receives its own reply of 9.
  waiting[1]({ status: 0, data: 5 })
  waiting[0]({ status: 0, data: 9 })
  expect(await today).toMatchObject({ data: 9 })
  await yesterday
  expect(store.count).toBe(5)

  const leaving = count.call(store, {})
  // Taking a turn without sending a request is enough to make the running one stale, so its 9 does
  // not replace the 0 set next.
  newest()
  store.count = 0
  waiting[2]({ status: 0, data: 9 })
  await leaving
  expect(store.count).toBe(0)
})

test('an answer goes to the mutation, which the store must have for that type', async () => {
  const ask = async () => ({ status: 0, data: 5 })
  const store = { count: 0, SET: (value: number) => (store.count = value), NAME: (_name: string) => {} }
  await passThrough(ask, { commit: 'SET' }).call(store, {})
  expect(store.count).toBe(5)

  // @ts-expect-error: the mutation takes a text
  await passThrough(ask, { commit: 'NAME' }).call(store, {})
  // @ts-expect-error: there is no such mutation
  await expect(passNewest(ask, 'STE').call(store, {})).rejects.toThrow(TypeError)
})

test.each([
  { status: 0, errmsg: 'ok', toast: '添加成功' },
  { status: -3, errmsg: '渣土场已存在', toast: '渣土场已存在' },
])('adding a place with the answer $status tells "$toast"', async ({ toast, ...reply }) => {
  const add = passAddition(async () => ({ ...reply, data: null }), { added: '添加成功', known: -3 })
  expect(await add({})).toMatchObject(reply)
  // Vue renders the toast on its next tick; before that the text is not in the document.
  await nextTick()
  expect(document.querySelector('.van-toast')?.textContent).toBe(toast)
})

test('a refused addition leaves its message to the page', async () => {
  // -1 is neither 0 nor the known status, so the action throws the reply before it gets to the
  // toast.
  const add = passAddition(async () => ({ status: -1, data: null }), { added: '添加成功', known: -3 })
  await expect(add({})).rejects.toMatchObject({ status: -1 })
})

type UseStore =
  | typeof import('./admin').useAdminStore
  | typeof import('./app').useAppStore
  | typeof import('./car').useCarStore
  | typeof import('./carBoss').useCarBossStore
  | typeof import('./carHailing').useCarHailingStore
  | typeof import('./common').useCommonStore
  | typeof import('./digMachine').useDigMachineStore
  | typeof import('./diggerBoss').useDiggerBossStore
  | typeof import('./driver').useDriverStore
  | typeof import('./muckplace').useMuckplaceStore
  | typeof import('./mucktype').useMucktypeStore
  | typeof import('./oil').useOilStore
  | typeof import('./order').useOrderStore
  | typeof import('./place').usePlaceStore
  | typeof import('./placeAdmin').usePlaceAdminStore
  | typeof import('./placeBoss').usePlaceBossStore
  | typeof import('./project').useProjectStore
  | typeof import('./siteBoss').useSiteBossStore
  | typeof import('./user').useUserStore
  | typeof import('./ware').useWareStore
  | typeof import('./wareAdmin').useWareAdminStore
  | typeof import('./wareBoss').useWareBossStore

/** Fails to compile unless `Names` is empty; the type error then names the action. */
type None<Names extends never> = Names

/**
 * Goes through the stores of the union one by one and collects the names of members whose "this"
 * type the store does not satisfy. A member that declares no "this", such as a state field,
 * accepts every store and yields never.
 */
type Uncallable<Store> = Store extends unknown
  ? { [Name in keyof Store]-?: Store extends ThisParameterType<Store[Name]> ? never : Name }[keyof Store]
  : never

test('the type check finds a wrong mutation also in an action that no page calls', () => {
  // expectTypeOf does nothing at run time, so this can fail only in a type check.
  expectTypeOf<None<Uncallable<ReturnType<UseStore>>>>().toBeNever()
})
