import type { Id } from '@/utils/loose'
import type { ChangeDecision, Contact } from './common'
import { post } from '@/api/request'
import type { RecycledGroup } from './siteBoss'

export interface FuelStation {
  id: Id
  title: string
  create_user?: Contact & { config?: string }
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
  /** The order. */
  id?: Id
  userId: Id
  /** 1 agrees, 0 refuses. */
  isConfirm: 0 | 1
  /** The request. */
  approve?: Id
}

export interface StationDays {
  oilId?: Id
  startDate: string
  endDate: string
  /** Of stock changes: in or out; empty or absent for both. */
  type?: string
}

type DayCounts = { date: string; orderAmount?: Id; stockAmount?: Id }[] | null

export const oilApi = {
  getCalendarOrder: post('/oilapi/oilorder/getCalendarOrder')<StationDays, DayCounts>,
  calendarStock: post('/oilapi/oilorder/calendarStock')<StationDays, DayCounts>,
  oilCountCalendarOrderCount: post('/oilapi/OilCount/calendarOrderCount')<StationDays, DayCounts>,
  oilCountCalendarStockCount: post('/oilapi/OilCount/calendarStockCount')<StationDays, DayCounts>,
  addUserToOilProject: post('/api/user/addUserToOilProject')<{
    mobile: string
    name: string
    roleId: string
    projectId: Id
  }>,
  deleteOilList: post('/oilapi/OilProject/deleteList')<{ userId: Id }, RecycledGroup[] | null>,
  /** `ids` are joined by ",". */
  batchRecoverOilProject: post('/oilapi/OilProject/batchRecoverOilProject', { isCancelToken: true })<{
    ids: string
  }>,
  delOilprojectMap: post('/oilapi/OilProject/delOilprojectMap')<{ manager_id: Id; oilproject_id_FK: Id }>,
  auditModifyOilProject: post('/oilapi/OilProject/auditModifyOilProject')<
    ChangeDecision & { lon?: Id; manageCompany?: Id }
  >,
  oilOrderApprove: post('/oilapi/Oilorder/oilOrderApprove')<
    { userId: Id; projectId?: Id; roleId: Id },
    FuelOrderRequest[]
  >,
  cancelConfirm: post('/oilapi/Oilorder/cancelConfirm')<FuelOrderDecision>,
  updateConfirm: post('/oilapi/Oilorder/updateConfirm')<FuelOrderDecision>,
}
