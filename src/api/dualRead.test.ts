import { beforeEach, expect, test, vi } from 'vitest'
import { dualRead } from './dualRead'
import type { ApiReply } from './request'

/** A phone that answers a read when the test lets it. */
const phone = { stored: undefined as string | undefined, saved: [] as unknown[], answer: () => {} }
const apply = vi.fn()
let server: { answer(reply: ApiReply<string>): void; fail(): void }

const settle = () => new Promise((resolve) => setTimeout(resolve))

function read(options = {}) {
  const reply = new Promise<ApiReply<string>>((resolve, reject) => {
    server = { answer: resolve, fail: () => reject(new Error('Network Error')) }
  })
  const outcome = { now: 'waiting' }
  dualRead({ key: 'k', server: () => reply, apply, ...options }).then(
    ({ data }) => (outcome.now = data),
    ({ errmsg, message }) => (outcome.now = errmsg ?? message),
  )
  return outcome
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

const fromPhone = ['old', 'phone']
const fromServer = ['new', 'server']
const answers = () => server.answer({ status: 0, data: 'new' })
const refuses = () => server.answer({ status: 1, errmsg: '没有权限', data: '' })

test.each([
  ['holds a copy', '"old"', 'answers', answers, 'new', [fromPhone, fromServer]],
  ['holds a copy', '"old"', 'refuses', refuses, '没有权限', [fromPhone]],
  ['holds a copy', '"old"', 'is lost', () => server.fail(), 'Network Error', [fromPhone]],
  ['holds none', undefined, 'answers', answers, 'new', [fromServer]],
  ['holds none', undefined, 'refuses', refuses, '没有权限', []],
  ['holds none', undefined, 'is lost', () => server.fail(), 'Network Error', []],
  ['holds a damaged copy', '{"o', 'answers', answers, 'new', [fromServer]],
])('the phone %s (%s), then the server %s', async (_phone, stored, _server, decide, expected, applied) => {
  phone.stored = stored
  const outcome = read()
  phone.answer()
  await settle()
  expect(outcome.now).toBe('waiting')
  decide()
  await settle()
  expect(outcome.now).toBe(expected)
  expect(apply.mock.calls).toEqual(applied)
  expect(phone.saved).toEqual(decide === answers ? ['"new"'] : [])
})

test.each([
  ['answers', answers, 'new', [fromServer]],
  ['is lost', () => server.fail(), 'Network Error', [fromPhone]],
])('a phone that is slower than the server, which %s', async (_, decide, expected, applied) => {
  phone.stored = '"old"'
  const outcome = read()
  decide()
  await settle()
  expect(outcome.now).toBe(expected)
  phone.answer()
  await settle()
  expect(apply.mock.calls).toEqual(applied)
})

test('answers that cross leave the newest one', async () => {
  phone.stored = '"old"'
  const first = read()
  const { answer } = server
  const second = read()
  server.answer({ status: 0, data: 'newer' })
  await settle()
  answer({ status: 0, data: 'new' })
  phone.answer()
  await settle()
  expect([first.now, second.now]).toEqual(['new', 'newer'])
  expect(apply.mock.calls).toEqual([['newer', 'server']])
  expect(phone.saved).toEqual(['"newer"'])
})

test('what nobody waits for any more is stored but not shown', async () => {
  phone.stored = '"old"'
  read({ isWanted: () => false })
  phone.answer()
  await settle()
  answers()
  await settle()
  expect(apply).not.toHaveBeenCalled()
  expect(phone.saved).toEqual(['"new"'])
})

test('outside the native app only the server answers', async () => {
  vi.stubGlobal('trv_app', false)
  const outcome = read()
  await settle()
  server.fail()
  await settle()
  expect(outcome.now).toBe('Network Error')
  expect(apply).not.toHaveBeenCalled()
})
