import { ask, isUnanswered, jsbridge, succeeded } from '@/api/jsbridge'
import type { DiggerLoading, NativeSiteOrder, OrderOperation } from '@/api/endpoints/order'
import { is, listOf, type Id } from '@/utils/loose'
import { withLoading } from './siteOrder'

/** For a truck that has only entered, the muck type and place are those of its entry. */
const withEntry = (order: NativeSiteOrder): NativeSiteOrder =>
  is(order.index, 0)
    ? {
        ...order,
        in_mucktype: order.mucktype || order.in_mucktype,
        in_muckplace: order.muckplace || order.in_muckplace,
      }
    : order

/** The phone keeps the record of the dumping site inside the loading order. */
function withPlace(order: NativeSiteOrder): NativeSiteOrder {
  const { muckplace_related }: Pick<NativeSiteOrder, 'muckplace_related'> & DiggerLoading =
    order.diggerLoadingInfo ?? {}
  return muckplace_related ? { ...order, muckplace_related } : order
}

/** The orders of a site that the phone holds, as the cards read them; without a plate, those of all trucks. */
export async function readHeldOrders(projectId: Id, plate?: string) {
  const reply = await ask(jsbridge.carCountInfo, { projectId, plate })
  if (isUnanswered(reply)) throw reply
  const rows = succeeded(reply) ? (listOf(reply?.data) as unknown as NativeSiteOrder[]) : []
  return rows.map((row) => withEntry(withPlace(withLoading(row))))
}

type HeldEntry = OrderOperation & OrderOperation['content'] & { type?: Id; username?: string }

function asOperation(entry: HeldEntry): OrderOperation {
  if (is(entry.type, 1)) {
    const { printCount, username, create_time, ...print } = entry
    return { ...print, content: { printCount }, operator: { username }, operation_time: create_time }
  }
  const { update, before, ...change } = entry
  return { ...change, content: { update, before } }
}

/** The prints and changes of a held order, in the server's form. Empty when the phone can't tell. */
export async function readHeldHistory(order_sn: string) {
  const reply = await ask(jsbridge.getOrderHistory, { order_sn })
  return succeeded(reply) ? listOf<HeldEntry>(reply?.data).map(asOperation) : []
}
