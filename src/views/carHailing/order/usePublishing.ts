/*
 * Supplies `useCreation` with what is special about truck orders: how to send one, how to read the
 * newest published ones and how to recognise one by its title. The selected site narrows both the
 * query and the orders already in the store.
 */
import type { HailingTask, TaskRequest } from '@/api/endpoints/carHailing'
import { ifAny, useCreation } from '@/composables/useCreation'
import { PUBLISHED, useCarHailingStore } from '@/store/carHailing'
import { sameId } from '@/utils/loose'
import { roleAndSite } from '../roleAndSite'

/** Publishes a new order for trucks. */
export function usePublishing() {
  const hailing = useCarHailingStore()
  const isOfSite = (order: HailingTask) => sameId(order.project_id_FK, roleAndSite().projectId)

  return useCreation('truckOrder', {
    send: (order: TaskRequest) => hailing.AC_carHailing_createCarOrder(order),
    async newest({ roleId, projectId }) {
      // Only the first ten published orders are read.
      const query = { roleId, projectId, taskStatus: PUBLISHED, page: 1, pageSize: 10 }
      return (await hailing.AC_carHailing_orderList(query)).data?.data
    },
    isIt: (order, { title }) => order.title === title,
    earlier: {
      idOf: ({ task_sn }) => task_sn,
      shown: () => ifAny(hailing.newestOrders.filter(isOfSite)),
    },
  })
}
