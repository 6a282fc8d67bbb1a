import { ref } from 'vue'
import { calledOff, tellFailure } from '@/api/tellFailure'
import { outcomeOf, type Wording } from '@/utils/failure'

export interface Sending {
  /** For a failure's toast. */
  wording?: Wording
  /** Reads again what the page shows, after each request: also an unanswered one may have changed it. */
  reload?: () => unknown
  /** Milliseconds after a tap in which further taps are ignored. */
  pause?: number
  /** Milliseconds after an action in which further taps are ignored. */
  rest?: number
}

/** Prevents double submits: while an action runs, `sending` is true and further taps do nothing. */
export function useSending({ wording, reload, pause = 0, rest = 0 }: Sending = {}) {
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
      void reload?.()
      return true
    } catch (failure) {
      tellFailure(failure, ownWording)
      if (outcomeOf(failure) || failure === calledOff) void reload?.()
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
