import { get, post, postQuery, type PagedList } from '@/api/request'
import type { Id } from '@/utils/loose'
import type { DiggerLoading as LinkedLoading } from '@/api/endpoints/order'
import type { Asker, MaxOrder } from './shifts'

/** One loaded truck, as the page hands it to the phone. What was not picked is an empty text. */
export interface DiggerLoading {
  car_plate_number?: string
  car_plate_number_img?: string
  remark: string
  projectTitle: string
  diggerDriverName: string
  diggerDriverMobile: string
  userId: string
  roleId: string
  imgUrl: string
  /** JSON text of {diggerIn, weightometerUrl}, lists of picture paths. */
  pathUrl: string
  diggerId: string
  diggerNumber: string
  projectId: Id
  create_time: string
  attendanceId?: Id
  mucktype_id: string
  mucktype_title: string
  projectMucktypeId: string
  projectMucktypeTitle: string
  cartype_id: string
  cartype_title: string
  hopper_id: string
  hopper_title: string
  /** One of the site's volumes. */
  hopper: string
  weight: string | null
  on_site_transport?: 1
}

/** A loading as the phone stores it. */
export interface HeldLoading extends Partial<DiggerLoading> {
  loading_sn?: string
  isUpload?: Id
}

interface Titled {
  id?: Id
  title?: string
}

/** The values of a loading before or after a change. */
export interface LoadingValues {
  project_mucktype_title?: string
  mucktype_id?: Id
  mucktype?: Titled | null
  cartype_id?: Id
  cartype?: Titled | null
  project_hopper?: Id
  hopper_id?: Id
  hopper?: { hopper?: Id } | null
  car_plate_number?: string
}

interface LoadingOperation {
  operator?: { username?: string }
  operation_time?: string
  operation_remark?: string
  content?: { before?: LoadingValues; after?: LoadingValues }
  /** Only present when the change needed approval. */
  update_order_apply?: { create_time?: string; update_time?: string; auditor?: { username?: string } } | null
}

/** A loading as the server stores it. */
export interface DiggerLoadingRecord extends LinkedLoading {
  id: Id
  project_id?: Id
  project_related?: Titled & { dumper_company?: { title?: string } | null }
  digger_related?: { id?: Id; number?: string; boss_id?: Id }
  driver_related?: { id?: Id; username?: string; mobile?: string }
  project_mucktype_related?: Titled
  digger_mucktype?: Titled
  digger_cartype?: Titled
  cartype_title?: string
  project_hopper?: Id
  digger_hopper?: { id?: Id; hopper?: Id }
  hopper?: Id
  hopper_title?: string
  weight?: Id | null
  on_site_transport?: Id
  /** 1: made by picture recognition */
  type?: Id
  /** The serial number of the hardware button that took the photo. */
  serial_number?: string
  del_history?: LoadingOperation | null
  update_history?: LoadingOperation[]
  print_history?: { user?: { username?: string }; create_time?: string }[]
  /** `type` 1: loaded too soon after the truck before, whose time is the `remark`. */
  digger_loading_abnormal?: { type?: Id; remark?: string }[]
}

/** Some lists give the photos as a list, others joined by ",". */
export type ListedLoading = Omit<DiggerLoadingRecord, 'img_url'> & { img_url?: string | string[] }

export interface LoadingDay {
  nowData?: string
  data?: ListedLoading[]
  totalLoading?: Id
  /** Absent on the last day. */
  nextData?: { queryDate?: string } | null
}

/** The trucks that one excavator has loaded. */
export interface MachinePlates {
  digger?: { number?: string } | null
  count?: { plateCount?: Id; orderCount?: Id }
  data?: { car_plate_number?: string; count?: Id; mucktype?: string }[]
}

type GroupedCount = Pick<DiggerLoadingRecord, 'digger_related' | 'project_mucktype_related'> & { count?: Id }

/** Loadings by muck type or by excavator. The keys are display texts from the server. */
export type LoadingGroups = Record<string, { count?: Id; list?: Record<string, GroupedCount[]> }>

/** A release that has no loading order yet. */
export interface UnlinkedRelease {
  id: Id
  car_plate_number?: string
  finish_time?: string
  out_img_path?: string
}

interface DayMarkQuery {
  userId: Id
  roleId: Id
  diggerId: Id
  projectId?: Id
  /** The whole shift record. */
  shift?: object
  startDate: string
  endDate: string
}

interface Paging {
  page: number
  pageSize: number
}

interface LoadingPeriod {
  diggerId?: Id
  project_id?: Id
  startTime?: string
  endTime?: string
}

interface LoadingSearch extends Asker, Paging, MaxOrder {
  startDate?: string
  endDate?: string
  status?: Id
  normal?: Id
  diggerNumber?: string
}

export interface LoadingChange extends Asker {
  id: Id
  projectMucktypeId?: Id
  mucktype_id?: Id
  cartype_id?: Id
  hopper_id?: Id
  projectHopper?: Id
  operation_remark: string
}

export const loadingsApi = {
  diggerDiggerIn: post('/diggerapi/digger/diggerIn')<DiggerLoading>,
  /** `projectId` is the machine's id. */
  genSn: post('/api/digger/genSn')<{ projectId?: Id }, string | null>,
  /** `status` 1 released, -1 withdrawn */
  getDiggerPlate: post('/diggerapi/digger/getDiggerPlate')<Asker, { plate: string; status: Id }[] | null>,
  addDiggerPlate: post('/diggerapi/digger/addDiggerPlate')<Asker & { plate: string[] }>,

  orderLoadingList: get('/diggerapi/digger/orderLoadingList')<
    Asker & MaxOrder & { diggerId?: Id; projectId?: Id; startTime?: string },
    LoadingDay | null
  >,
  orderLoadingListNew: post('/diggerapi/digger/orderLoadingListNew')<
    LoadingSearch,
    PagedList<ListedLoading> & { delNum?: Id; unDelNum?: Id }
  >,
  getDiggerLoadingList: postQuery('/diggerapi/digger/getDiggerLoadingList')<
    LoadingPeriod & Paging,
    PagedList<ListedLoading>
  >,
  getDiggerLoadingStat: postQuery('/diggerapi/digger/getDiggerLoadingStat')<
    LoadingPeriod,
    { list?: { diggerId?: Id; diggerNumber?: string; loadingCount?: Id }[]; totalLoadingCount?: Id } | null
  >,
  getGroupByDiggerPlate: post('/diggerapi/digger/getGroupByDiggerPlate')<
    Asker & { projectId?: Id; startDate: string; endDate: string; workType?: Id; type?: 'type' | 'digger' },
    MachinePlates[] | LoadingGroups | null
  >,
  /** The days with loading orders. */
  diggerDateTag: get('/diggerapi/digger/diggerDateTag')<Partial<DayMarkQuery> & MaxOrder, { date: string }[]>,
  diggerDateTagNew: post('/diggerapi/digger/diggerDateTagNew')<
    Partial<DayMarkQuery> & { status?: Id },
    { date: string }[]
  >,

  /** A loading order as it is now; a list with one row. */
  getLoadingInfo: post('/diggerapi/digger/getLoadingInfo')<
    Asker & { id: Id; diggiderId?: string },
    DiggerLoadingRecord[] | null
  >,
  diggerLoadingInfo: post('/diggerapi/digger/diggerLoadingInfo')<
    { digger_loading_number?: string },
    DiggerLoadingRecord | null
  >,
  /** Refuses while a change or a deletion waits for approval. */
  updateOrderApplyStatus: post('/diggerapi/digger/updateOrderApplyStatus')<{ diggerLoadingId: Id }>,
  delDiggerLoading: post('/diggerapi/digger/delDiggerLoading')<
    Asker & { id: Id; status: '-1'; operation_remark: string }
  >,
  updateOrderLoading: post('/diggerapi/digger/updateOrderLoading')<LoadingChange>,
  /** Corrects the plate that the excavator driver has typed. */
  updateLoading: post('/diggerapi/muckorder/updateLoading')<Asker & { id: Id; carPlateNumber: string }>,

  getLoadingNotRelated: post('/diggerapi/digger/getLoadingNotRelated')<
    Asker & Paging & MaxOrder & { projectId?: Id; diggerId?: Id; isPage: 1 },
    PagedList<ListedLoading>
  >,
  getOrderNotRelated: post('/diggerapi/digger/getOrderNotRelated')<
    Asker & { projectId?: Id; isPage: 0 | 1; page: number },
    UnlinkedRelease[] | PagedList<UnlinkedRelease> | null
  >,
  orderRelatedLoading: post('/diggerapi/digger/orderRelatedLoading')<Asker & { orderId: Id; loadingId: Id }>,
  /** `id` is the last order that was handled. */
  getNewOrderMess: post('/diggerapi/digger/getNewOrderMess')<Asker & { id?: Id; projectId?: Id }>,
  /** The loading orders of a site that a release can be linked to. */
  orderLinkDiggerList: post('/diggerapi/muckorder/diggerList')<
    { projectId: Id; carNumber?: string; dateTime?: string; driverOutId?: Id },
    LinkedLoading[] | null
  >,
}
