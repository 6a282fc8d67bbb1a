import { ref } from 'vue'
import { tellFailure } from '@/api/tellFailure'
import type { Wording } from '@/utils/failure'

/**
 * One tap, one request: while an action runs, `sending` is true and further taps do nothing. With a `pause`
 * they also do nothing for that many milliseconds after the tap, with a `rest` after the action has ended.
 * A failure is told in the given words.
 */
export function useSending(wording?: Wording, { pause = 0, rest = 0 } = {}) {
  const sending = ref(false)
  // Not the time of day: a phone's clock can be set back.
  let lastTap = -Infinity
  let lastEnd = -Infinity
  const isLocked = () => sending.value || performance.now() < Math.max(lastTap + pause, lastEnd + rest)

  /** True when the action has run and succeeded. */
  async function send(action: () => unknown, ownWording = wording) {
    if (isLocked()) return false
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
      lastEnd = performance.now()
    }
  }

  return {
    sending,
    send,
    isLocked,
    /** The next tap is no second one, however soon it comes. */
    endPause: () => void (lastTap = -Infinity),
  }
}
