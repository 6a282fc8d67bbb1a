import { onDeactivated, onUnmounted, ref } from 'vue'
import type { PlateQuestion } from './carInfo'

/** The user's decision about a plate. All members are absent when he left the page instead. */
export interface Decision {
  plate?: string
  rescan?: true
  cancelled?: true
}

/** The dialogs of the gate. */
export interface PlateDialogs {
  /** For a plate that the phone or a camera has read. */
  confirm: (question: PlateQuestion) => Promise<Decision>
  /** For a photo of the truck. */
  type: (question: Pick<PlateQuestion, 'carInfo'>) => Promise<Decision>
}

let leave = () => {}

/** Closes the open question, as if the user had left the page. */
export const leavePlateQuestion = () => leave()

/** A dialog that one call opens: `ask()` resolves with the decision. */
export function usePlateDecision() {
  const isOpen = ref(false)
  let settle: (decision: Decision) => void = () => {}

  function decide(decision: Decision) {
    isOpen.value = false
    settle(decision)
  }
  onDeactivated(() => decide({}))
  onUnmounted(() => decide({}))

  function ask() {
    decide({})
    isOpen.value = true
    leave = () => decide({})
    return new Promise<Decision>((resolve) => (settle = resolve))
  }
  return { isOpen, ask, decide }
}
