import { isOn, sameId } from '@/utils/loose'
import { useOrderStore } from './index'
import type { ChoiceKey } from './releaseOrder'
import { useProjectStore } from '@/store/project'

/** Gives a function that tells whether the truck and the site of this moment are still in hand. */
export function thisTruck() {
  const order = useOrderStore()
  const { orderInfo } = order
  const project = useProjectStore()
  const siteId = project.Selected.id
  return () => order.orderInfo === orderInfo && sameId(project.Selected.id, siteId)
}

/**
 * Ties an answer to the truck that asked: `const setDriver = forThisTruck(order.MU_set_order_driver)` before
 * the question, `setDriver(answer)` after it. That does nothing once another truck or site is in hand.
 */
export function forThisTruck<Answer extends unknown[]>(
  apply: (...answer: Answer) => void,
): (...answer: Answer) => void {
  const isInHand = thisTruck()
  return (...answer) => {
    if (isInHand()) apply(...answer)
  }
}

/** The same for an answer that fills in a field: it replaces what is only remembered, never what was chosen. */
export function unlessChosen<Answer extends unknown[]>(field: ChoiceKey, apply: (...answer: Answer) => void) {
  const { orderInfo } = useOrderStore()
  return forThisTruck((...answer: Answer) => {
    const { [field]: now, remembered, setByTemplate } = orderInfo
    const isRemembered = sameId(now, remembered?.[field]) && !setByTemplate?.includes(field)
    if (!isOn(now) || isRemembered) apply(...answer)
  })
}
