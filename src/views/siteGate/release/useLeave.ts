import { useGateFamily } from '@/composables/useGateFamily'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'

/**
 * The way from a form to the gate. Where it can, it goes a step back: the phone's back key must not open the form of
 * a truck that has left.
 */
export function useLeave() {
  const family = useGateFamily()
  const page = usePage()
  // A second tap would go back two steps.
  const { send, endPause } = useSending(undefined, { pause: 1000 })
  page.onShown(endPause)

  function leave() {
    const gate = family.scanPage()
    if (window.history.state?.back === gate) page.router.back()
    else void page.router.replace(gate).catch(() => {})
  }
  return () => void send(leave)
}
