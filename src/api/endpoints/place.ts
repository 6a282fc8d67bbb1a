import { get, post } from '@/api/request'
import type { SiteDevice, Switch } from '@/utils/config'
import type { Id } from '@/utils/loose'
import type { Contact } from './common'

/** What the administrators whom the boss has named may not see: a flag that is on hides its field. */
export interface PlaceSeeData {
  /** The master switch: when it is off, the other flags are ignored. */
  isSeeData?: boolean
  isSeeBatch?: boolean
  isSeeCode?: boolean
  isSeePurchaser?: boolean
  isSeeTotal?: boolean
  isSeeUseNum?: boolean
  isSeeWaitNum?: boolean
}

export interface GateSettings {
  /** The plate is captured before the soil ticket. */
  plateScan?: Switch
  /** The tickets of building sites are scanned too. */
  ticketScan?: Switch
  /** The hopper photo: 0 none, 2 required, else offered. */
  camera?: Switch
}

export interface PlaceConfig {
  equipConfig?: SiteDevice[]
  placeSeeData?: PlaceSeeData
  InAndOutConfig?: GateSettings
}

/** A dumping site. */
export interface PlaceProject {
  id: Id
  title: string
  /** Province, city and district as one text. */
  city_path?: string
  address?: string
  lng?: Id
  lat?: Id
  dumper_company?: string
  dumper_company_id_FK?: Id
  create_user?: Contact
  config?: PlaceConfig | null
  /** The lines of a printed soil ticket, in their order. */
  print_setting?: Record<string, Switch> | null
  todayCount?: Id
  trvCount?: Id
  allCount?: Id
  /** The first activity of the day. */
  startTime?: string
  today_one_order_related?: Id
  delete_time?: string
}

/** A dumping site in its editor, and as the editor sends it. */
export interface PlaceDraft extends Partial<PlaceProject> {
  /** Province, city and district as they are shown. */
  BigAddress?: string
  /** As the address picker gave it. */
  detailedAddress?: string
  province?: string
  city?: string
  area?: string
  /** The smallest of province, city and district. */
  cityPath?: string
  dumpCompanyId?: Id
  dumpCompany?: string
}

export interface SoilType {
  id: Id
  title: string
  /** 1: of the common list; 0: of the site's own. */
  is_default?: Id
  /** Its bindings to dumping sites. */
  map?: { id: Id }[]
}

export interface SoilTicketBatch {
  batch_number: string
  /** -1 voided */
  status?: Id
  /** The building site that the tickets were sold for. */
  project_title?: string
  muck_place?: string
  muck_place_fk?: { id?: Id; title?: string }
  muck_type_name?: string
  /** Cubic metres. */
  car_hopper?: Id
  count?: Id
  used_count?: Id
  /** The price of the whole batch. */
  money?: Id
  purchaser_name?: string
  mobile?: string
  issuer?: Contact
  ticket_remark?: string
  create_time?: string
}

/** The entry of a truck with a soil ticket. */
export interface PlaceOrder {
  /** The building site's order for the same trip. */
  building_order_sn?: string
  car_plate_number?: string
  manage_in_name?: string
  /** Tons. */
  weight_in?: Id
  /** JSON texts of lists of picture paths. */
  img_paths?: string
  hopper_img?: string
}

export interface UnloadingArea {
  id: Id
  place_name: string
  /** Above 0: assigned by a boss from elsewhere. */
  boss_muckplace_id_FK?: Id
}

export interface SoilTicket {
  id: Id
  /** What its QR code holds. */
  serial_number?: string
  /** 1 unused, 2 used, -1 voided */
  status?: Id
  batch_number_FK?: string
  /** From 1 within its batch. */
  ticket_number?: Id
  batch_fk?: SoilTicketBatch
  create_time?: string
  print_remark?: string
  batch_history_fk?: { print_remark?: string }
  used_time?: string
  /** The administrator who took it. */
  recipients_fk?: Contact
  order_sn?: string
  order_related?: PlaceOrder
  unloading_area?: UnloadingArea
}

/** One print run of a batch. */
export interface SoilTicketPrint {
  batch_number?: string
  /** The first and the last ticket number. */
  begin_ticket_id_FK?: Id
  end_ticket_id_FK?: Id
  print_count?: Id
  print_remark?: string
  create_time?: string
  batch_fk?: SoilTicketBatch
}

/** A truck whose plate was captured at the gate. */
export interface PlaceCarLog {
  id: Id
  car_plate_number?: string
  create_time?: string
  manager_in?: Contact
  /** A picture path, or the JSON text of a record that has it as `in`. */
  img?: string
}

/** A truck that has passed the unmanned gate of a dumping site. */
export interface UnmannedCar {
  car_plate_number?: string
  order_sn?: string
  car_company?: { title?: string }
  work_type?: Id
  work_group_date?: string
  finish_time?: string
  is_unmanned?: Id
  /** JSON texts of lists of picture paths. */
  img_paths?: string
  hopper_img?: string
  /** The number of the building site's order for the same trip. */
  building_order_sn?: string
}

export interface Asker {
  userId: Id
  roleId: Id
}

/** Both as "YYYY-MM-DD". */
export interface PlaceDays {
  muckplaceId?: Id
  startDate: string
  endDate: string
}

interface UsedTicketQuery extends PlaceDays {
  workingManager?: 1
  page?: number
  pageSize?: number
  isBuyer?: 1
  isNoPage?: 1
  purchaser?: string
}

export interface UsedTickets {
  list?: SoilTicket[]
  sum?: Id
  total?: Id
  workingManager?: { work_history_related?: { worker_related?: Contact }[] }
}

type PlaceChange = PlaceDraft & Asker & { projectId?: Id }

export const placeApi = {
  projectList: post('/api/place/list')<Asker, PlaceProject[]>,
  placeEdit: post('/api/place/edit')<PlaceChange & { muckPlaceId?: Id }>,
  managerModifyMuckplaceProject: post('/api/muckplace/managerModifyMuckplaceProject')<
    PlaceChange & { lon: string; manageCompany?: string; manageCompanyId?: Id }
  >,
  placeDelete: post('/api/place/delete')<Asker & { muckPlaceId: Id }>,
  placeGoToWork: post('/api/manager/goToWork')<Asker & { projectId?: Id }>,
  placeGoOffWork: post('/api/manager/goOffWork')<Asker & { projectId?: Id }>,

  muckTypeList: post('/api/type/list')<{ placeId?: Id; title?: string }, SoilType[]>,
  addType: post('/api/type/add')<{ placeId?: Id; title: string }, { id: Id }>,
  unbindType: post('/api/type/unbind')<{ id: Id }>,

  batchList: post('/api/ticket/batchList')<
    { muckPlaceId?: Id; startTime?: string; endTime?: string },
    SoilTicketBatch[]
  >,
  ticketListByBatch: post('/api/ticket/listByBatch')<
    { batchNumber: string },
    { used?: SoilTicket[]; unUse?: SoilTicket[]; batch?: SoilTicketBatch }
  >,
  getBatchHistory: post('/api/ticket/getBatchHistory')<{ batchNumber: string }, SoilTicketPrint[]>,

  /** Without pages the answer may be the bare rows. */
  placeorderTicketOrderList: post('/api/placeorder/ticketOrderList')<
    UsedTicketQuery,
    UsedTickets | SoilTicket[]
  >,
  placeorderPlaceCarLogList: post('/api/placeorder/placeCarLogList')<
    PlaceDays,
    { list?: PlaceCarLog[]; sum?: Id }
  >,
  placeorderGetTicketOrderById: post('/api/placeorder/getTicketOrderById')<
    { id: Id },
    SoilTicket | SoilTicket[]
  >,
  placeorderGetPlaceCarLogById: post('/api/placeorder/getPlaceCarLogById')<{ id: Id }, PlaceCarLog[]>,
  /** One day per request: pass the last reply's `nextDateTime` as `dateTime`. */
  muckplaceorderlist: post('/api/unmanned/muckplaceorder-list')<
    { roleId: Id; muckplaceId?: Id; isUnmanned: 1; dateTime?: string; isNoPage: 1 },
    { list?: UnmannedCar[]; nextDateTime?: string }
  >,
  muckplaceCalendarOrderCount: get('/api/count/muckplaceCalendarOrderCount')<
    Asker & { startDate: string; endDate: string; muckplace_id?: Id },
    { date: string; orderAmount: Id }[]
  >,
}
