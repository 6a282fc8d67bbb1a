import type { TicketOrder } from '@/api/order'
import { printOrderTicket } from '@/print/printTicket'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { parseJson } from '@/utils/json'

type HeldOrder = TicketOrder & { jsonstr?: string }

/** The native app asks for the ticket of an order that it holds. "1" tells it that this failed. */
export function printFromPhone(argument: HeldOrder | string) {
  try {
    const order: HeldOrder =
      typeof argument === 'string' ? JSON.parse(decodeURIComponent(argument)) : argument
    const { logoBase64, Selected } = useProjectStore()
    if (order.jsonstr)
      order.customized_title =
        parseJson<{ customizedTitle?: string }>(order.jsonstr, {}).customizedTitle ?? ''
    printOrderTicket(order, {
      siteConfig: Selected.projectConfig,
      logoBase64,
      operatorName: useUserStore().info.name,
      siteCreator: Selected.create_user,
    })
    return '0'
  } catch {
    return '1'
  }
}
