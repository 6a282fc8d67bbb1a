import { isOn, sameId } from '@/utils/loose'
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

/** The same for an answer that fills in a field: what was chosen on a slow network meanwhile stays. */
export function unlessChosen<Answer extends unknown[]>(
  field: 'carhopper' | 'carCompanyId' | 'mucktypeId',
  apply: (...answer: Answer) => void,
) {
  const order = useOrderStore()
  const before = order.orderInfo[field]
  return forThisTruck((...answer: Answer) => {
    const now = order.orderInfo[field]
    if (!isOn(now) || sameId(now, before)) apply(...answer)
  })
}
