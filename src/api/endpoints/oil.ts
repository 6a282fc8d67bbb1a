import type { Id } from '@/utils/loose'
import type { ChangeDecision, Contact } from './common'
import { post } from '@/api/request'
import type { OrderOperation } from './order'
import type { RecycledGroup } from './siteBoss'

/** The switches of a station's creator. */
export interface StationSwitches {
  /** 1: attendants record the orders; otherwise drivers pay with a card. */
  switch_new_old_oil?: Id
  switch_oil_inventory?: Id
  switch_oil_fee_hike?: Id
}

export interface FuelStation {
  id: Id
  title: string
  /** 1: attendants see amounts of money. */
  show_price?: Id | null
  all_oil_count?: Id
  old_oil_count?: Id
  /** `config` is JSON text; the store adds it parsed. */
  create_user?: Contact & { config?: string | null; configObj?: StationSwitches }
  area?: string
  city_path?: string
  address?: string
  manage_company?: { id: Id; title: string } | null
}

export interface OilStationRow {
  /** 3: the attendant is on duty here. */
  work_status?: Id
  /** 3: at work. With card orders; the next two without. */
  project_status?: Id
  project_time?: string
  old_project_status?: Id
  old_project_time?: string
  /** 2: stopped */
  status?: Id
  today_oil_count?: Id
  project_id_FK?: Id
  oilproject?: FuelStation
}

export interface StationFields {
  userId: Id
  title: string
  address: string
  lon: Id
  lat: Id
  province: string
  city: string
  area: string
  manageCompany?: Id
  manageCompanyId?: Id
  showPrice?: Id
}

type StationChange = StationFields & { projectId?: Id; cityPath?: string }

export interface FeeHikeSetting {
  id: Id
  title?: string
  fee_hike?: { title?: string; listing_price?: Id; deal_price?: Id; external_price?: Id } | null
}

export interface FeeHikeChange {
  oilProjectId: Id
  listingPrice?: Id
  externalPrice: Id
  dealPrice: Id
  /** Of the product. */
  title: string
}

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

/** An order that a driver has paid. */
export interface FuelCardOrder {
  id: Id
  order_sn?: string
  /** 0 waiting, 1 done, 2 refunded, 3 sent back, -1 deleted */
  status?: Id
  /** 1 main card, 2 sub card, 3 cash, 4 WeChat, 5 Alipay, 6 other */
  pay_type?: Id
  create_time?: string
  price?: Id
  unit_price?: Id
  volume?: Id
  fee_hike?: Titled
  card?: Titled
  project?: Titled
  card_project_related?: Titled
  manager?: Contact | null
  we_chat?: Contact | null
  driver_user?: { driver_name?: string } | null
  car_plate_number?: string
  machine_number?: string
  remark?: string
  /** The mileage in km. */
  kilogram?: Id
  /** Of the vehicle's last refuelling, and its trips since. */
  before_volume?: Id
  before_time?: string
  before_count?: Id
  /** JSON text of `carPlateImg` and `sceneIng`. */
  img?: string | null
  print_history?: { user?: Contact | null; create_time?: string }[] | null
  /** 2: the truck is not of the card owner's fleet. */
  checkPlateSetting?: Id
  muck_user_id?: Id
}

type Titled = { title?: string } | null

export type CardFigures = Partial<
  Record<'volumeDateCount' | 'orderDateCount' | 'volumeCount' | 'priceDateCount' | 'price' | 'stock', Id>
>

export type FlowFigures = Partial<
  Record<`${'today' | 'all'}_${'oil' | 'urea'}_count` | `${'oil' | 'urea'}${'CarCount' | '_stock'}`, Id>
>

export interface OilPage<Row> {
  data?: Row[]
  current_page?: number
  last_page?: number
  to?: number
  total?: number
}

/** A stock change of a station with card orders. */
export interface StockHistoryEntry {
  id?: Id
  /** 1 in, 2 out */
  type?: Id
  volume?: Id
  stock?: Id
  remark?: string
  create_time?: string
}

/** A stock change of a station whose attendants record the orders. */
export interface OilStockRecord {
  id?: Id
  /** 0 fuel, 1 urea */
  material_type?: Id
  /** 1 out, others in */
  change_type?: Id
  stock_cost?: Id
  stock_balance?: Id
  /** 0 by hand, 1 changed order, 2 deleted order */
  in_type?: Id
  /** 0 vehicle, 1 by hand, 2 supplementary order, 3 changed order */
  out_type?: Id
  oilorder_id_FK?: Id | null
  remarks?: string
  create_time?: string
}

export type StockBalances = Partial<Record<'stock_number' | 'total_in' | 'urea_stock' | 'urea_total_in', Id>>

export interface StockQuery {
  oilproject_id_FK?: Id
  material_type: Id
  startDate: string
  endDate: string
  page: number
  inType: number[]
}

export type StockPage = OilPage<OilStockRecord> & StockBalances

export interface StockChange extends OilStockRecord {
  userId: Id
  user_id_FK: Id
  userrole_id_FK: Id
  operator_id_FK: Id
  oilproject_id_FK?: Id
  material_type: Id
}

export interface CardStockChange {
  oilId?: Id
  remark: string
  volume: Id
  /** 1 in, 2 out */
  type: Id
}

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

type Asker = { userId: Id; roleId: Id }
type Duty = Asker & { projectId?: Id }

/** The letter case of the paths matters: "oilorder" and "Oilorder" are two services. */
export const oilApi = {
  // Orders that drivers pay with a card
  getCardOrderCount: post('/oilapi/oilorder/getCardOrderCount')<StationDays, CardFigures | null>,
  getCardOrderLists: post('/oilapi/oilorder/getCardOrderLists')<
    StationDays & { page: number },
    OilPage<FuelCardOrder> | null
  >,
  getOrderDetail: post('/oilapi/oilorder/getOrderDetail')<{ id?: Id }, FuelCardOrder | null>,
  updateCardOrder: post('/oilapi/oilorder/updateCardOrder')<{ id: Id; img: string }>,
  /** `status`: 2 refunds, 3 sends it back to the driver. */
  refund: post('/oilapi/oilorder/refund')<{ id: Id; status: Id }>,
  addCheckPlate: post('/oilapi/oilorder/addCheckPlate')<{ bossId?: Id; carPlate?: string }>,
  /** `type`: 2 card order, 3 loading order */
  addPrintHistory: post('/api/order/addPrintHistory')<Asker & { orderId?: Id; type: Id; printCount: Id }>,
  getStockHistory: post('/oilapi/oilorder/getStockHistory')<
    Omit<StationDays, 'type'> & { page: number; type: Id },
    (OilPage<StockHistoryEntry> & { count?: { stock?: Id; totalIn?: Id } | null }) | null
  >,
  setStock: post('/oilapi/oilorder/setStock')<CardStockChange>,

  // Orders that attendants record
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

  // Their stock
  getStocktList: post('/oilapi/OilStock/list')<StockQuery, StockPage | null>,
  getInOilStocktList: post('/oilapi/OilStock/inList')<StockQuery, StockPage | null>,
  getOutOilStocktList: post('/oilapi/OilStock/outList')<StockQuery, StockPage | null>,
  changeStockApi: post('/oilapi/OilStock/changeStock')<
    StockChange,
    (StockBalances & { stock_balance?: Id }) | null
  >,
  deleteOilStockt: post('/oilapi/OilStock/delete')<{ id: Id; material_type: Id }, StockBalances | null>,
  oilStocktRemark: post('/oilapi/OilStock/remark')<{ id?: Id; userId: Id; remarks: string }>,

  // Prices
  getSettingFeeHikeLists: post('/oilapi/oilorder/getSettingFeeHikeLists')<Asker, FeeHikeSetting[] | null>,
  setFeeHike: post('/oilapi/oilorder/setFeeHike')<Asker & { data: FeeHikeChange[] }>,
  updateUser: post('/api/user/updateUser')<{ mobile: string; config: StationSwitches | string }>,

  // The calendar's marks
  getCalendarOrder: post('/oilapi/oilorder/getCalendarOrder')<StationDays, DayCounts>,
  calendarStock: post('/oilapi/oilorder/calendarStock')<StationDays, DayCounts>,
  oilCountCalendarOrderCount: post('/oilapi/OilCount/calendarOrderCount')<StationDays, DayCounts>,
  oilCountCalendarStockCount: post('/oilapi/OilCount/calendarStockCount')<StationDays, DayCounts>,

  // Stations and their staff
  getOilProjectList: post('/oilapi/oilorder/oilProjectList')<Asker, OilStationRow[] | null>,
  getOilProjectInfo: post('/oilapi/OilProject/getOilProjectInfo')<{ id?: Id }, FuelStation | null>,
  getOilProjectListByOwnMobile: post('/oilapi/OilProject/getOilProjectListByOwnMobile')<
    { mobile: string; userId: Id },
    { username?: string; oilproject?: FuelStation[] | null } | null
  >,
  oilWhiteMembers: post('/oilapi/OilProject/checkOilUserWhite')<
    { roleId: Id },
    { isOilUserWhite?: Id | boolean } | null
  >,
  createOilProject: post('/oilapi/OilProject/createOilProject')<
    StationFields & { status: Id; stockNumber: Id }
  >,
  modifyOilProject: post('/oilapi/OilProject/modifyOilProject')<StationChange>,
  managerModifyOilProject: post('/oilapi/OilProject/managerModifyOilProject')<StationChange & Asker>,
  deleteOilProject: post('/oilapi/OilProject/deleteOilProject')<{ userId: Id; id?: Id }>,
  recoverOilProject: post('/oilapi/OilProject/recoverOilProject')<{ id: Id }>,
  oilAdminWork: post('/oilapi/OilProject/managerGoToWork')<Duty>,
  oilAdminOffWork: post('/oilapi/OilProject/managerGoOffWork')<Duty>,
  /** `work_status` 3: on duty */
  getRoleListByProjectId: post('/oilapi/OilProject/getRoleListByProjectId')<
    { userId: Id; projectId?: Id; checkRoleId: Id },
    (Contact & { id: Id; work_status?: Id })[] | null
  >,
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
}
