/*
 * Builds the labelled lines that describe a site's order or a soil ticket. `siteOrderFacts`
 * includes the lines of `loadFacts` on demand, and `soilTicketFacts` takes its code from
 * `ticketCode`. A line whose condition fails remains in the list as a falsy entry, so a reader of
 * the list has to skip those.
 */
import type { SiteOrder } from '@/api/endpoints/order'
import type { SoilTicket } from '@/api/endpoints/place'
import type { Facts } from '@/components/orders/card/fact'
import { hasExit, netWeight } from '@/components/orders/siteOrder'
import { toNumber, type Id } from '@/utils/loose'
import { numberInBatch } from '../batchTexts'
import { masked } from '../masks'

/**
 * A missing amount counts as 0.
 */
const isAbove0 = (amount?: Id) => toNumber(amount, 0) > 0

/** Empty without a weight. */
export const tonsText = (weight?: Id) => (isAbove0(weight) ? `${weight}吨` : '')

/** What the building site has measured: cubic metres, or else tons. */
export function loadFacts(order: SiteOrder): Facts {
  // The path of the exit picture serves as the sign that the truck has left.
  const { carhopper, in_weight, out_weight, out_img_path: hasLeft } = order
  // A volume rules out the weights even before the exit: 2 cubic metres without an exit give one
  // falsy entry and thus no line.
  if (isAbove0(carhopper)) return [hasExit(order) && { label: '方数', value: `${carhopper}方` }]
  const net = netWeight(order)
  // After the exit, one weight above 0 is enough to show the exit weight, so 15.2 in and nothing
  // out shows 0 tons out. Before the exit only the entry weight can appear.
  return [
    hasLeft && net && { label: '净重', value: tonsText(net) },
    isAbove0(in_weight) && { label: '进场车重', value: tonsText(in_weight) },
    hasLeft && [in_weight, out_weight].some(isAbove0) && { label: '出场车重', value: `${out_weight || 0}吨` },
  ]
}

export interface OrderView {
  withLoad?: boolean
  /** While the truck is checked, not afterwards. */
  atGate?: boolean
}

/** The order with which a truck has left its building site. */
export function siteOrderFacts(order: SiteOrder, { withLoad, atGate }: OrderView): Facts {
  const plate = { label: atGate ? '车牌号码：' : '车牌号', value: order.car_plate_number }
  const place = { label: '渣土场', value: order.muckplace || '自倒' }
  // At the gate the place comes before the plate, elsewhere after it.
  return [
    { label: '泥头', value: order.project_title },
    { label: '土类型', value: order.mucktype },
    ...(withLoad ? loadFacts(order) : []),
    ...(atGate ? [place, plate] : [plate, place]),
    { label: '工地出场时间', value: order.finish_time },
  ]
}

/**
 * The number and the batch's count are joined first, as in "3/50", and the whole text is then
 * masked.
 */
export const ticketCode = ({ ticket_number, batch_fk }: Partial<SoilTicket>) =>
  masked('ticket', 'code', numberInBatch(ticket_number, batch_fk))

/** A soil ticket; one that `isUsed` also tells when, and who took it. */
export function soilTicketFacts(ticket: Partial<SoilTicket>, { isUsed = false } = {}): Facts {
  const batch = ticket.batch_fk
  // A used ticket takes the number from its batch, an unused one from its own field.
  const batchNumber = isUsed ? batch?.batch_number : ticket.batch_number_FK
  // The destination of a used ticket is the place noted in the batch, or the title of the linked
  // place if there is none.
  return [
    { label: '泥头', value: batch?.project_title },
    { label: '泥尾', value: (isUsed && batch?.muck_place) || batch?.muck_place_fk?.title },
    { label: '土票批次', value: masked('ticket', 'batch', batchNumber) },
    { label: '票码', value: ticketCode(ticket) },
    { label: '购票人', value: masked('ticket', 'buyer', batch?.purchaser_name) },
    { label: '土类型', value: batch?.muck_type_name },
    { label: '车斗大小', value: batch?.car_hopper ? `${batch.car_hopper}方` : '' },
    isUsed && { label: '使用时间', value: ticket.used_time },
    isUsed && { label: '进场管理员', value: ticket.recipients_fk?.username },
    { label: '土票说明', value: batch?.ticket_remark, lines: 1 },
    isUsed && { label: '打印备注', value: ticket.batch_history_fk?.print_remark, lines: 1 },
  ]
}
