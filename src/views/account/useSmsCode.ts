import { showSuccessToast } from 'vant'
import { onUnmounted, ref } from 'vue'
import { useSending } from '@/composables/useSending'
import { whileLoading } from '@/composables/whileLoading'
import type { Wording } from '@/utils/failure'

const PAUSE = 60

/** A code that comes by SMS: what the user typed, the request for one, and the seconds until the next one. */
export function useSmsCode(request: () => Promise<unknown>, wording: Wording) {
  const code = ref('')
  const secondsLeft = ref(0)
  const { send: once } = useSending(wording)
  let timer: ReturnType<typeof setInterval> | undefined

  const stop = () => {
    clearInterval(timer)
    secondsLeft.value = 0
  }
  onUnmounted(stop)

  /** By the clock: timers rest while the user looks for the SMS in another app. */
  function countDown() {
    const end = Date.now() + PAUSE * 1000
    secondsLeft.value = PAUSE
    timer = setInterval(() => {
      secondsLeft.value = Math.ceil((end - Date.now()) / 1000)
      if (secondsLeft.value <= 0) stop()
    }, 1000)
  }

  async function askForCode() {
    await whileLoading('发送中...', request)
    countDown()
    showSuccessToast('验证码已发送')
  }

  return {
    code,
    secondsLeft,
    async send() {
      if (!secondsLeft.value) await once(askForCode)
    },
    reset() {
      stop()
      code.value = ''
    },
  }
}
