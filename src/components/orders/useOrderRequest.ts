import type { SiteOrder } from '@/api/endpoints/order'
import { useCreation } from '@/composables/useCreation'
import { useAdminStore } from '@/store/admin'
import { asker } from '@/store/asker'
import { useProjectStore } from '@/store/project'
import { is } from '@/utils/loose'

/** Asks the boss to delete an order (type 0) or to make it normal (1): only one such request can wait for him. */
export function useOrderRequest(type: 0 | 1) {
  const askOnce = useCreation(`orderRequest_${type}`, {
    send: ({ request }: { order_sn: string; request: () => Promise<unknown> }) => request(),
    async newest() {
      const { id: projectId } = useProjectStore().Selected
      return (await useAdminStore().AC_applyUpdateOrderList({ ...asker(), status: 4, projectId })).data
    },
    isIt: (row, { order_sn }) =>
      is(row.type, type) && (is(row.status, 0) || is(row.status, 1)) && row.order?.order_sn === order_sn,
  })

  return ({ id, order_sn }: SiteOrder, request: () => Promise<unknown>) => askOnce({ order_sn, request }, id)
}
