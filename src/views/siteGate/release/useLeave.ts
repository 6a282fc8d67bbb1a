import { useBackTo } from '@/composables/useBackTo'
import { useGateFamily } from '@/composables/gate/useGateFamily'

/** Goes from a form back to the gate, so that the back key can't reopen the form of a released truck. */
export const useLeave = () => useBackTo(useGateFamily().scanPage)
