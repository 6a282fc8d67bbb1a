import { useOrderStore } from '@/store/order'
import type { ReleaseOrder } from '@/store/order/releaseOrder'
import { sameId, type Id } from '@/utils/loose'
import { useReleaseFields } from '@/components/releaseForm/useReleaseForm'

export interface Choice {
  id: Id
  title: string
}

export const noChoice: Choice = { id: 0, title: '' }

/** A new price would replace one that the user has typed, so it is asked for only when these change. */
const priced = ({ muckplace, mucktype }: ReleaseOrder) => `${muckplace || ''}/${mucktype || ''}`

/**
 * Keeps the order to what its site offers: a remembered choice may be gone by now. `find` looks the order's choice
 * up in the site's list, `correct` is given what it found. What the user has chosen himself stays, though the list
 * may be loaded again meanwhile; so does what a released order holds.
 */
export function useOffered<Row>(find: () => Row | undefined, correct: (row?: Row) => void) {
  const { isModifying, follow, onTruck } = useReleaseFields()
  const order = useOrderStore()
  let isByHand = false
  onTruck(() => (isByHand = false))
  follow(
    () => [order.orderInfo, find()],
    () => {
      if (isByHand || isModifying) return
      const before = priced(order.orderInfo)
      correct(find())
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
