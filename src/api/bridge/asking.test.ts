import { closeToast, showToast } from 'vant'
import { afterEach, expect, test, vi } from 'vitest'
import { simulate } from '../../../sim/testPlatform'
import { ask, jsbridge } from '../jsbridge'
import { tellFailure } from '../tellFailure'

afterEach(() => {
  closeToast()
  vi.useRealTimers()
})

test('every silence of the phone is told, not only the first', async () => {
  vi.useFakeTimers()
  simulate({ late: { getVersion: 'never' } })
  for (let i = 0; i < 2; i++) {
    showToast('放行成功')
    void ask(jsbridge.getVersion, {}).then((reply) => tellFailure(reply))
    await vi.advanceTimersByTimeAsync(3100)
    expect(document.querySelector('.van-toast')?.textContent).toContain('手机没有响应')
  }
})
