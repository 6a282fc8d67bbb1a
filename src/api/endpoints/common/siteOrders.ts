import type { SiteOrder } from '@/api/endpoints/order'
import { get, post, type PagedList } from '@/api/request'
import type { Id } from '@/utils/loose'
import type { Contact, Period, Titled } from './records'

/** How a truck was unloaded, as its driver reported it. */
export interface DriverUnloading {
  create_time?: string
  finish_time?: string
  nickname?: string
  addr?: string
  /** Picture paths, joined by commas. */
  img?: string
  muckplace?: string
  is_out_range?: Id
  /** Metres. */
  out_range_distance?: Id
  lat?: Id
  lng?: Id
}

/** The loads of one muck type, by truck and then by dumping place. */
export interface MuckTypeCount {
  mucktype?: string
  /** Trips, cubic metres and tons. */
  total?: Id
  muck_total?: Id
  muck_weight_total?: Id
  child?: { car_plate_number: string; child?: PlaceCount[] }[]
}

export interface PlaceCount {
  muckplace?: string
  total: Id
}

/** A truck with its trips. */
export interface PlateCount {
  plateNumber?: string
  car_plate_number?: string
  orderCount?: Id
  count?: Id
  total?: Id
}

/** The trips of one day, by shift. */
export interface ShiftCounts {
  date: string
  /** The previous day that has orders; empty when there is none. */
  nextDate?: string
  day?: { dayCount?: Id; dayCaptainCount?: Id; dayCarCount?: Id; dayList?: PlateCount[] }
  night?: { nightCount?: Id; nightCaptainCount?: Id; nightCarCount?: Id; nightList?: PlateCount[] }
}

/** What the custom statistics can be limited to. */
export interface StatisticsOptions {
  managerList?: { user_id_FK: Id; ManagerName?: string }[]
  carList?: Titled[]
  muckPlaceList?: Titled[]
  muckTypeList?: Titled[]
  carhopperList?: { carhopper?: string }[]
}

export interface ExportRecord {
  id: Id
  title: string
  file: string
  user?: Contact
  project?: Titled
  create_time?: string
}

export const siteOrdersApi = {
  carCountList: post('/api/car/carCountList')<object, SiteOrder[]>,
  getOrderBySn: post('/api/order/getOrderBySn')<object>,
  /** The order of the same truck before or after the given time. */
  getNearOrder: post('/api/car/getNearOrder')<
    { projectId: Id; carPlateNumber: string; finishTime: string; near: 'last' | 'next'; normal: '0' },
    SiteOrder[]
  >,
  unloading: get('/api/car/unloading')<{ orderSn: string }, DriverUnloading | null>,
  calendarOrderCount: post('/api/count/calendarOrderCount')<
    Period & { projectId?: Id; roleId: Id; driverId?: Id; captainId?: Id; plateNumber?: string },
    { date: string; orderAmount: Id }[]
  >,
  countByCarPlaceTypeNew: post('/api/car/countByCarPlaceTypeNew')<
    Period & { projectId: Id; workType: Id; roleId?: Id },
    MuckTypeCount[]
  >,
  orderStatisticsByProjectId: post('/api/report/orderStatisticsByProjectId')<
    { userId: Id; projectId: Id; startDate: string; workType: Id },
    ShiftCounts | null
  >,
  groupByCarAndPlace: post('/api/report/groupByCarAndPlace')<
    Period & { roleId: Id; projectId: Id; workType: Id },
    Record<string, PlaceCount[]>
  >,
  orderStatisticsFilterBox: get('/api/order/orderStatisticsFilterBox')<{ projectId: Id }, StatisticsOptions>,
  orderStatistics: get('/api/order/orderStatistics')<object, PlateCount[]>,
  orderStatisticsDetail: get('/api/order/orderStatisticsDetail')<object>,
  getUploadExcelList: post('/api/order/getUploadExcelList')<
    { userId: Id; page: number; pageSize: number; projectId: Id; roleId: Id },
    PagedList<ExportRecord>
  >,
  getShortUrl: post('/api/url/getShortUrl')<object>,
}
