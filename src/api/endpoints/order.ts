import type { Id } from '@/utils/loose'
import { post } from '@/api/request'

/** Amounts and codes arrive as numbers or as texts. */
type Numeric = number | string

interface Person {
  username?: string
  mobile?: string
}

/** The loading order of an excavator that is linked to a release. */
export interface DiggerLoading {
  id?: Id
  digger_loading_number?: string
  /** -1 deleted */
  status?: Numeric
  /** 1 by plate, 2 on the exit form, 3 by hand at the excavator, 4 by time */
  bind_type?: Numeric
  create_time?: string
  /** The plate that the excavator driver typed. */
  car_plate_number?: string
  car_type_related?: { title?: string }
  digger_related?: { number?: string }
  driver_related?: Person
  img_url?: string
  /** JSON text of {diggerIn, weightometerUrl}, lists of picture paths. */
  path_url?: string
  /** The release that holds it; 0 for none. */
  muckorder_id?: Id
  project_mucktype_id?: Id
  project_mucktype_related?: { title?: string }
  digger_mucktype?: { title?: string }
}

export interface OrderOperation {
  /** 3 and 12 changed, 7 deleted, 9 deleted by the system, 13 made normal, 15 printed */
  operation_type?: Numeric
  /** 1: a print, in the phone's own history. */
  type?: Numeric
  operator?: Person
  /** Who did an operation of type 12. */
  operator_admin?: Person
  operation_time?: string
  create_time?: string
  /** The reason; photos stand before it, as JSON text and "||". */
  operation_remark?: string
  content?: {
    before?: Record<string, unknown>
    update?: Record<string, unknown>
    printCount?: Numeric
  }
}

/** A truck's way from a site's gate to the place where it unloads, as the server keeps it. */
export interface SiteOrder {
  id: Id
  order_sn: string
  project_id_FK?: Id
  project_title?: string

  /** 1 on the site, 3 exit to be confirmed, 4 released, 5 cancellation to be confirmed, -1 deleted, -2 cancelled */
  status?: Numeric
  /** 1 released by a truck driver who acts for the site; else by its administrator */
  type?: Numeric
  /** 0 and 3 day, 1 and 4 night */
  work_type?: Numeric
  /** "1" for a normal order. */
  normal?: string
  abnormal_remark?: string
  /** The last request for a change; status 0 and 1 wait for the boss. */
  updateOrder?: { status?: Numeric }
  apply_related?: unknown
  /** 1: settled by the site, and can't be changed any more. */
  finance_done?: Numeric
  /** 1: settled by the dumping site. */
  finance_muckpalce_done?: Numeric
  order_check_ai?: unknown[]
  /** How often the ticket was printed. */
  amount?: Numeric

  car_plate_number: string
  car_company?: string
  car_company_id_FK?: Id
  captain?: Person
  captain_name?: string
  driver?: Person
  driver_name?: string
  driver_mobile?: string
  driver_user_id_FK?: Id
  tiandun_car?: { ownerName?: string }

  create_time?: string
  manager_in?: Person
  manage_in_name?: string
  in_muckplace?: string
  in_mucktype?: string
  in_img_path?: string
  in_extra_img_paths?: string[]
  /** Tons, like `out_weight`. */
  in_weight?: Numeric

  finish_time?: string
  /** Absent or 0 until the truck has left. */
  manage_out_user_id_FK?: Id
  manager_out?: Person
  manage_out_name?: string
  mucktype?: string
  mucktype_id_FK?: Id
  out_img_path?: string
  out_extra_img_paths?: string[]
  scene_img_paths?: string[]
  out_weight?: Numeric
  /** Cubic metres; 0 for a load in tons. */
  carhopper?: Numeric
  price?: Numeric

  /** 0: the driver chooses where to unload ("自倒"). */
  is_assign?: Numeric
  muckplace?: string
  muckplace_id_FK?: Id
  /** `type` 1: the muck stays on the site. */
  muckplace_related?: { type?: Numeric; create_site?: Numeric; address?: string }
  muck_place?: { title?: string; address?: string; type?: string }

  ext_related?: {
    order_remark?: string
    /** 1 empty, 2 with residue */
    in_hopper_status?: Numeric
    /** 1 level, 2 not full */
    out_hopper_status?: Numeric
    customized_id?: Id
    customized_related?: { title?: string }
    digger_list?: { id?: Id; digger_name?: string }
    label_title?: string
    /** JSON text of {manageSign}, the path of the signature. */
    img_paths?: string
    /** 1 and 2: followed until it is unloaded. */
    unloading_off?: Numeric
    /** Metres between the unloading and the fence of the dumping site. */
    out_range_distance?: Numeric
    muckplace_order_related?: {
      order_sn?: string
      work_type?: Numeric
      finish_time?: string
      /** JSON text of a list of picture paths. */
      img_paths?: string
    }
  }

  digger_loading?: DiggerLoading
  diggerLoadingInfo?: DiggerLoading
  order_unloading?: { create_time?: string; driver_user?: Person }
  /** 1: its site lets the ticket serve for unloading. */
  work_order_ticket_for_unloading_soil?: Numeric
  muckplace_unloading?: {
    create_time?: string
    manager_user?: Person
    muck_place?: { title?: string }
    unloading_area?: { place_name?: string }
  }

  /** Newest first. */
  operate_related?: OrderOperation[]
  printFill?: OrderOperation[]
}

/** An order that the native app still holds, under the server's field names. */
export interface NativeSiteOrder extends SiteOrder {
  /** 0 entered, 1 released */
  index?: Numeric
  /** 0 not yet uploaded, 1 uploaded, 3 deleted */
  isupload?: Numeric
  /** 1 once the server has it. */
  uploaded?: Numeric
  /** The whole record that was handed over at the release, as JSON text. */
  jsonstr?: string
  extra_img_paths?: string[]
  order_remark?: string
  in_hopper_status?: Numeric
  out_hopper_status?: Numeric
  digger_id?: Id
  digger_name?: string
  /** 1 on the pages that change a held order. */
  type_system?: Numeric
}

/** A truck's last order on the phone, with the number of all of them. */
export interface HeldTruck extends NativeSiteOrder {
  total?: Numeric
  /** How many of them the server has. */
  uploadcount?: Numeric
}

type Titled = string | { title?: string }

/** What a ticket is made of: an order of the server, or the one just released. */
export interface TicketOrder extends Omit<SiteOrder, 'id' | 'muckplace' | 'mucktype' | 'ext_related'> {
  id?: Id
  muckplace?: Titled
  mucktype?: Titled
  ext_related?: SiteOrder['ext_related'] & { manageSignBase64?: string }
  buildingproject?: { title?: string; dumper_company?: { title?: string } }
  dump_company?: string
  out_hopper_status?: Numeric
  customized_title?: string
  digger_name?: string
  /** JSON text of {diggerNumber}. */
  extra_digger_info?: string
  order_remark?: string
  /** The day on which the shift began. */
  workTypeDate?: string
  temp_create_time?: string
}

export interface TruckDriver {
  user_id: Id
  username?: string
  mobile?: string
  /** 1 on duty */
  work_status?: Numeric
  isSys?: Numeric
}

interface LastReleaseQuery {
  projectId: Id
  plateNumber: string
  timeout?: number
}

interface LastRelease {
  serverTime?: string
  time?: string
  lastOutTime?: string
}

export const latestTime = post('/api/order/latestTime')<LastReleaseQuery, LastRelease | null>

export const orderApi = {
  initOrder: post('/api/order/inRecord')<object>,
  print: post('/api/order/print')<{ orderId: Id; projectId?: Id; printCount: Numeric }, TicketOrder>,
  getDriverList: post('/api/driver/getDriverList')<{ plateNumber?: string; driverOutId?: Id }, TruckDriver[]>,
  genOrderSn: post('/api/order/sn')<{ projectId: Id }, string>,
  latestTime: (query: LastReleaseQuery) => latestTime(query, { timeout: query.timeout }),
}
