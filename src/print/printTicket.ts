import { showToast } from 'vant'
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { orderApi, type TicketOrder } from '@/api/endpoints/order'
import { tellFailure } from '@/api/tellFailure'
import { parseJson } from '@/utils/json'
import { is, toNumber, type Id } from '@/utils/loose'
import { shiftCodeAt, workTypeDate } from '@/utils/shift'
import { buildCustomTicketJob } from './releaseTicket/customTicket'
import { buildFixedTicketJob } from './releaseTicket/fixedTicket'
import type { TicketSource } from './releaseTicket/ticketTexts'

/** What a site's tickets are printed with: its configuration, logo and boss, and who prints. */
export type SitePrinting = Omit<TicketSource, 'order'>

// Outside the native app there is no printer, and nothing happens.
const printFixedTicket = (source: TicketSource) => jsbridge.Print(buildFixedTicketJob(source), () => {})
const printCustomTicket = (source: TicketSource) => jsbridge.NewPrint(buildCustomTicketJob(source), () => {})

function send(source: TicketSource) {
  const hasOwnLayout = is(source.siteConfig.printTemplate.definePrintTemplate, 1)
  if (hasOwnLayout) printCustomTicket(source)
  else printFixedTicket(source)
}

/** Whether the site has printing switched off. If so, it shows a toast too. */
export function printsNothing({ siteConfig }: SitePrinting) {
  const { printCount } = siteConfig.print
  const refused = printCount === '' || is(printCount, 0)
  if (refused) showToast('App配置不打印')
  return refused
}

/** The phone stores no shift, so it is derived from the exit time. */
function withShift(order: TicketOrder): TicketOrder {
  if (!order.finish_time) return order
  const work_type = toNumber(order.work_type, -1) >= 0 ? order.work_type : shiftCodeAt(order.finish_time)
  return {
    ...order,
    work_type,
    workTypeDate: order.workTypeDate || workTypeDate(work_type, order.finish_time),
  }
}

/** The order with the signature of who released it, or null when that can't be had. */
async function withSignature(order: TicketOrder): Promise<TicketOrder | null> {
  const { manageSign } = parseJson<{ manageSign?: string }>(order.ext_related?.img_paths, {})
  if (!manageSign) return order
  const url = `${window.AppBaseConfig.imgUrl}${manageSign}?x-oss-process=image/resize,w_160,h_120`
  const reply = await ask(jsbridge.downloadBase64, { url })
  if (!succeeded(reply)) return null
  return { ...order, ext_related: { ...order.ext_related, manageSignBase64: reply?.data.base64 } }
}

/** Prints an order that the phone has released. False: the site prints no tickets. */
export function printOrderTicket(order: TicketOrder, site: SitePrinting) {
  if (printsNothing(site)) return false
  send({ ...site, order: withShift(order) })
  return true
}

/**
 * Prints an order as the server has it. Resolves when printing is over, even after a failure; `onAsked` is
 * called sooner, when the request has ended.
 */
export async function reprintOrderTicket(
  { id, projectId }: { id: Id; projectId?: Id },
  site: SitePrinting,
  onAsked?: () => unknown,
) {
  if (printsNothing(site)) return
  const { printCount = 2 } = site.siteConfig.print
  try {
    const reply = await orderApi.print({ orderId: id, projectId, printCount }).finally(() => void onAsked?.())
    if (reply.status !== 0) throw reply
    if (!reply.data?.order_sn || !reply.data.car_plate_number) {
      showToast('无法打印 ,工单号或者车牌缺失')
      return
    }
    const order = await withSignature(reply.data)
    if (order) send({ ...site, order: withShift(order) })
    else showToast('打印失败')
  } catch (failure) {
    tellFailure(failure, '打印失败')
  }
}
