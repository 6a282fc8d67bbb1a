import type { TicketOrder } from '@/api/endpoints/order'
import { sitePrinting } from '@/composables/gate/sitePrinting'
import { printOrderTicket } from '@/print/printTicket'
import { parseJson } from '@/utils/json'

type HeldOrder = TicketOrder & { jsonstr?: string }

/** The native app asks for the ticket of an order that it holds. "1" tells it that this failed. */
export function printFromPhone(argument: HeldOrder | string) {
  try {
    const order: HeldOrder =
      typeof argument === 'string' ? JSON.parse(decodeURIComponent(argument)) : argument
    if (order.jsonstr)
      order.customized_title =
        parseJson<{ customizedTitle?: string }>(order.jsonstr, {}).customizedTitle ?? ''
    printOrderTicket(order, sitePrinting())
    return '0'
  } catch {
    return '1'
  }
}
