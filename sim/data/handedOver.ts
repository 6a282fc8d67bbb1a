/*
 * Translates the record that the page hands over for a truck into an order under the server's
 * field names. The record type joins what the exit and entry formatters return, with nearly
 * everything optional, so orderFrom supplies a default for most absent fields. heldOrder builds on
 * orderFrom and adds what the phone's lists need, including the whole record as JSON text.
 */
import type { NativeSiteOrder, SiteOrder } from '@/api/endpoints/order'
import type { format_In_Order, format_Out_Order } from '@/store/order/order_data'

/**
 * Removes null from each member's type but leaves undefined, so optional members stay optional.
 */
type Known<Record> = { [Member in keyof Record]: Exclude<Record[Member], null> }
type Exit = Known<ReturnType<typeof format_Out_Order>>
type Entry = Known<ReturnType<typeof format_In_Order>>

/** What the page hands to the phone when a truck enters or leaves, and the phone to the server. */
export type HandedOver = Partial<Exit & Entry> &
  Pick<Exit, 'index' | 'orderSn' | 'plateNumber' | 'projectId'> & {
    /** 1: released by a truck driver who acts for the site. */
    type?: number
  }

export type HeldOrder = Omit<NativeSiteOrder, 'diggerLoadingInfo'> & {
  /** JSON text, or empty. */
  diggerLoadingInfo: string
}

/** A handed-over record under the server's field names. */
export function orderFrom(record: HandedOver): SiteOrder {
  // An index of 1 means the truck is leaving and gives status 4; any other index gives status 1.
  // An entry has no finish time, hence the empty default.
  const { index, finishTime = '' } = record
  // The creation time uses || rather than ??, so an empty text also falls through to the next
  // candidate. `normal` is tested for being non-empty: both '0' and '3' give '0', while an absent
  // or empty value gives '1'. Several abnormal remarks become one text joined by commas.
  return {
    id: 0,
    type: record.type ?? 0,
    status: index === 1 ? 4 : 1,
    order_sn: record.orderSn,
    project_id_FK: record.projectId,
    project_title: record.projectTitle,
    car_plate_number: record.plateNumber,
    work_type: record.workType ?? '',
    normal: record.normal ? '0' : '1',
    abnormal_remark: record.abnormalRemark?.join(',') ?? '',
    create_time: record.createTime || record.tempCreateTime || finishTime,
    finish_time: finishTime,
    manage_in_name: record.manageInName ?? '',
    manage_out_name: record.manageOutName ?? '',
    manage_out_user_id_FK: record.manageOutId ?? 0,
    mucktype: record.mucktype ?? '',
    mucktype_id_FK: record.mucktypeId ?? 0,
    muckplace: record.muckplace ?? '',
    muckplace_id_FK: record.muckplaceId ?? 0,
    is_assign: record.isAssign ?? 0,
    in_muckplace: record.in_muckplace ?? '',
    driver_name: record.driverName ?? '',
    driver_mobile: record.driverMobile ?? '',
    driver_user_id_FK: record.driverId ?? 0,
    captain_name: record.captainName ?? '',
    car_company: record.carCompany ?? '',
    car_company_id_FK: record.carCompanyId ?? 0,
    carhopper: record.carhopper ?? 0,
    price: record.price ?? 0,
    in_weight: record.inWeight ?? 0,
    out_weight: record.outWeight ?? 0,
    in_img_path: record.inImg ?? '',
    out_img_path: record.outImg ?? '',
    scene_img_paths: record.sceneImg ?? [],
  }
}

/** As the phone's own lists show it. */
export const heldOrder = (record: HandedOver): HeldOrder => ({
  ...orderFrom(record),
  index: record.index,
  jsonstr: JSON.stringify(record),
  in_hopper_status: record.inHopperStatus ?? 0,
  out_hopper_status: record.outHopperStatus ?? 0,
  order_remark: record.orderRemark ?? '',
  digger_id: record.diggerId ?? 0,
  digger_name: record.diggerName ?? '',
  diggerLoadingInfo: record.diggerLoadingInfo === '{}' ? '' : (record.diggerLoadingInfo ?? ''),
  extra_img_paths: record.extraImg ?? [],
})
