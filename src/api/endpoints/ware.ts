import type { Id } from '@/utils/loose'
import type { StaffRecord } from './common'
import type { OrderOperation, SiteOrder } from './order'
import { get, post } from '@/api/request'

export const yardServer = { urlType: 'ware_API' } as const

export interface Titled {
  id?: Id
  title?: string
}

export interface Material {
  id?: Id
  material?: string
}

interface Manager {
  username?: string
}

/**
 * An order of a material yard; whether it is an in or an out order is passed separately. An in order is
 * weighed loaded first, an out order empty first. Weights are tonnes.
 */
export interface YardServerOrder {
  id: Id
  sn?: string
  /** 1 done, 3 entered, 4 left, -1 deleted */
  status?: Id
  project_id_FK?: Id
  project_related?: Titled | null
  car_plate_number?: string
  material_id_FK?: Id
  material?: Material | null
  client_id_FK?: Id
  client?: Titled | null
  car_type_id_FK?: Id
  car_type?: Titled | null
  /** 1 tonnes, 2 cubic metres, 3 not measured */
  unit_id_FK?: Id
  weight_load?: Id | null
  weight_load_time?: string | null
  weight_empty?: Id | null
  weight_empty_time?: string | null
  volume?: Id | null
  /** 0 not inspected, 1 inspected, 2 failed */
  checkout?: Id
  settlement?: string
  remark?: string | null
  /** The linked order of a building site; "0" for none. */
  muck_order_sn?: string | null
  muck_order?: SiteOrder | null
  manager_load?: Manager | null
  manager_empty?: Manager | null
  manager_out?: Manager | null
  work_type?: Id
  create_time?: string
  update_time?: string
  print_count?: Id
  /** `YardPhotos` as JSON text. */
  img?: string | null
  operate_related?: OrderOperation[] | null
  /** Why it was deleted. */
  update_remark?: string | null
  /** Present while a deletion waits for the boss's approval. */
  apply_related?: unknown
  abnormal_remark?: string | string[] | null
  /** Only in orders stored on the phone. */
  isUpload?: Id
}

/** Paths of the plate's photos at the first and the second weighing, and of the truck's body. */
export interface YardPhotos {
  in?: string[]
  out?: string[]
  extraImgPath?: string[]
}

/** A first weighing, as the native app keeps and uploads it. */
export interface YardOrder {
  projectId: Id
  projectTitle: string
  /** `YardPhotos` as JSON text. */
  img: string
  plateNumber: string
  materialId: Id
  materialTitle: string
  clientId: Id
  clientTitle: string
  carTypeId: Id
  carTypeTilte: string
  unitId: Id
  weightLoad?: Id
  weightLoadTime?: string
  weightEmpty?: Id
  weightEmptyTime?: string
  volume: Id
  checkOut: Id
  settlement: string
  remark: string
  muckOrderSn: string
  sn: string
  workType: string
  manager_out: Manager
  printCount: number
  createTime: string
}

/** A second weighing: the server joins it to the first by `sn`. */
export type YardSupplement = Pick<
  YardOrder,
  'sn' | 'img' | 'weightLoad' | 'weightLoadTime' | 'weightEmpty' | 'weightEmptyTime'
>

export interface YardCountSummary {
  inAll?: Id
  inNoNormal?: Id
  inDelete?: Id
  outAll?: Id
  outNoNormal?: Id
  outDelete?: Id
  /** The administrators on duty. */
  workManager?: { user?: Manager | null }[] | null
}

export interface YardPeriod {
  projectId: Id
  workType: Id
  startDateTime: string
  endDateTime: string
}

export interface YardOrderQuery extends YardPeriod {
  /** -1 for the deleted ones. */
  status?: Id
  /** "0,2,3" for the abnormal ones. */
  normal?: string
  plateNumber?: string
  managerUserId?: Id
}

/** The changed fields of an order. */
export interface YardOrderChange {
  id: Id
  updateRemark: string
  plateNumber?: string
  materialId?: Id
  material?: string
  clientId?: Id
  client?: string
  carTypeId?: Id
  carType?: string
  checkOut?: Id
  settlement?: string
  remark?: string
}

interface OrdersOfTruck {
  projectId: Id
  startDate: string
  endDate: string
  plateNumber: string
}

export const wareApi = {
  inOrderGetOrderById: post('/api/inOrder/getOrderById', yardServer)<{ id: Id }, YardServerOrder | null>,
  outOrderGetOrderById: post('/api/outOrder/getOrderById', yardServer)<{ id: Id }, YardServerOrder | null>,
  getMuckOrderBySn: post('/api/muckorder/getMuckOrderBySn', yardServer)<{ sn: string }, SiteOrder | null>,
  inOrderUpdateOrder: post('/api/inOrder/updateOrder', yardServer)<YardOrderChange>,
  outOrderUpdateOrder: post('/api/outOrder/updateOrder', yardServer)<YardOrderChange>,
  getCountByDate: post('/api/order/getCountByDate', yardServer)<
    YardPeriod & { roleId: Id },
    YardCountSummary | null
  >,
  inOrderCarCountList: post('/api/inOrder/carCountList', yardServer)<OrdersOfTruck, YardServerOrder[]>,
  outOrderCarCountList: post('/api/outOrder/carCountList', yardServer)<OrdersOfTruck, YardServerOrder[]>,
  inOrderList: post('/api/inOrder/list', yardServer)<YardOrderQuery, YardServerOrder[]>,
  outOrderList: post('/api/outOrder/list', yardServer)<YardOrderQuery, YardServerOrder[]>,
  /** `type`: 1 what came in, 2 what went out. */
  materialCalendarOrderCount: get('/api/count/materialCalendarOrderCount', yardServer)<
    { projectId: Id; captainId: Id; startDate: string; endDate: string; roleId: Id; type: number },
    { date: string; orderAmount: Id }[]
  >,

  getManagers: post('/api/user/getManagers', yardServer)<
    { roleId: string; projectId: Id },
    { id: Id; username?: string }[]
  >,
  userList: post('/api/user/userList', yardServer)<{ roleId: string; projectId: Id }, StaffRecord[]>,
  addUserToProject: post('/api/user/addUserToProject', yardServer)<{
    mobile: string
    name: string
    roleId: string
    projectId: Id
  }>,
  deleteUserFromProject: post('/api/user/deleteUserFromProject', yardServer)<{
    deleteUserId: Id
    projectId: Id
    roleId: Id
  }>,
}
