import { usePage } from './usePage'
import { useSending } from './useSending'

/** The way to a page that the user has come from. Where it can, it goes a step back, and leaves no trail for the back key. */
export function useBackTo(target: () => string) {
  const page = usePage()
  // A second tap would go back two steps.
  const { send, endPause } = useSending(undefined, { pause: 1000 })
  page.onShown(endPause)

  function leave() {
    if (window.history.state?.back === target()) page.router.back()
    else void page.router.replace(target()).catch(() => {})
  }
  return () => void send(leave)
}
