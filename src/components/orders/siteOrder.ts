import type { DiggerLoading, NativeSiteOrder, SiteOrder } from '@/api/endpoints/order'
import { parseJson } from '@/utils/json'
import { is, isOn, type Id } from '@/utils/loose'

const textsByCode = (texts: Record<string, string>) => (code: Id | null | undefined) =>
  texts[String(code)] ?? ''

export const uploadText = textsByCode({ 0: '未上传', 1: '已上传', 3: '已删除' })
export const entryHopperText = textsByCode({ 1: '空斗', 2: '沾斗' })
export const exitHopperText = textsByCode({ 1: '平斗', 2: '未装满' })
export const linkWayText = textsByCode({
  1: '车牌自动关联',
  2: '出场手动关联',
  3: '挖机手动关联',
  4: '时间自动关联',
})

/** Only the phone's orders have an upload state. */
export const isHeldOrder = ({ isupload }: NativeSiteOrder) => parseInt(String(isupload)) >= 0

export const hasExit = (order: SiteOrder) => isOn(order.manage_out_user_id_FK)

export const isSettled = (order: SiteOrder) => isOn(order.finance_done) || isOn(order.finance_muckpalce_done)

export const awaitsReview = ({ updateOrder }: SiteOrder) =>
  is(updateOrder?.status, 0) || is(updateOrder?.status, 1)

export const dumpWay = (order: SiteOrder) => (is(order.is_assign, 0) ? '自倒' : (order.muckplace ?? ''))

/** Tons; 0 while a weight is missing. */
export function netWeight({ in_weight, out_weight }: SiteOrder) {
  const difference = parseFloat(String(out_weight)) - parseFloat(String(in_weight))
  return Math.abs(Math.round(difference * 100) / 100) || 0
}

/** What was handed to the phone at the release. */
export const outRecordOf = ({ jsonstr }: NativeSiteOrder) =>
  parseJson<{ type?: Id; customizedTitle?: string; bindType?: Id }>(jsonstr, {})

/** The phone keeps this record as JSON text. */
export function loadingInfoOf({ diggerLoadingInfo: info }: SiteOrder) {
  return typeof info === 'string'
    ? parseJson<DiggerLoading | undefined>(info, undefined)
    : (info ?? undefined)
}

/** The order with all that is known of its loading in `diggerLoadingInfo`; absent when nothing is. */
export function withLoading<Order extends SiteOrder>(order: Order): Order {
  const info = loadingInfoOf(order)
  return { ...order, diggerLoadingInfo: order.digger_loading ? { ...info, ...order.digger_loading } : info }
}

export const signatureOf = ({ ext_related }: SiteOrder) =>
  parseJson<{ manageSign?: string }>(ext_related?.img_paths, {}).manageSign
