import { useDetailOpening } from '@/composables/useReturnMark'
import { FROM_STATISTICS, GO_BACK_PRO_VIEW } from '@/utils/local_key'
import type { Id } from '@/utils/loose'

/** Which orders of a plate the list shows; the shift is the common filter's unless it is named. */
export interface PlateOrders {
  /** "YYYY-MM-DD"; with the time of day from the custom statistics. */
  start_date?: string
  end_date?: string
  workType?: string
  /** 0: the drivers chose where to unload. */
  isAssign?: 0 | 1
  muckPlaceId?: Id
  car_company_id?: Id
  diggerId?: Id
  isLoadingDigger?: Id
  /** Only the orders stored on the phone. */
  type?: 'nat'
}

/** Opens the orders of a plate. The current page keeps its days for the user's return. */
export function usePlateOrders() {
  const openDetails = useDetailOpening(GO_BACK_PRO_VIEW)
  return (plate: string, orders: PlateOrders, { fromStatistics = false } = {}) => {
    openDetails({ path: '/common/orderList', query: { ...orders, car_plate_number: plate } })
    if (fromStatistics) localStorage.setItem(FROM_STATISTICS, '1')
    else localStorage.removeItem(FROM_STATISTICS)
  }
}
