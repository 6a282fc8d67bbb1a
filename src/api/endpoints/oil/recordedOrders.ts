import type { Contact } from '@/api/endpoints/common'
import type { OrderOperation } from '@/api/endpoints/order'
import { post } from '@/api/request'
import type { Id } from '@/utils/loose'
import type { DayCounts, OilPage, StationDays } from './records'
import type { OilStockRecord } from './stock'

export interface StationVehicle {
  id: Id
  car_id_FK?: Id
  car_sn?: string
  car_plate_number?: string
}

/** What a change of a fuel order can concern. */
export interface FuelOrderValues {
  id?: Id
  order_sn?: string
  oilproject_title?: string
  mileage?: Id
  oil_amount?: Id
  oil_price?: Id
  oil_total?: Id
  urea_amount?: Id
  urea_price?: Id
  urea_total?: Id
  work_time?: Id
  oilcar_sn?: string
  oilcar_plate_number?: string
  replenish_reason?: string
  remarks?: string
  /** Set when the order is to be deleted. */
  delete_time?: string
  cancel_remark?: string
  update_remark?: string
}

/** An order that an attendant records. */
export interface NewFuelOrder extends FuelOrderValues {
  /** 1 scanned plate, 2 supplementary, 3 vehicle number */
  type?: Id
  /** 0 known by its plate, 1 by its number */
  carnumber_type?: Id
  oilproject_id_FK?: Id
  oilcar_id_FK?: Id
  manage_user_id_FK?: Id
  manage_name?: string
  plate_img_path?: string
  sign_img_path?: string
  /** Joined by ",". */
  gun_img_path?: string
  out_type?: Id
  /** When the form was opened: the server knows a resent order by it. */
  timestamp?: string
}

export interface FuelOrder extends NewFuelOrder {
  id: Id
  /** -1 deleted, 2 its deletion waits for the boss */
  status?: Id
  create_time?: string
  operate_related?: OrderOperation[] | null
  stock?: OilStockRecord[] | null
}

export type FlowFigures = Partial<
  Record<`${'today' | 'all'}_${'oil' | 'urea'}_count` | `${'oil' | 'urea'}${'CarCount' | '_stock'}`, Id>
>

export interface FlowQuery {
  oilproject_id_FK?: Id
  carnumber_type: Id
  start_date: string
  end_date: string
  isPage: 1
  page: number
  pageSize: number
}

/** An administrator asks to change or delete a fuel order. */
export interface FuelOrderRequest {
  id: Id
  /** 0 waiting, 1 in review, 2 agreed, -1 and 3 refused */
  status?: Id
  user?: Contact
  auditor?: Contact
  create_time?: string
  info?: { before?: FuelOrderValues; after?: FuelOrderValues }
}

interface FuelOrderDecision {
  /** The id of the order. */
  id?: Id
  userId: Id
  /** 1 agrees, 0 refuses. */
  isConfirm: 0 | 1
  /** The id of the request. */
  approve?: Id
}

export const recordedOrdersApi = {
  oilorderCreate: post('/oilapi/Oilorder/create')<NewFuelOrder & { userId: Id }, { id: Id } | null>,
  getOilorderInfo: post('/oilapi/Oilorder/get')<{ id?: Id }, FuelOrder | null>,
  getOilorderDetails: post('/oilapi/Oilorder/get')<{ id?: Id }, FuelOrder | null>,
  oilorderList: post('/oilapi/Oilorder/list')<FlowQuery, (OilPage<FuelOrder> & FlowFigures) | null>,
  /** Answers 1 when the change waits for the boss. */
  updateOilorder: post('/oilapi/Oilorder/update')<NewFuelOrder & { userId: Id; roleId?: Id }, Id | null>,
  oilOrderCancel: post('/oilapi/Oilorder/cancel')<
    { id?: Id; userId: Id; cancelRemark: string; roleId?: Id },
    Id | null
  >,
  cancelList: post('/oilapi/Oilorder/cancelList')<{ OilProjectId?: Id; userId: Id }, FuelOrder[] | null>,
  oilOrderApproveStatus: post('/oilapi/Oilorder/oilOrderApproveStatus')<{ oilOrderId?: Id; userId: Id }>,
  oilOrderApprove: post('/oilapi/Oilorder/oilOrderApprove')<
    { userId: Id; projectId?: Id; roleId: Id },
    FuelOrderRequest[]
  >,
  cancelConfirm: post('/oilapi/Oilorder/cancelConfirm')<FuelOrderDecision>,
  updateConfirm: post('/oilapi/Oilorder/updateConfirm')<FuelOrderDecision>,
  getOilScanCarList: post('/oilapi/Oilcar/getCarList')<
    { carnumber_type: Id; oilproject_id_FK?: Id },
    StationVehicle[] | null
  >,
  /** `type`: 1 fuel, 2 urea */
  priceConfig: post('/oilapi/Oilorder/priceConfig')<
    { OilProjectId?: Id; type: Id; userId: Id },
    { id: Id; price: Id }[] | null
  >,
  delPriceConfig: post('/oilapi/Oilorder/delPriceConfig')<{ id: Id[]; userId: Id }>,
  oilCountCalendarOrderCount: post('/oilapi/OilCount/calendarOrderCount')<StationDays, DayCounts>,
}
