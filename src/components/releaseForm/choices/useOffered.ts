import { useOrderStore } from '@/store/order'
import type { ReleaseOrder } from '@/store/order/releaseOrder'
import { sameId, type Id } from '@/utils/loose'
import { useReleaseFields } from '@/components/releaseForm/useReleaseForm'

export interface Choice {
  id: Id
  title: string
}

export const noChoice: Choice = { id: 0, title: '' }

/** The price is requested only when these change: a new one would overwrite what the user has typed. */
const priced = ({ muckplace, mucktype }: ReleaseOrder) => `${muckplace || ''}/${mucktype || ''}`

/**
 * Corrects a remembered choice that the site no longer offers. `find` looks the order's choice up in the
 * site's list, and `correct` gets the result. A choice made by hand, or that of a released order, is never
 * corrected, even when the list is reloaded.
 */
export function useOffered<Row>(find: () => Row | undefined, correct: (row?: Row) => void) {
  const { isModifying, follow, onShowing } = useReleaseFields()
  const order = useOrderStore()
  let isByHand = false
  onShowing(() => (isByHand = false))
  follow(
    () => [order.orderInfo, find()],
    () => {
      if (isByHand || isModifying) return
      const before = priced(order.orderInfo)
      const { filledBy } = order.orderInfo
      correct(find())
      // A corrected choice still belongs to who has made it.
      order.orderInfo.filledBy = filledBy
      if (priced(order.orderInfo) !== before) order.AC_calcOrderPrice()
    },
  )
  return {
    /** Call it when the user chooses. */
    byHand: () => (isByHand = true),
  }
}

export const findChoice = <Row extends { id: Id }>(rows: Row[], id?: Id) =>
  rows.find((row) => sameId(row.id, id))

/** The site's list with the choice of a released order, which stays on offer when the site has dropped it. */
export const withKept = (rows: Choice[], kept?: Choice) =>
  kept && Number(kept.id) && !findChoice(rows, kept.id) ? [...rows, kept] : rows
