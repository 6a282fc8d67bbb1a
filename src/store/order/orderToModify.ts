/*
 * Translates a released order, uploaded or still held by the phone, into the record that the form
 * edits. The two origins keep the free field in different places, so that is settled first; the
 * rest is laid over a zeroRecord.
 */
import type { NativeSiteOrder } from '@/api/endpoints/order'
import { parseJson } from '@/utils/json'
import { is, toNumber } from '@/utils/loose'
import { plainNumber, zeroRecord, type ReleaseOrder } from './releaseOrder'

/**
 * 0 and 3 become the day shift 0, 1 and 4 the night shift 1; another value, or none, gives
 * undefined.
 */
const chosenShift: Record<string, 0 | 1 | undefined> = { 0: 0, 1: 1, 3: 0, 4: 1 }

/** A released order as the form that modifies it. */
export function recordOfOrder(order: NativeSiteOrder): ReleaseOrder {
  const { ext_related: more, type_system } = order
  const held = is(type_system, 1)
  // For an order on the phone the free field is in jsonstr, and damaged JSON counts as no free
  // field. Further members of jsonstr are ignored, as only the two named ones are copied below.
  const customized = held
    ? parseJson<Pick<ReleaseOrder, 'customizedId' | 'customizedTitle'>>(order.jsonstr, {})
    : more?.customized_id
      ? { customizedId: more.customized_id, customizedTitle: more.customized_related?.title }
      : {}
  // Without is_assign 1 the order counts as self dump, even if it still names a place and its id.
  const place = is(order.is_assign, 1)
    ? { muckplaceId: order.muckplace_id_FK || 0, muckplace: order.muckplace }
    : { muckplaceId: 0, muckplace: '自倒' }

  // Later members win, also when they are undefined, so the order's gaps replace the defaults of
  // zeroRecord. The unit is derived from the hopper: "18.00" gives unitType 1 and "18", while 0
  // gives unitType 2. As listPrice starts equal to price, priceUnlessTyped regards the price as
  // not typed.
  return {
    ...zeroRecord(),
    ...place,
    orderId: order.id,
    type_system: type_system ?? '',
    modify_order_finishTime: order.finish_time,
    plateNumber: order.car_plate_number,
    scan_plant_pic: order.out_img_path,
    workType: chosenShift[order.work_type ?? ''],
    driverId: order.driver_user_id_FK,
    driverName: order.driver_name,
    carCompanyId: order.car_company_id_FK,
    carCompanyTitle: order.car_company,
    unitType: is(order.carhopper, 0) ? 2 : 1,
    carhopper: plainNumber(order.carhopper),
    in_weight: order.in_weight || '',
    out_weight: order.out_weight || '',
    mucktype: order.mucktype,
    mucktypeId: order.mucktype_id_FK || 0,
    isAssign: order.is_assign,
    customizedId: customized.customizedId,
    customizedTitle: customized.customizedTitle,
    diggerId: (type_system && order.digger_id) || more?.digger_list?.id,
    diggerName: undefined,
    loadingSn: order.diggerLoadingInfo?.digger_loading_number,
    remark: order.order_remark || more?.order_remark || '',
    price: order.price,
    // It follows a corrected weight, until the user types another one.
    listPrice: toNumber(order.price, 0),
    modifyImgPath: [],
  }
}
