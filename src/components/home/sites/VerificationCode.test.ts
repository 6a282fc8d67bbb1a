/*
 * Drives the code dialog through the page body: asking for a code, typing it on the number
 * keyboard and confirming it. Answers of the simulated server are held back in places, so that
 * taps and closings fall between a request and its answer.
 */
import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { simulate } from '../../../../sim/testPlatform'
import VerificationCode from './VerificationCode.vue'

const body = new DOMWrapper(document.body)
/**
 * Looked up anew at each call, in the body, because the dialog is not drawn inside its wrapper.
 */
const line = () => body.get('.van-dialog button.num')

async function confirm() {
  await body.get('.van-dialog__confirm').trigger('click')
  await flushPromises()
}

async function type(digits: string) {
  for (const digit of digits) {
    const key = body.findAll('.van-key').find((one) => one.text() === digit)!
    // The keys of Vant's keyboard react to touches, not to clicks.
    await key.trigger('touchstart', { touches: [{ clientX: 0, clientY: 0 }] })
    await key.trigger('touchend')
  }
}

let dialog: ReturnType<typeof mount<typeof VerificationCode>>
afterEach(() => {
  // Takes the dialog out of the body, where the next test would otherwise find it.
  dialog.unmount()
  vi.useRealTimers()
})

async function open() {
  // Only the countdown's clock is faked; other timers stay real, so `flushPromises` still settles.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] })
  const sim = simulate()
  dialog = mount(VerificationCode, { props: { mobile: '13800000001', codeshow: true } })
  await flushPromises()
  return sim
}

test('two taps send one code; the next may be asked for after a minute, or at the next opening', async () => {
  const { calls } = await open()
  expect(line().text()).toBe('获取验证码')
  // Both taps are made before the first request is answered.
  await Promise.all([line().trigger('click'), line().trigger('click')])
  await flushPromises()
  expect(calls('/api/sms/send')).toMatchObject([{ params: { mobile: '13800000001', type: 'deleteProject' } }])
  expect(body.find('.van-toast').exists()).toBe(false)
  await vi.advanceTimersByTimeAsync(59_000)
  expect(line().text()).toBe('验证码已发送，1 S后重新获取')
  await vi.advanceTimersByTimeAsync(1000)
  expect(line().text()).toBe('重新获取验证码')

  await line().trigger('click')
  await flushPromises()
  await dialog.setProps({ codeshow: false })
  await dialog.setProps({ codeshow: true })
  // The countdown of the second code has hardly begun, yet reopening offers a new one at once.
  expect(line().text()).toBe('重新获取验证码')
})

test('a refusal that comes after the closing is not told', async () => {
  const { on } = await open()
  let answer!: () => void
  const held = new Promise<void>((resolve) => (answer = resolve))
  on('/api/sms/send', () => held.then(() => ({ status: 1, errmsg: '发送太频繁' })))
  await line().trigger('click')
  await dialog.setProps({ codeshow: false })
  answer()
  await flushPromises()
  expect(body.text()).not.toContain('发送太频繁')

  // The same refusal is shown while the dialog is open, which proves that the closing silenced the
  // first.
  await dialog.setProps({ codeshow: true })
  await line().trigger('click')
  await flushPromises()
  expect(body.text()).toContain('发送太频繁')
})

test('six digits are checked once, and an empty code never', async () => {
  const { calls, hold } = await open()
  await confirm()
  // The seventh digit is dropped, as the checked code shows.
  await type('1234567')
  const answer = hold('/api/sms/verify')
  await confirm()
  await confirm()
  answer()
  await flushPromises()
  expect(calls('/api/sms/verify')).toMatchObject([{ params: { code: '123456', getData: 0 } }])
  expect(dialog.emitted('codeconfirm')).toEqual([[{ code: '123456' }]])
})

test('a code that is accepted after the closing confirms nothing', async () => {
  const { calls, hold } = await open()
  await type('123456')
  const answer = hold('/api/sms/verify')
  await confirm()
  await dialog.setProps({ codeshow: false })
  // Reopening matters: the late answer finds an open dialog, but it belongs to the earlier opening
  // and must not count.
  await dialog.setProps({ codeshow: true })
  answer()
  await flushPromises()
  expect(calls('/api/sms/verify')).toHaveLength(1)
  expect(dialog.emitted('codeconfirm')).toBeUndefined()
})
