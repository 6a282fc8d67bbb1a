/*
 * Connects the sending of a change request with the list of requests already made for the selected
 * project; that list serves both to show earlier ones and to find the new one.
 */
import { useCreation } from '@/composables/useCreation'
import { useRows } from '@/composables/useRows'
import { useAdminStore } from '@/store/admin'
import { asker } from '@/store/asker'
import { useProjectStore } from '@/store/project'
import { is } from '@/utils/loose'
import { useVariant } from '../variant'
import type { approvalRequest } from './modification'

/** Asks the boss to change an order. */
export function useChangeRequest() {
  const admin = useAdminStore()
  const { id: projectId } = useProjectStore().Selected
  const requests = () => admin.AC_applyUpdateOrderList({ ...asker(), status: 4, projectId })
  const earlier = useRows(requests)
  // Read once during setup: if approval becomes necessary later, this line doesn't load the list.
  if (useVariant().needsApproval.value) void earlier.reload()

  return useCreation(`orderChange_${projectId}`, {
    send: (request: ReturnType<typeof approvalRequest>) => admin.AC_applyUpdateOrder(request),
    newest: async () => (await requests()).data,
    // Type 2 is what `approvalRequest` sends, so other types for the same order don't match.
    isIt: ({ type, order }, { order_sn }) => is(type, 2) && order?.order_sn === order_sn,
    earlier: { idOf: ({ id }) => id, shown: () => earlier.data.value },
  })
}
