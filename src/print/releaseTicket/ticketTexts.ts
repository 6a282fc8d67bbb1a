import dayjs from 'dayjs'
import type { TicketOrder } from '@/api/endpoints/order'
import type { SiteConfig } from '@/utils/config'
import { parseJson } from '@/utils/json'
import { is, toNumber } from '@/utils/loose'
import { workTypeTxt } from '@/utils/shift'
import { ticketQrBaseUrl } from '@/print/elements'
import { timeText } from '@/utils/time'

/** What tickets need of a site's configuration. */
export interface TicketConfig extends Pick<SiteConfig, 'checkedPrintData' | 'printlist'> {
  printTemplate: Partial<SiteConfig['printTemplate']>
  print: Partial<SiteConfig['print']>
  in_out: Partial<SiteConfig['in_out']>
  work: Partial<SiteConfig['work']>
}

/** All that a ticket is made of. */
export interface TicketSource {
  order: TicketOrder
  siteConfig: TicketConfig
  logoBase64?: string
  /** Who reprints the ticket. */
  operatorName?: string
  /** The boss of the site; `config` is the JSON text of his account's settings. */
  siteCreator?: { config?: string | null }
}

const hopperStatusText = (status: unknown) => ['', '平斗', '未装满'][Number(status)] ?? ''

/** Which print of its ticket this is, from 1. */
export const printNumber = (order: Pick<TicketOrder, 'amount'>) => toNumber(order.amount, 0) + 1

/** The load stands closer to a short plate. */
export const isShortPlate = (plate: string) => plate !== '' && plate.length <= 7

type Loose = string | number | null | undefined

/** The first value that isn't empty, as text. */
export const firstText = (...values: Loose[]) => String(values.find(Boolean) ?? '')

const titleOf = (value: TicketOrder['muckplace']) =>
  firstText(typeof value === 'object' ? value?.title : value)

const inTons = (weight: TicketOrder['in_weight']) => `${toNumber(weight, 0).toFixed(2)}吨`

function hopperSize({ carhopper }: TicketOrder) {
  const size = toNumber(carhopper, 0)
  return size > 0 ? `(${size}方)` : ''
}

/** Whether a ticket shows weights: for a load in tons as soon as there are any, else only real ones. */
export function showsWeights({ carhopper, in_weight, out_weight }: TicketOrder) {
  const volume = carhopper === '' ? 0 : toNumber(carhopper, NaN)
  const heaviest = Math.max(toNumber(in_weight, -1), toNumber(out_weight, -1))
  return volume > 0 ? heaviest > 0 : volume === 0 && heaviest >= 0
}

/** When the truck came in: an order that was never entered has its exit time there. */
function entryTime({ create_time, finish_time, temp_create_time }: TicketOrder) {
  const entered = create_time && create_time !== '0000-00-00 00:00:00' && create_time !== finish_time
  return firstText(entered ? create_time : temp_create_time)
}

/** What the lines of a ticket say, without their labels. Empty where the order has nothing to say. */
export function ticketTexts(order: TicketOrder, config: TicketConfig) {
  const ext = order.ext_related
  const now = dayjs()
  const number = printNumber(order)
  const orderNumber = firstText(order.order_sn)
  const shift = workTypeTxt(order.work_type)
  const shiftAtExit = shift && !is(config.work.showWorkType, 1) ? `(${shift})` : ''
  const weighedTwice = [order.in_weight, order.out_weight].every((weight) => toNumber(weight, -1) >= 0)
  const netWeight = Math.abs(toNumber(order.out_weight, 0) - toNumber(order.in_weight, 0)).toFixed(2)
  const loadedBy = order.diggerLoadingInfo?.digger_related?.number
  const { diggerNumber } = parseJson<{ diggerNumber?: string }>(order.extra_digger_info, {})

  return {
    qrCode: `${ticketQrBaseUrl()}?o=${orderNumber}&t=${number}`,
    siteTitle: firstText(order.buildingproject?.title, order.project_title),
    dumpCompany: firstText(order.buildingproject?.dumper_company?.title, order.dump_company),
    plate: firstText(order.car_plate_number),
    orderNumber,
    hopperSize: hopperSize(order),
    hopperState: hopperStatusText(order.out_hopper_status),
    boss: firstText(order.captain_name, order.captain?.username),
    fleet: firstText(order.car_company).trim(),
    driver: firstText(order.driver_name, order.driver?.username),
    releasedBy: firstText(order.manager_out?.username),
    dumpWay: is(order.is_assign, 0) ? '自倒' : titleOf(order.muckplace).slice(0, 16),
    muckType: titleOf(order.mucktype),
    customContent: firstText(order.customized_title, ext?.customized_related?.title, '-'),
    excavator: firstText(order.digger_name, ext?.digger_list?.digger_name, loadedBy),
    excavatorNumber: firstText(diggerNumber, loadedBy),
    netWeight,
    netLoad: weighedTwice && Number(netWeight) > 0 ? `(${Number(netWeight)}吨)` : '',
    weights: `进场车重：${inTons(order.in_weight)}     出场车重：${inTons(order.out_weight)}`,
    price: `${order.price || 0}元`,
    shift: shift && `${shift}(${dayjs(order.workTypeDate || now).format('M月D日')})`,
    remark: firstText(ext?.order_remark, order.order_remark),
    entrySource: order.in_muckplace === 'null' ? '' : firstText(order.in_muckplace),
    entryTime: entryTime(order),
    exitTime: firstText(order.finish_time) + shiftAtExit,
    printTime: timeText(now) + (number === 1 ? '(第1次)' : ''),
  }
}

export type TicketTexts = ReturnType<typeof ticketTexts>
