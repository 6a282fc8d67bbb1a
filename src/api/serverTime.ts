import { isLostNetwork } from '@/utils/failure'
import type { Id } from '@/utils/loose'
import { orderApi } from './endpoints/order'

/**
 * The server tells its time only beside a truck's last release, so it is asked for a machine's. Nothing if it
 * doesn't tell, as for a machine that it doesn't know. Rejects if the network is lost.
 */
export async function serverTime({ projectId = '', diggerId }: { projectId?: Id; diggerId?: Id }) {
  try {
    const truck = { projectId, plateNumber: String(diggerId) }
    const { data } = await orderApi.latestTime({ ...truck, timeout: 6000 })
    return data?.serverTime
  } catch (failure) {
    if (isLostNetwork(failure)) throw failure
  }
}
