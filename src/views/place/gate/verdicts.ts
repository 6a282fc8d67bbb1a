/*
 * Decides why a scanned ticket is refused, and shows the reason. The two refusal functions only
 * return it, and undefined means that the ticket is accepted; `tell` displays it. Their checks run
 * in a fixed order, and the first that fails gives the reason.
 */
import { showToast } from 'vant'
import type { SiteOrder } from '@/api/endpoints/order'
import type { SoilTicket } from '@/api/endpoints/place'
import type { Segment } from '@/components/sheets/colouredText'
import { askQuestion, type Question } from '@/components/sheets/question'
import { is, sameId, type Id } from '@/utils/loose'
import { ticketCode } from '../facts/facts'
import { masked } from '../masks'

/** Why a truck is not let in: a toast, or a dialog. */
export type Refusal = string | Question

/**
 * Gives undefined and waits for no answer, so a scan can return it directly to say that there is
 * no next page.
 */
export const tell = (refusal: Refusal) =>
  void (typeof refusal === 'string' ? showToast(refusal) : askQuestion(refusal))

const NO_SOIL_TICKET = '扫描有误，请扫描正确的土票二维码'
export const NO_SITE_ORDER = '工单不存在或已失效!'

const notice = (text: string): Question => ({ title: '扫描确认', text, confirmText: '确定' })
export const unreadable = notice(NO_SOIL_TICKET)

/**
 * A missing or empty value shows as a dash, so no line of a dialog ends blank.
 */
const bold = (text?: string): Segment => ({ text: text || '-', colour: 'main' })

const usedNotice = (ticket: SoilTicket): Question => ({
  title: '提示',
  text: [
    ...['该土票已于', bold(ticket.used_time), '被使用'],
    ...['\n使用项目：', bold(ticket.batch_fk?.project_title)],
    ...['\n土票批次：', bold(masked('ticket', 'batch', ticket.batch_number_FK))],
    ...['\n票码：', bold(ticketCode(ticket))],
    ...['\n扫码管理员：', bold(ticket.recipients_fk?.username)],
  ],
  left: true,
  confirmText: '确定',
  closable: true,
})

/** Nothing for a ticket that this dumping site can take. */
export function soilTicketRefusal(ticket: SoilTicket | null, siteId?: Id): Refusal | undefined {
  const issuer = ticket?.batch_fk?.muck_place_fk
  // A ticket without an issuing site cannot be compared, so it counts as a wrong code.
  if (!ticket || !issuer) return NO_SOIL_TICKET
  // Comes before the status, so a foreign ticket is reported as such even if it is used or void.
  if (!sameId(issuer.id, siteId)) return `该土票为${issuer.title ?? ''}土票，非本渣土场土票，请重新核对`
  if (is(ticket.status, 1)) return
  if (is(ticket.status, 2)) return usedNotice(ticket)
  // A void ticket gets a dialog, while a status not handled above gets the plain text and so a
  // toast.
  return is(ticket.status, -1) ? notice('该土票已被作废') : NO_SOIL_TICKET
}

/** Nothing for an order whose ticket serves for unloading. */
export function siteTicketRefusal(order: SiteOrder): Refusal | undefined {
  if (!is(order.work_order_ticket_for_unloading_soil, 1)) return '工地未开启扫描小票卸土功能'
  // A record of unloading means that the ticket has already served once; without one it can be
  // used.
  if (!order.muckplace_unloading) return
  const { create_time, muck_place, manager_user } = order.muckplace_unloading
  const text = [
    ...['该小票已于 ', bold(create_time), ' 完成卸土'],
    ...['\n卸土项目：', bold(muck_place?.title)],
    ...['\n扫码管理员：', bold(manager_user?.username)],
  ]
  return { title: '提示', text, left: true }
}
