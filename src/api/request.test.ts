/*
 * Checks what `request` sends and how its promise ends, with `http.send` replaced by a stub. The
 * stub records the call in `sent` and settles it with whatever `answer` holds at that moment, so a
 * test sets `answer` before it calls. The login state is shared through `loginExpired` and the
 * `TOKEN` in localStorage.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { http, type HttpCall, type HttpReply } from './http'
import { get, post } from './request'
import { loginExpired, renewLogin, setLoginPage } from './session'

const sent: HttpCall[] = []
let answer: () => Promise<HttpReply>

const say =
  (body: object, code = 200) =>
  async () => ({ code, body })

beforeEach(() => {
  sent.length = 0
  loginExpired.value = false
  answer = say({ status: 0, data: 'ok' })
  http.send = (call) => {
    sent.push(call)
    return new Promise((resolve, reject) => {
      // Without this an aborted call would stay pending. `request` sees that the signal is aborted
      // and rejects with the call's method and address instead of this event.
      call.signal.addEventListener('abort', reject)
      answer().then(resolve, reject)
    })
  }
  window.AppBaseConfig = {
    PRO_api: 'http://main',
    PRO_ware_api: 'http://yard',
    PRO_info_api: 'http://info',
  } as typeof window.AppBaseConfig
  window.webVersion = undefined
  window.platformInfo = undefined
})

test('sends each call to its server, with what the servers expect', async () => {
  localStorage.setItem('TOKEN', 't1')
  // Only the run of characters from U+0100 up is encoded; the slash and the semicolon stay as they
  // are.
  window.platformInfo = 'brand/华为;'
  await post('/api/a')({ x: 1 })
  await get('/api/b', { urlType: 'ware_API' })({ x: 2 })
  await post('/terravo/api/user/c', { urlType: 'info_API' })({})

  const always = { Authorization: 'bearer t1' }
  const page = { ...always, webVersion: '4', platformInfo: `brand/${encodeURIComponent('华为')};` }
  expect(sent).toMatchObject([
    { url: 'http://main/api/a', data: { x: 1, _version_: 4 }, timeout: 20000 },
    { url: 'http://yard/api/b', params: { x: 2, _version_: 4 } },
    { url: 'http://info/terravo/api/user/c', data: { _version_: 4 } },
  ])
  // `toEqual` also fails on extra headers: a path with `/terravo/api/` must carry the login alone,
  // without version or platform.
  expect(sent.map(({ headers }) => headers)).toEqual([page, page, always])
})

test('a newer call cancels a pending one with the same address, and only that', async () => {
  // The 5 ms keep the first call pending until the second starts; a call that has already settled
  // would not show the cancelling.
  answer = () => new Promise((resolve) => setTimeout(resolve, 5, { code: 200, body: { status: 0 } }))
  const search = post('/api/search', { isCancelToken: true })<{ text: string }>
  const first = search({ text: 'a' })
  const second = search({ text: 'ab' })
  await expect(first).rejects.toMatchObject({ message: 'post&http://main/api/search' })
  await expect(second).resolves.toEqual({ status: 0 })
})

test('a holder can cancel its own call', async () => {
  answer = () => new Promise(() => {})
  const holder: { cancel?: () => void } = {}
  const lookup = post('/api/lookup')({}, { holder })
  // `request` runs up to `http.send` without waiting, so `cancel` is there as soon as the call
  // returns.
  holder.cancel!()
  await expect(lookup).rejects.toThrow('post&http://main/api/lookup')
})

test('an expired login is noticed once, and every caller gets its rejection', async () => {
  const openLogin = vi.fn()
  setLoginPage(openLogin)
  localStorage.setItem('TOKEN', 'old')
  answer = say({}, 401)
  // Both calls start before the first is awaited, so both carry the token `old` and both meet a
  // 401.
  for (const call of [post('/api/a')({}), post('/api/b')({})])
    await expect(call).rejects.toMatchObject({ reply: { code: 401 } })
  expect(loginExpired.value).toBe(true)
  renewLogin()
  expect([loginExpired.value, openLogin.mock.calls.length]).toEqual([false, 1])

  // The token is read when the call starts. By the time the 401 is handled, localStorage holds
  // `new` instead of `old`, so the user stays signed in, though the call still rejects.
  const late = post('/api/c')({})
  localStorage.setItem('TOKEN', 'new')
  await expect(late).rejects.toMatchObject({ reply: { code: 401 } })
  expect(loginExpired.value).toBe(false)
})

test('an envelope that tells a failure is an answer; other HTTP errors say nothing', async () => {
  // The HTTP code is 200 here, so the call resolves in spite of status -1. Only codes outside 200
  // to 299 reject, and of those only 401 touches the login.
  answer = say({ status: -1, errmsg: 'no' })
  await expect(post('/api/a')({})).resolves.toEqual({ status: -1, errmsg: 'no' })
  answer = say({}, 500)
  await expect(post('/api/a')({})).rejects.toMatchObject({ reply: { code: 500 } })
  expect(loginExpired.value).toBe(false)
})
