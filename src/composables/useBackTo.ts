import { onUnmounted } from 'vue'
import { usePage } from './usePage'
import { useSending } from './useSending'

/**
 * Returns to `target`: by a step back in the history if the user came from there, else by replacing the
 * current entry. Either way the back key doesn't lead here again.
 */
export function useBackTo(target: () => string) {
  const page = usePage()
  // The pause keeps a double tap from going back two steps. A departure that is refused ends it as well.
  const { send, endPause } = useSending({ pause: 1000 })
  onUnmounted(page.router.afterEach(endPause))

  function leave() {
    if (window.history.state?.back === target()) page.router.back()
    else void page.router.replace(target()).catch(() => {})
  }
  return () => void send(leave)
}
