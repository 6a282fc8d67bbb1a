import type { Id } from '@/utils/loose'
import type { SiteOrder } from './order'
import type { OrderCheckRecord, TaskDetail, TaskDetailQuery } from './orderCheck'
import { post, type PagedList } from '@/api/request'

interface NewSite {
  title: string
  lng: Id
  lat: Id
  address: string
  province: string
  city: string
  area: string
  dumperCompanyId: Id
  /** The boss for whom an administrator creates it. */
  userId?: string
  isManager?: 1
}

/** A query for one site and one period. */
export interface SiteQuery {
  projectId: Id
  roleId: Id
  /** The id of the shift filter. */
  workType: string
  /** "YYYY-MM-DD" */
  startDate: string
  endDate: string
}

/** Releases by hour ("YYYY-MM-DD HH"): to the site's dumping places, and where the drivers liked. */
export interface HourlyReleases {
  assignCount?: HourCount[]
  noAssignCount?: HourCount[]
  /** The administrators on duty. */
  workManager?: { user?: { username?: string } }[]
}

export interface HourCount {
  finish_time: string
  total: Id
}

/** A query over all of the boss's sites. */
type ReportQuery = Omit<SiteQuery, 'projectId'>

type DiggerQuery = Pick<SiteQuery, 'projectId' | 'startDate' | 'endDate'>

export interface BossTotals {
  /** The sites at work. */
  projectCount?: Id
  total?: Id
  carCount?: Id
  carHopperSum?: Id
  carWeightSum?: Id
}

export interface MuckTypeLoads {
  mucktype?: string
  count?: Id
  car_company_count_arr?: { car_company?: string; count?: Id }[]
}

export interface DiggerTotals {
  diggerTotal?: Id
  orderTotal?: Id
  /** A site's own excavators have a `digger_name`, those of excavator bosses a `name`. */
  diggerList?: { digger_info?: { digger_name?: string; name?: string }; total?: Id }[]
}

/** The releases of a site, or the user's share of them. */
export interface ReleaseTotals {
  allCount?: Id
  noAssignCount?: Id
  assignCount?: Id
  /** Cubic metres. */
  cubeCount?: Id
  /** Tons. */
  carWeightCount?: Id
  carCount?: Id
  muckplaceCount?: Id
  muckplaceCountArr?: { muckplace?: string; count?: Id }[]
  dayCount?: Id
  dayMucktypeCount?: MuckTypeLoads[]
  nightCount?: Id
  nightMucktyptCount?: MuckTypeLoads[]
}

/** A site or a fuel station in the recycle bin. */
export interface RecycledItem {
  id: Id
  title?: string
  delete_time?: string
}

export interface RecycledGroup {
  list?: RecycledItem[]
}

export const siteBossApi = {
  /** Marks orders as settled. */
  batchFinanceDone: post('/api/order/batchFinanceDone')<{ ids: string[] }>,
  /** Finishes a site: it goes to the recycle bin. */
  deleteProject: post('/api/project/delete')<{ userId: Id; projectId: Id }>,
  recoverProject: post('/api/project/recover')<object>,
  deleteProjectList: post('/api/project/deleteList')<{ userId: Id }, RecycledGroup[] | null>,
  /** `projectIds` are joined by ",". */
  batchRecover: post('/api/project/batchRecover')<{ userId: Id; projectIds: string }>,
  /** Times with seconds for the whole day, bare days for a shift. */
  bossOrderCount: post('/api/count/bossOrderCount')<
    { roleId: Id; workType: string; startTime: string; endTime: string },
    { project_total?: Id; total?: Id; assign?: Id } | null
  >,
  bossAllCount: post('/api/report/bossAllCount')<Omit<ReportQuery, 'roleId'>, BossTotals | null>,
  bossBarChart: post('/api/report/bossBarChart')<object>,
  orderStatistic: post('/api/project/orderStatistic')<object>,
  reportAllCount: post('/api/report/allCount')<
    ReportQuery,
    { total?: Id; carcount?: Id; carHopperSum?: Id } | null
  >,
  reportAssign: post('/api/report/assign')<ReportQuery & { projectId?: Id }, HourlyReleases | null>,
  reportOrderList: post('/api/report/orderList')<
    ReportQuery & { page: number; pageSize: number },
    PagedList<SiteOrder> | null
  >,
  /** By the name of the fleet. */
  carCompanyCount: post('/api/report/carCompanyCount')<
    SiteQuery,
    { list?: Record<string, { carCount?: Id; carCountNumber?: Id; orderCount?: Id }> } | null
  >,
  getDiggerStatistics: post('/api/report/getDiggerStatistics')<
    DiggerQuery & { roleId: Id },
    DiggerTotals | null
  >,
  getDiggerStatisticsByManager: post('/api/count/getDiggerStatisticsByManager')<
    DiggerQuery & { isDiggerAll: 1 },
    DiggerTotals | null
  >,
  getProjectStatistics: post('/api/report/getProjectStatistics')<
    Omit<SiteQuery, 'roleId'> & { userId: Id; roleId?: Id; driverOutId?: Id },
    ReleaseTotals | null
  >,
  /** Prepares an AI check; `finish_time` is the first and the last day. */
  orderGetTarget: post('/api/ai/orderCheck-getTarget')<
    { order_sn: string; finish_time: [string, string]; project_id?: Id },
    { task_id?: Id } | null
  >,
  orderCheckStart: post('/api/ai/orderCheck-start')<{ task_id?: Id }>,
  orderCheckGetTaskDetail: post('/api/ai/orderCheck-getTaskDetail')<TaskDetailQuery, TaskDetail | null>,
  /** The latest check first. */
  getTaskList: post('/api/ai/orderCheck-getTaskList')<
    { order_sn: string; page: number; pageSize: number; byOrderSn: 1 },
    PagedList<OrderCheckRecord> | null
  >,
  createBuildingProject: post('/api/project/createBuildingProject')<NewSite, { projecId: Id }>,
  /** `config` is the whole configuration as JSON text. */
  setProjectConfig: post('/api/projectConfig/set')<{ projectId: Id; config: string }>,
}
