import { ask, isUnanswered, jsbridge, succeeded } from '@/api/jsbridge'
import { yardRecordToServerOrder, type HeldYardOrder } from '@/print/otherTickets/yardRecord'
import { printYardTicket } from '@/print/otherTickets/yardTicket'
import { parseJson } from '@/utils/json'
import { listOf, toNumber, type Id } from '@/utils/loose'
import { HELD_ORDER } from './yardOrder'

/** `inOut`: 1 in, 2 out, 3 and 4 their second weighings */
export type HeldRow = HeldYardOrder & { id: Id; inOut: Id }

function recordIn(text: unknown) {
  const record = parseJson<HeldYardOrder | undefined>(text, undefined)
  return typeof record === 'object' ? record : undefined
}

/** What the phone has not yet uploaded, without the records that can't be read. */
export async function readHeldOrders(): Promise<HeldRow[]> {
  const reply = await ask(jsbridge.GetSupplyList, undefined)
  if (isUnanswered(reply)) throw reply
  return listOf(succeeded(reply) ? reply?.data : []).flatMap(({ date, type, ID, isUpload }) => {
    const record = recordIn(date)
    return record ? [{ ...record, inOut: type, id: ID, isUpload }] : []
  })
}

/** The one that the list has opened, under the server's names. */
export function openedHeldOrder() {
  const record = recordIn(localStorage.getItem(HELD_ORDER))
  return record && yardRecordToServerOrder(record)
}

/** The phone counts the print first, so that the ticket can be stamped as a reprint. */
export async function reprintHeldOrder(id: Id, type: Id) {
  const read = await ask(jsbridge.GetSupplybyid, { id })
  const record = succeeded(read) && recordIn(read?.data)
  if (!record) throw read
  const counted = { ...record, printCount: toNumber(record.printCount, 0) + 1 }
  const written = await ask(jsbridge.updateSupplyByid, { id, data: JSON.stringify(counted) })
  if (!succeeded(written)) throw written
  const saved = recordIn(written?.data) ?? counted
  await printYardTicket({ orderInfo: { ...saved, print_count: saved.printCount, in_out: type } })
}
