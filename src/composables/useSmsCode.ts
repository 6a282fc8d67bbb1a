import { showSuccessToast } from 'vant'
import { onUnmounted, ref } from 'vue'
import { useSending } from './useSending'
import { whileLoading } from './whileLoading'
import type { Wording } from '@/utils/failure'
import { latestOnly } from '@/utils/latestOnly'

const PAUSE = 60

/**
 * A code that comes by SMS: what the user typed, the request for one, and the seconds until the next one. When
 * `quiet`, only a failure is a toast.
 */
export function useSmsCode(request: () => Promise<unknown>, wording: Wording, { quiet = false } = {}) {
  const code = ref('')
  const secondsLeft = ref(0)
  const { sending, send: once } = useSending({ wording })
  const newest = latestOnly()
  let timer: ReturnType<typeof setInterval> | undefined

  const stop = () => {
    clearInterval(timer)
    secondsLeft.value = 0
  }
  onUnmounted(stop)

  /** Counts by the clock, because timers are suspended while the user reads the SMS in another app. */
  function countDown() {
    const end = Date.now() + PAUSE * 1000
    secondsLeft.value = PAUSE
    timer = setInterval(() => {
      secondsLeft.value = Math.ceil((end - Date.now()) / 1000)
      if (secondsLeft.value <= 0) stop()
    }, 1000)
  }

  async function askForCode() {
    const isWanted = newest()
    try {
      await (quiet ? request() : whileLoading('发送中...', request))
    } catch (failure) {
      if (isWanted()) throw failure
    }
    if (!isWanted()) return
    countDown()
    if (!quiet) showSuccessToast('验证码已发送')
  }

  return {
    code,
    secondsLeft,
    sending,
    async send() {
      if (!secondsLeft.value) await once(askForCode)
    },
    reset() {
      newest()
      stop()
      code.value = ''
    },
  }
}
