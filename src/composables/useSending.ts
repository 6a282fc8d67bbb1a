import { ref } from 'vue'
import { tellFailure } from '@/api/tellFailure'
import type { Wording } from '@/utils/failure'

/**
 * One tap, one request: while an action runs, `sending` is true and further taps do nothing. With a `pause`
 * they also do nothing for that many milliseconds after the tap. A failure is told in the given words.
 */
export function useSending(wording?: Wording, { pause = 0 } = {}) {
  const sending = ref(false)
  // Not the time of day: a phone's clock can be set back.
  let lastTap = -Infinity

  /** True when the action has run and succeeded. */
  async function send(action: () => unknown, ownWording = wording) {
    if (sending.value || performance.now() - lastTap < pause) return false
    lastTap = performance.now()
    sending.value = true
    try {
      await action()
      return true
    } catch (failure) {
      tellFailure(failure, ownWording)
      return false
    } finally {
      sending.value = false
    }
  }

  return {
    sending,
    send,
    /** The next tap is no second one, however soon it comes. */
    endPause: () => void (lastTap = -Infinity),
  }
}
