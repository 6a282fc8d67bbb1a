import { useBackTo } from '@/composables/useBackTo'
import { useGateFamily } from '@/composables/gate/useGateFamily'

/** The way from a form to the gate: the phone's back key must not open the form of a truck that has left. */
export const useLeave = () => useBackTo(useGateFamily().scanPage)
