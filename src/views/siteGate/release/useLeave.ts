import { useGateFamily } from '@/composables/useGateFamily'
import { usePage } from '@/composables/usePage'

/**
 * The way from a form to the gate. Where it can, it goes a step back: the phone's back key must not open the form of
 * a truck that has left.
 */
export function useLeave() {
  const family = useGateFamily()
  const page = usePage()
  let isLeaving = false
  const stay = () => (isLeaving = false)
  page.onShown(stay)

  return () => {
    // A second tap would go back two steps.
    if (isLeaving) return
    isLeaving = true
    page.later(1000, stay)

    const gate = family.scanPage()
    if (window.history.state?.back === gate) page.router.back()
    else void page.router.replace(gate).catch(() => {})
  }
}
