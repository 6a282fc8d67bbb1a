import { beforeEach, expect, test, vi } from 'vitest'
import { dualRead } from './dualRead'
import type { ApiReply } from './request'

/** A phone that answers a read when the test lets it. */
const phone = { stored: undefined as string | undefined, saved: [] as unknown[], answer: () => {} }
const apply = vi.fn()
let server: { answer(reply: ApiReply<string>): void; fail(): void }

function read(options = {}) {
  const reply = new Promise<ApiReply<string>>((resolve, reject) => {
    server = { answer: resolve, fail: () => reject(new Error('Network Error')) }
  })
  const outcome = dualRead({ key: 'k', server: () => reply, apply, ...options })
  return outcome.then(
    (value) => ['resolved', value],
    () => ['rejected'],
  )
}

beforeEach(() => {
  apply.mockClear()
  phone.saved = []
  vi.stubGlobal('trv_app', true)
  vi.stubGlobal(import.meta.env.VITE_BRIDGE_OBJECT, {
    [import.meta.env.VITE_BRIDGE_CALLBACK]: (handler: unknown) => handler,
    invoke(
      _: string,
      method: string,
      call: { params: { value: string }; callback: (reply: unknown) => void },
    ) {
      if (method === 'saveData') phone.saved.push(call.params.value)
      else phone.answer = () => call.callback({ status: '0', data: { value: phone.stored } })
    },
  })
})

const settle = () => new Promise((resolve) => setTimeout(resolve))

test('the stored copy shows first, the server then replaces it and the copy', async () => {
  phone.stored = '"old"'
  const outcome = read()
  phone.answer()
  expect(await outcome).toEqual(['resolved', undefined])
  server.answer({ status: 0, data: 'new' })
  await settle()
  expect(apply.mock.calls).toEqual([
    ['old', 'phone'],
    ['new', 'server'],
  ])
  expect(phone.saved).toEqual(['"new"'])
})

test('a copy that comes late never replaces the fresh answer', async () => {
  phone.stored = '"old"'
  const outcome = read()
  server.answer({ status: 0, data: 'new' })
  expect(await outcome).toEqual(['resolved', { status: 0, data: 'new' }])
  phone.answer()
  await settle()
  expect(apply.mock.calls).toEqual([['new', 'server']])
})

test('answers that cross leave the newest one', async () => {
  phone.stored = '"old"'
  const first = read()
  const { answer } = server
  const second = read()
  server.answer({ status: 0, data: 'newer' })
  await second
  answer({ status: 0, data: 'new' })
  phone.answer()
  expect(await first).toEqual(['resolved', { status: 0, data: 'new' }])
  expect(apply.mock.calls).toEqual([['newer', 'server']])
  expect(phone.saved).toEqual(['"newer"'])
})

test('what nobody waits for any more is stored but not shown', async () => {
  const outcome = read({ isWanted: () => false })
  server.answer({ status: 0, data: 'new' })
  await outcome
  expect(apply).not.toHaveBeenCalled()
  expect(phone.saved).toEqual(['"new"'])
})

test.each([
  ['no copy settles the question', {}, undefined, 'rejected'],
  ['a copy may decide after a lost network', { copyDecides: true }, '"old"', 'resolved'],
  ['or its absence', { copyDecides: true }, undefined, 'rejected'],
])('%s', async (_, options, stored, expected) => {
  phone.stored = stored
  const outcome = read(options)
  if (expected === 'resolved') server.fail()
  await settle()
  phone.answer()
  expect((await outcome)[0]).toBe(expected)
})

test('outside the native app only the server answers', async () => {
  vi.stubGlobal('trv_app', false)
  const outcome = read({ copyDecides: true })
  server.fail()
  expect(await outcome).toEqual(['rejected'])
})
