import type { ShownLoading } from '@/components/loadings/shownLoading'
import { asker } from '@/store/asker'
import { useDigMachineStore } from '@/store/digMachine'
import { listOf, type Id } from '@/utils/loose'

/**
 * Whether a loading order is already as the driver wants it, since the answer to his request was lost. Rejects
 * with the server's reason when the order can't be touched, as while that request waits for approval.
 */
export async function isAlready(asWanted: (order: ShownLoading) => boolean, id: Id) {
  const machines = useDigMachineStore()
  const { data } = await machines.AC_getLoadingInfo({ id, ...asker() })
  if (listOf(data).some(asWanted)) return true
  await machines.AC_updateOrderApplyStatus({ diggerLoadingId: id })
  return false
}
