/*
 * Checks the locking, the failure toasts and the reloads of `useSending`. Each test passes `send`
 * an action that it settles itself, then looks at the returned boolean, the toast in the document
 * or the count of reloads.
 */
import { flushPromises } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { tellFailure } from '@/api/tellFailure'
import { useSending } from './useSending'

afterEach(() => void vi.useRealTimers())

async function toast() {
  await flushPromises()
  return document.querySelector('.van-toast')?.textContent
}

test('a second tap sends nothing until the first request has settled', async () => {
  const { sending, send } = useSending()
  let answer = () => {}
  const request = vi.fn(() => new Promise<void>((resolve) => (answer = resolve)))
  const first = send(request)
  // `sending` is set before the first action is awaited, so this tap is refused at once, without
  // waiting for the first.
  const second = send(request)
  expect([sending.value, request.mock.calls.length]).toEqual([true, 1])
  answer()
  expect([await first, await second, sending.value]).toEqual([true, false, false])
})

test('a failure is told once, in the nearest words, and the button works again', async () => {
  const { send } = useSending({ wording: '保存失败' })
  const refuse = () => Promise.reject({ status: -1 })
  expect(await send(refuse)).toBe(false)
  expect(await toast()).toBe('保存失败')
  await send(refuse, '删除失败')
  expect(await toast()).toBe('删除失败')
  // This failure has been told before it reaches `send`, so its own words stay instead of the
  // general wording.
  await send(() => Promise.reject(tellFailure({ status: -1 }, '工单已删除')))
  expect(await toast()).toBe('工单已删除')
  expect(await send(() => {})).toBe(true)
})

test('a pause holds off taps until it is over, or ended', async () => {
  vi.useFakeTimers()
  const { send, endPause } = useSending({ pause: 2000 })
  const tapAfter = (milliseconds: number) => {
    vi.advanceTimersByTime(milliseconds)
    return send(() => {})
  }
  // The refused tap at 1999 doesn't restart the pause, so one more millisecond is enough.
  expect([await tapAfter(0), await tapAfter(1999), await tapAfter(1)]).toEqual([true, false, true])
  endPause()
  expect(await tapAfter(0)).toBe(true)
})

const lost = new Error('timeout of 20000ms exceeded')
const stopped = Object.assign(new Error('Network Error'), { neverLeft: true })
const badGateway = Object.assign(new Error('服务器出错(502)，请稍后再试'), { reply: { code: 502 } })

test('the page is read again after each request that has left the phone, whatever became of it', async () => {
  const reload = vi.fn()
  const { send } = useSending({ reload })
  // Each entry holds the failure, the expected toast and the number of reloads. A refusal with a
  // status, a timeout and a bad gateway reload, since the request may have had an effect; a
  // failure without a status and one marked `neverLeft` don't.
  const tries: [unknown, string, number][] = [
    [{ status: -3, errmsg: '余额不足' }, '余额不足', 1],
    [lost, '网络信号差，请检查!', 1],
    [badGateway, '操作失败，请重试', 1],
    [{ errmsg: '请填写备注' }, '请填写备注', 0],
    [stopped, '网络信号差，请检查!', 0],
  ]
  for (const [failure, told, reloads] of tries) {
    reload.mockClear()
    await send(() => Promise.reject(failure))
    expect([await toast(), reload.mock.calls.length]).toEqual([told, reloads])
  }
  await send(() => {})
  expect(reload).toHaveBeenCalledOnce()
})
