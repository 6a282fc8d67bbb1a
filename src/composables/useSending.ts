import { ref } from 'vue'
import { tellFailure } from '@/api/tellFailure'
import type { Wording } from '@/utils/failure'

/**
 * Prevents double submits: while an action runs, `sending` is true and further taps do nothing. They are
 * also ignored for `pause` milliseconds after the tap, and for `rest` milliseconds after the action ends. A
 * failure is shown as a toast with `wording`.
 */
export function useSending(wording?: Wording, { pause = 0, rest = 0 } = {}) {
  const sending = ref(false)
  // In `performance.now()` time, because a phone's clock can be set back.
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
    /** Ends the pause, so that the next tap is accepted at once. */
    endPause: () => void (lastTap = -Infinity),
  }
}
