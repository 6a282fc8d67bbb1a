import type { Id } from '@/utils/loose'
import type { PlateCount } from './common'
import type { SiteOrder } from './order'
import { post, type PagedList } from '@/api/request'

/** The releases of a site in a period. */
export interface ScanCount {
  total?: number
  /** The user's own releases. */
  my?: number
  abnormal?: number
  carCount?: number
  incount?: number
  /** The administrators on duty; only when asked for. */
  managers?: { user_related?: { username?: string } }[]
}

/** The user's own releases in a period. */
export interface MyOrderCount {
  total?: number
  /** Releases to the site's own dumping places. */
  assign?: number
  /** Releases that the driver dumps where he likes (自倒). */
  zidao?: number
  abnormal?: number
  incount?: number
  update?: number
  delete?: number
  all?: number
  workManager?: { user?: { username?: string } }[]
}

/** One truck with its releases in a period. */
export interface CarCountRow {
  id: Id
  ids?: unknown
  car_plate_number: string
  total?: Id
  finish_time?: string
  driver_name?: string
  driver_user_name?: string
  status?: Id
  is_assign?: Id
  muckplace?: string
  out_img_path?: string
  in_img_path?: string
  /** JSON text of pictures. */
  img?: string
  showDefaultDiggerTag?: boolean
}

/** The orders of one day. */
export interface DayOrders {
  date: string
  list: SiteOrder[]
  inCount?: number
  /** Send this as `dateTime` to get the day before. */
  nextDateTime?: string
}

/** What one dumping place got, by fleet. */
export interface PlaceLoad {
  muckplace?: string
  total?: Id
  carhopper?: Id
  weight?: Id
  muckplaceId?: Id
  teams?: Record<string, PlaceFleetLoad>
}

export interface PlaceFleetLoad {
  car_company_id_FK?: Id
  plateCount?: Id
  total?: Id
  carhopper?: Id
  weight?: Id
  cars?: PlateCount[]
}

/** Trips, cubic metres and tons. */
export interface Loads {
  total?: Id
  hopper?: Id
  ton?: Id
}

/** By fleet, plate, muck type and dumping place. The name of a fleet may end with "___" and a suffix. */
export interface FleetLoads extends Loads {
  companyCount?: Id
  carPlateCount?: Id
  data?: Record<string, FleetLoad>
}

export interface FleetLoad extends Loads {
  car_company_id_FK?: Id
  data?: Record<string, { data?: Record<string, { data?: Record<string, Loads> }> }>
}

/** Named values for the exit form, used when trucks are released automatically. */
export interface ReleaseTemplate {
  id: Id
  title: string
  /** -1: one of its values is no longer offered. */
  status?: Id
  /** 1 in use */
  isOpening?: Id
  carhopper?: Id
  muckplace?: { id: Id; title: string } | null
  mucktype?: { id: Id; title: string } | null
  car_company?: { id: Id; title: string } | null
  digger_list?: { id: Id; digger_name: string } | null
}

/** A request to delete an order or to mark it as normal. */
export interface OrderRequest {
  id: Id
  /** 0 delete, 1 normal, 2 modify */
  type?: Id
  /** 0 waiting, 1 in review, 2 agreed, -1 and 3 refused */
  status?: Id
  user?: { username?: string; mobile?: string }
  auditor?: { mobile?: string }
  create_time?: string
  info?: { remark?: string }
  order?: Pick<SiteOrder, 'order_sn' | 'project_title' | 'abnormal_remark' | 'status'>
}

/** The changed fields are sent beside these members; the order's own remark is sent as `orderRemark`. */
export interface ModifyOrderRequest {
  userId: Id
  orderId: Id
  /** The reason. */
  remark?: string
  carCompanyId?: Id
  /** JSON text of a list of picture paths. */
  operationImage?: string
}

export interface ApprovalRequest extends ModifyOrderRequest {
  roleId: Id
  /** A site's order, and its modification. */
  orderType: 1
  type: 2
  before: object
  after: object
  order_sn: string
}

interface ShiftPeriod {
  projectId?: Id
  /** The id of the shift filter. */
  workType: Id
  startDate: string
  endDate: string
}

interface WorkRecord {
  userId: Id
  projectId: Id
  roleId: Id
}

export interface TemplateChange {
  userId: Id
  roleId: Id
  id?: Id
  /** "-1" deletes the template. */
  status?: '-1'
  projectId?: Id
  title?: string
  carhopper?: Id
  muckPlaceId?: Id
  muckTypeId?: Id
  carCompanyId?: Id
  diggerId?: Id
  isOpening?: 1
}

interface OrderPageQuery extends ShiftPeriod {
  page: number
  pageSize: number
}

export interface OrderStreamQuery extends OrderPageQuery {
  roleId?: Id
  /** Who let the trucks out. */
  userId?: Id
  plateNumber?: string
  isAssign?: 0 | 1
  muckPlaceId?: Id
  /** -1: deleted orders. */
  status?: -1
  /** -1: abnormal orders. */
  normal?: -1
  isUpdate?: 1
}

type OrderPlace = Pick<SiteOrder, 'muckplace' | 'muckplace_id_FK'>

/** The list's dumping sites (of all pages) arrive as either `muckplace` or `placeList`. */
export type OrderStreamPage = PagedList<SiteOrder> & { muckplace?: OrderPlace[]; placeList?: OrderPlace[] }

export const adminApi = {
  carCount: post('/api/car/carCount')<ShiftPeriod & { plateNumber?: string }, { list: CarCountRow[] }>,
  adminCount: post('/api/count/projectOrderCount')<
    ShiftPeriod & { roleId?: Id; userId?: Id; getManager?: 1; driverOutId?: Id },
    ScanCount
  >,
  myOrderCount: post('/api/count/myOrderCount')<ShiftPeriod & { roleId: Id }, MyOrderCount>,
  muckPlaceCount: post('/api/muckplace/muckPlaceCount')<ShiftPeriod>,
  getPlaceTeamCarCount: post('/api/muckplace/getPlaceTeamCarCount')<
    ShiftPeriod & { roleId: Id; isAssign: 0 | 1 },
    PlaceLoad[]
  >,
  countByCarPlaceType: post('/api/car/countByCarPlaceType')<ShiftPeriod>,
  /** Status -4: the site has that fleet already. */
  addManagerCarTeam: post('/api/manager/addManagerCarTeam')<
    { userId: Id; projectId: Id; title: string; driverOutId?: Id },
    { newId?: Id }
  >,
  projectOrderCountList: post('/api/count/projectOrderCountList', { isCancelToken: true })<
    OrderStreamQuery & { sort?: unknown },
    OrderStreamPage
  >,
  getOrderList: post('/api/order/getOrderList')<
    OrderPageQuery & { status?: Id; plateNumber?: string },
    PagedList<SiteOrder>
  >,
  deleteOrder: post('/api/order/deleteOrder')<{ orderId: Id; userId: Id; remark: string }>,
  updateOrder: post('/api/order/updateOrder')<ModifyOrderRequest>,
  goToWork: post('/api/manager/goToWork')<WorkRecord>,
  goOffWork: post('/api/manager/goOffWork')<WorkRecord>,
  orderToNormal: post('/api/order/orderToNormal')<WorkRecord & { orderId: Id }>,
  // The trailing space is part of the server's path: don't remove it.
  applyUpdateOrder: post('/api/order/applyUpdateOrder ')<
    ModifyOrderRequest & { roleId: Id; orderType: 1; status?: '-1' }
  >,
  applyUpdateOrderList: post('/api/order/applyUpdateOrderList')<
    { auditorId?: Id; userId?: Id; roleId?: Id; status: Id; projectId: Id },
    OrderRequest[]
  >,
  /** 2 agrees, 3 refuses. */
  auditUpdateOrder: post('/api/order/auditUpdateOrder')<{ auditId: Id; status: 2 | 3 }>,
  deleteCarCompany: post('/api/carteam/deleteCarCompany')<{ id: Id }>,
  groupByGroupAndCar: post('/api/carteam/groupByGroupAndCar')<ShiftPeriod>,
  groupByGroupAndMucktypeAndPlace: post('/api/carteam/groupByGroupAndMucktypeAndPlace')<
    ShiftPeriod & { roleId: Id; newApi: 4; more: 1 },
    FleetLoads | null
  >,
  /** One day per request: pass the last reply's `nextDateTime` as `dateTime`. */
  carOrderBills: post('/api/car/carOrderBills')<
    { projectId: Id; dateTime?: string; plateNumber: string; roleId?: Id; driverOutId?: Id },
    DayOrders
  >,
  quickSelectList: post('/api/projectConfig/quickSelectList')<{ projectId: Id }, ReleaseTemplate[]>,
  quickSelectOperate: post('/api/projectConfig/quickSelectOperate')<TemplateChange>,
  /** Whether the exit form has changed since the templates were made. */
  quickSelectChange: post('/api/projectConfig/quickSelectChange', { timeout: 1000 })<
    { projectId: Id },
    boolean
  >,
  /** Deletes an entry (status -1) or restores it. */
  dealOrder: post('/api/inOrder/dealOrder')<{ id: Id; status: 1 | -1; remark: string }>,
}
