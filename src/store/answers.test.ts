/*
 * Checks when an answer may change the store and which toast an addition shows, using endpoints
 * that the test answers itself.
 */
import { closeToast } from 'vant'
import { afterEach, expect, test } from 'vitest'
import { nextTick } from 'vue'
import type { ApiReply } from '@/api/request'
import { latestOnly } from '@/utils/latestOnly'
import { passAddition, passNewest } from './answers'

afterEach(() => closeToast())

test('a late count replaces neither a newer one nor an emptied one', async () => {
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
  // The newer request is answered first with 5; the older one's 9 still reaches its caller but
  // must not overwrite the count.
  waiting[1]({ status: 0, data: 5 })
  waiting[0]({ status: 0, data: 9 })
  expect(await today).toMatchObject({ data: 9 })
  await yesterday
  expect(store.count).toBe(5)

  const leaving = count.call(store, {})
  // Calling `newest` without a request makes the pending one outdated, as the store does when it
  // empties its counts.
  newest()
  store.count = 0
  waiting[2]({ status: 0, data: 9 })
  await leaving
  expect(store.count).toBe(0)
})

test.each([
  { status: 0, errmsg: 'ok', toast: '添加成功' },
  { status: -3, errmsg: '渣土场已存在', toast: '渣土场已存在' },
])('adding a place with the answer $status tells "$toast"', async ({ toast, ...reply }) => {
  const add = passAddition(async () => ({ ...reply, data: null }), { added: '添加成功', known: -3 })
  expect(await add({})).toMatchObject(reply)
  // The toast reaches the document only after Vue's next update.
  await nextTick()
  expect(document.querySelector('.van-toast')?.textContent).toBe(toast)
})

// Status -1 is neither 0 nor the known -3, so the promise rejects and no toast is chosen here.
test('a refused addition leaves its message to the page', async () => {
  const add = passAddition(async () => ({ status: -1, data: null }), { added: '添加成功', known: -3 })
  await expect(add({})).rejects.toMatchObject({ status: -1 })
})
