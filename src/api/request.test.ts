import axios, { AxiosError, type AxiosAdapter, type InternalAxiosRequestConfig } from 'axios'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { get, post } from './request'
import { setLoginPage } from './session'

const sent: InternalAxiosRequestConfig[] = []
let answer: (config: InternalAxiosRequestConfig) => Promise<unknown>

const adapter: AxiosAdapter = (config) => {
  sent.push(config)
  return new Promise((resolve, reject) => {
    void config.cancelToken?.promise.then(reject)
    answer(config).then(
      (data) => resolve({ data, status: 200, statusText: 'OK', headers: {}, config }),
      reject,
    )
  })
}

const fail = (status: number) => (config: InternalAxiosRequestConfig) =>
  Promise.reject(
    new AxiosError('refused', undefined, config, null, {
      status,
      data: null,
      statusText: '',
      headers: {},
      config,
    }),
  )

beforeEach(() => {
  sent.length = 0
  answer = async () => ({ status: 0, data: 'ok' })
  axios.defaults.adapter = adapter
  window.AppBaseConfig = {
    PRO_api: 'http://main',
    PRO_ware_api: 'http://yard',
    PRO_info_api: 'http://info',
  } as typeof window.AppBaseConfig
  window.webVersion = undefined
  window.platformInfo = undefined
})

afterEach(() => (document.body.innerHTML = ''))

test('sends each call to its server, with what the servers expect', async () => {
  localStorage.setItem('TOKEN', 't1')
  window.platformInfo = 'brand/华为;'
  await post('/api/a')({ x: 1 })
  await get('/api/b', { urlType: 'ware_API' })({ x: 2 })
  await post('/terravo/api/user/c', { urlType: 'info_API' })({})

  expect(sent.map(({ url, data, params }) => [url, data && JSON.parse(data), params])).toEqual([
    ['http://main/api/a', { x: 1, _version_: 4 }, undefined],
    ['http://yard/api/b', undefined, { x: 2, _version_: 4 }],
    ['http://info/terravo/api/user/c', { _version_: 4 }, undefined],
  ])
  const [main, , info] = sent.map(({ headers }) => headers)
  expect(main.Authorization).toBe('bearer t1')
  expect(main.webVersion).toBe('4')
  expect(main.platformInfo).toBe(`brand/${encodeURIComponent('华为')};`)
  expect(info.Authorization).toBe('bearer t1')
  expect(info.has('webVersion') || info.has('platformInfo')).toBe(false)
})

test('a newer call cancels a pending one with the same address, and only that', async () => {
  answer = () => new Promise((resolve) => setTimeout(() => resolve({ status: 0 }), 5))
  const search = post<{ text: string }>('/api/search', { isCancelToken: true })
  const first = search({ text: 'a' })
  const second = search({ text: 'ab' })
  await expect(first).rejects.toMatchObject({ message: 'post&http://main/api/search' })
  await expect(second).resolves.toEqual({ status: 0 })
})

test('a holder can cancel its own call', async () => {
  answer = () => new Promise(() => {})
  const holder: { cancel?: () => void } = {}
  const lookup = post('/api/lookup')({}, { holder })
  holder.cancel!()
  await expect(lookup).rejects.toSatisfy(axios.isCancel)
})

test('an expired login is told once, then the user logs in again; every caller gets its rejection', async () => {
  const openLogin = vi.fn()
  setLoginPage(openLogin)
  answer = fail(401)
  const calls = [post('/api/a')({}), post('/api/b')({})]
  for (const call of calls) await expect(call).rejects.toMatchObject({ response: { status: 401 } })

  await nextTick()
  const dialogs = [...document.querySelectorAll('.van-dialog')]
  expect(dialogs.map((dialog) => dialog.textContent)).toEqual([
    expect.stringContaining('身份信息已过期，请重新登录'),
  ])
  expect(openLogin).not.toHaveBeenCalled()
  dialogs[0].querySelector<HTMLElement>('.van-dialog__confirm')!.click()
  await vi.waitFor(() => expect(openLogin).toHaveBeenCalledOnce())
})

test('an envelope that tells a failure is an answer; other HTTP errors say nothing', async () => {
  answer = async () => ({ status: -1, errmsg: 'no' })
  await expect(post('/api/a')({})).resolves.toEqual({ status: -1, errmsg: 'no' })
  answer = fail(500)
  await expect(post('/api/a')({})).rejects.toMatchObject({ response: { status: 500 } })
  expect(document.querySelector('.van-dialog')).toBeNull()
})
