import { sameId } from '@/utils/loose'
import { useOrderStore } from './index'
import { useProjectStore } from '@/store/project'

/** Returns a function that tells whether the current truck and site are still the same as now. */
export function thisTruck() {
  const order = useOrderStore()
  const { orderInfo } = order
  const project = useProjectStore()
  const siteId = project.Selected.id
  return () => order.orderInfo === orderInfo && sameId(project.Selected.id, siteId)
}

/**
 * Guards against late replies: call `const setDriver = forThisTruck(order.MU_set_order_driver)` before the
 * request and `setDriver(answer)` after it. That does nothing if the truck or site has changed.
 */
export function forThisTruck<Answer extends unknown[]>(
  apply: (...answer: Answer) => void,
): (...answer: Answer) => void {
  const isInHand = thisTruck()
  return (...answer) => {
    if (isInHand()) apply(...answer)
  }
}
