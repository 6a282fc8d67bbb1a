/*
 * Turns an order into the labelled lines of its card. An entry whose condition fails stays in the
 * list as a falsy value, so whoever shows the list has to filter it; an entry with an empty value
 * is a real line and reads "-". `orderFacts` assembles the full list from the smaller functions,
 * and falls back from the order's own fields to its linked records where one of them may lack a
 * value.
 */
import type { NativeSiteOrder, SiteOrder } from '@/api/endpoints/order'
import { Operation, operationsOf } from '@/components/orders/history/history'
import {
  entryHopperText,
  exitHopperText,
  hasExit,
  isHeldOrder,
  loadingInfoOf,
  netWeight,
  outRecordOf,
  uploadText,
} from '@/components/orders/siteOrder'
import type { Segment } from '@/components/sheets/colouredText'
import { orderStatus } from '@/utils/format'
import { is, toNumber } from '@/utils/loose'
import { workTypeTxt } from '@/utils/shift'
import type { Facts } from './fact'

/** The context in which a card is shown. */
export interface CardSetting {
  /** The card is in the list of orders stored on the phone. */
  isHeldList?: boolean
  /** Which truck of its period it is. */
  sequence?: number
  /**
   * Adds the line that tells whether the driver or the site manager released the truck.
   */
  showsReleaseRole?: boolean
}

/**
 * False for an order outside the held list, even with status 1. The steps use it too, to leave out
 * the loading.
 */
export const isEntryOnly = (order: NativeSiteOrder, { isHeldList }: CardSetting) =>
  !!isHeldList && (is(order.index, 0) || is(order.status, 1))

export const heldStatus = ({ index }: NativeSiteOrder) => (is(index, 0) ? '未出场' : '已出场')

/**
 * An absent or empty work type counts as -1 and fails, whereas 0 is a valid shift.
 */
export const hasShift = ({ work_type, status }: SiteOrder) => toNumber(work_type, -1) >= 0 && !is(status, 1)

export const isPriced = (order: SiteOrder) => hasExit(order) && !!order.out_img_path

/**
 * Once the order counts as priced, a missing price reads "0元/车" instead of dropping the line.
 */
export const priceFact = (order: SiteOrder) =>
  isPriced(order) && { label: '价格', value: `${order.price || 0}元/车` }

export function driverFacts({ driver, driver_name, driver_mobile, tiandun_car }: SiteOrder): Facts {
  const name = driver_name || driver?.username
  // A number from either source brings up the phone line, but a linked driver decides its value:
  // `driver: {}` with `driver_mobile: '139'` reads "-".
  return [
    name && { label: '司机', value: name },
    (driver?.mobile || driver_mobile) && { label: '司机电话', value: driver ? driver.mobile : driver_mobile },
    tiandun_car?.ownerName && { label: '所属公司', value: tiandun_car.ownerName },
  ]
}

/**
 * A held order shows its exit state and its upload state, such as "未出场(未上传)". For the others only
 * status 4 is coloured.
 */
function status(order: NativeSiteOrder): string | Segment[] {
  if (isHeldOrder(order))
    return [heldStatus(order), { text: `(${uploadText(order.isupload)})`, colour: 'bad' }]
  const text = orderStatus(order.status ?? '')
  return is(order.status, 4) ? [{ text, colour: 'good' }] : text
}

function loadingFact(order: SiteOrder) {
  // The first record with a number supplies it, but status -1 in either one marks the loading as
  // deleted. Without a number there is no line, and so no mark.
  const records = [loadingInfoOf(order), order.digger_loading]
  const number = records.find((record) => record?.digger_loading_number)?.digger_loading_number
  const isDeleted = records.some((record) => is(record?.status, -1))
  const mark: Segment[] = isDeleted ? [{ text: '(已删除)', colour: 'bad' }] : []
  return number && { label: '装车单号', value: [...mark, String(number)] }
}

function loadFacts(order: NativeSiteOrder): Facts {
  const { in_weight, out_weight, out_img_path, carhopper, ext_related: more } = order
  // Weights may be text or absent, so they are compared as numbers. With `in_weight` 15 and no
  // `out_weight`, an order with an exit photo shows "0吨" as its exit weight.
  const [isWeighedIn, isWeighedOut] = [in_weight, out_weight].map((weight) => toNumber(weight, 0) > 0)
  // The order's own status wins if it has a text; 0 has none at the exit, so a 2 in `ext_related`
  // then gives "未装满".
  const entryHopper = entryHopperText(order.in_hopper_status) || entryHopperText(more?.in_hopper_status)
  const exitHopper = exitHopperText(order.out_hopper_status) || exitHopperText(more?.out_hopper_status)
  return [
    out_img_path && netWeight(order) && { label: '净重', value: `${netWeight(order)}吨` },
    isWeighedIn && { label: '进场车重', value: `${in_weight}吨` },
    out_img_path && (isWeighedIn || isWeighedOut) && { label: '出场车重', value: `${out_weight || 0}吨` },
    hasExit(order) && !is(carhopper, 0) && { label: '方数', value: carhopper && `${carhopper}m³` },
    entryHopper && { label: '进场车斗状态', value: entryHopper },
    exitHopper && { label: '出场车斗状态', value: exitHopper },
  ]
}

export function orderFacts(order: NativeSiteOrder, setting: CardSetting = {}): Facts {
  const { order_sn, project_title, ext_related: more } = order
  const outRecord = outRecordOf(order)
  // If there is a `jsonstr`, its title counts even when it is absent; `ext_related` isn't asked
  // then.
  const custom = order.jsonstr ? outRecord.customizedTitle : more?.customized_related?.title
  // In the held list the type comes from the exit record. An unreadable `jsonstr` has no type
  // there, so the release is put down to the site manager.
  const byDriver = is(setting.isHeldList ? outRecord.type : order.type, 1)
  const remark = more?.order_remark || order.order_remark
  // Operations are looked up for status -1 alone, and the first deletion found supplies the name.
  const [deletion] = is(order.status, -1) ? operationsOf(order, Operation.deleted) : []
  return [
    project_title && setting.sequence && { label: '车序', value: `第${setting.sequence}车` },
    order_sn && hasExit(order) && { label: '工单编号', value: order_sn },
    project_title && { label: '工地名称', value: project_title },
    { label: '工单状态', value: status(order) },
    loadingFact(order),
    ...driverFacts(order),
    hasShift(order) && { label: '班次', value: is(order.type, 1) ? '白班' : workTypeTxt(order.work_type) },
    priceFact(order),
    !isEntryOnly(order, setting) && { label: '自定义内容', value: custom },
    ...loadFacts(order),
    setting.showsReleaseRole && { label: '放行角色', value: byDriver ? '泥头车司机' : '工地管理员' },
    remark && { label: '备注', value: String(remark), lines: 2 },
    more?.label_title && { label: '出场选项', value: more.label_title },
    deletion && { label: '删除工单操作人', value: [deletion.operator?.username ?? ''] },
  ]
}

/**
 * Unconditional lines: a missing title, address or type stays visible as "-".
 */
export const dumpingSiteFacts = ({ title, address, type }: NonNullable<SiteOrder['muck_place']>): Facts => [
  { label: '渣土场名称', value: title },
  { label: '渣土场地址', value: address },
  { label: '土类型', value: type },
]
