/*
 * Turns used tickets and unloading records into the labelled facts that the panel's rows show, and
 * sorts tickets into named groups. Ticket fields that a limit can hide go through the masks here,
 * so a row receives either the value or its mask.
 */
import type { SoilTicket } from '@/api/endpoints/place'
import type { PlaceUnloading } from '@/api/endpoints/placeTicket'
import type { Fact, Facts } from '@/components/orders/card/fact'
import { netWeight } from '@/components/orders/siteOrder'
import { toNumber } from '@/utils/loose'
import { numberInBatch, orDash } from '../batchTexts'
import { masked } from '../masks'

/** The tabs that list used tickets. */
export type TicketLayout = 'bill' | 'buyer' | 'nitou'

/**
 * The layout decides the order and the buyer: "bill" names him, "buyer" leaves a false entry in
 * his place, and "nitou" puts him last.
 */
export function ticketFacts(ticket: SoilTicket, layout: TicketLayout, admin: boolean): Facts {
  const { batch_fk: batch } = ticket
  const time = { label: '时间：', value: ticket.used_time }
  const code = {
    label: '票码：',
    value: masked('ticket', 'code', numberInBatch(ticket.ticket_number, batch)),
  }
  const number = { label: '土票批次：', value: masked('ticket', 'batch', ticket.batch_number_FK) }
  const buyer = { label: '购票人：', value: masked('ticket', 'buyer', batch?.purchaser_name) }
  // The unit is part of the masked value, because the mask brings its own "张".
  const used = { label: '批次已使用：', value: masked('ticket', 'used', `${orDash(batch?.used_count)}张`) }
  const soilType = { label: '土类型：', value: batch?.muck_type_name }
  const manager = {
    label: admin || layout === 'nitou' ? '管理员：' : '进场管理员：',
    value: ticket.recipients_fk?.username,
  }
  const link: Fact = {
    label: '关联泥头：',
    value: ticket.order_related?.building_order_sn ? [{ text: '已关联', colour: 'main' }] : '未关联',
  }
  return layout === 'nitou'
    ? [time, link, number, code, used, manager, soilType, buyer]
    : [time, code, number, layout === 'bill' && buyer, used, manager, link]
}

/**
 * Without an order there is no row content at all. A hopper above 0 gives the volume, anything
 * else the net weight.
 */
export function unloadingFacts({ muckorder: order, ...unloading }: PlaceUnloading): Facts {
  if (!order) return []
  return [
    { label: '车牌：', value: order.car_plate_number },
    toNumber(order.carhopper, 0) > 0
      ? { label: '方数：', value: `${order.carhopper}方` }
      : { label: '吨数：', value: `${netWeight(order)}吨` },
    { label: '卸土区域：', value: unloading.unloading_area?.place_name },
    { label: '管理员：', value: unloading.manager_user?.username },
    { label: '卸土时间：', value: unloading.create_time },
  ]
}

export interface TicketGroup {
  name: string
  list: SoilTicket[]
}

/**
 * Compares the times as text, so they must be written in a form that sorts by date. A ticket
 * without a time goes to the end.
 */
const newestFirst = (a: SoilTicket, b: SoilTicket) => (b.used_time ?? '').localeCompare(a.used_time ?? '')
/**
 * "12" ranks as 12. "03" and "乙" share the highest rank, and as their difference is 0, the stable
 * sort leaves them in the order in which the map met them.
 */
const rank = ({ name }: TicketGroup) => (/^(0|[1-9]\d*)$/.test(name) ? Number(name) : Number.MAX_VALUE)

/** Names that are whole numbers come first, rising; the others as they occur. */
export function groupTickets(tickets: SoilTicket[], by: 'purchaser_name' | 'project_title'): TicketGroup[] {
  const groups = new Map<string, SoilTicket[]>()
  for (const ticket of tickets) {
    const name = orDash(ticket.batch_fk?.[by])
    if (!groups.has(name)) groups.set(name, [])
    groups.get(name)!.push(ticket)
  }
  // Sorting in place is harmless to the caller, since these lists were built above.
  return [...groups]
    .map(([name, list]) => ({ name, list: list.sort(newestFirst) }))
    .sort((a, b) => rank(a) - rank(b))
}
