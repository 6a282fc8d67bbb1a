/*
 * Finds the orders for a details page from its query. The sources are tried in a fixed order: the
 * held order, an id, an order number, then a period with a plate. The first one that the query
 * names wins and the remaining fields are ignored.
 */
import type { YardServerOrder } from '@/api/endpoints/ware'
import { tellFailure } from '@/api/tellFailure'
import { useWareStore } from '@/store/ware'
import { useWareAdminStore } from '@/store/wareAdmin'
import { useWareBossStore } from '@/store/wareBoss'
import { listOf } from '@/utils/loose'
import { directionOf } from '@/utils/yard'
import { openedHeldOrder } from './heldOrders'

const bySn = { in: 'AC_Ware_getInOrderBySn', out: 'AC_Ware_getOutOrderBySn' } as const

/** The orders that the address of the details names. */
export async function fetchOrders(
  query: Record<string, string>,
  isNewest: () => boolean,
): Promise<YardServerOrder[]> {
  const { id, sn, start_date: startDate, end_date: endDate, car_plate_number: plateNumber } = query
  const direction = directionOf(query.type)
  const ware = useWareStore()

  if (query.offtype) return listOf([openedHeldOrder()])
  // This stands outside the try, so a failure reaches the caller as it is, without tellFailure.
  if (id) return listOf([(await ware[`Ac_${direction}OrderGetOrderById`]({ id })).data])
  try {
    if (sn) return listOf([(await useWareBossStore()[bySn[direction]]({ sn })).data])
    // A period needs both ends; with one missing, the result is empty and no request is sent.
    if (!startDate || !endDate) return []
    const truck = { projectId: useWareAdminStore().project.project_id_FK!, startDate, endDate, plateNumber }
    return listOf((await ware[`AC_${direction}OrderWareCarCountList_api`](truck)).data)
  } catch (failure) {
    // Asked after the failure, so a call that a newer one has overtaken doesn't go through
    // tellFailure.
    throw isNewest() ? tellFailure(failure) : failure
  }
}
