import { sameId } from '@/utils/loose'
import { useOrderStore } from './order'
import { useProjectStore } from './project'

/**
 * Ties an answer to the truck that asked: `const setDriver = forThisTruck(order.MU_set_order_driver)` before
 * the question, `setDriver(answer)` after it. That does nothing once another truck or site is in hand.
 */
export function forThisTruck<Answer extends unknown[]>(
  apply: (...answer: Answer) => void,
): (...answer: Answer) => void {
  const order = useOrderStore()
  const { orderInfo } = order
  const project = useProjectStore()
  const siteId = project.Selected.id
  return (...answer) => {
    if (order.orderInfo === orderInfo && sameId(project.Selected.id, siteId)) apply(...answer)
  }
}
