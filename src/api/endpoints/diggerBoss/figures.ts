import type { Asker, DiggerLoadingRecord, LoadingDay } from '@/api/endpoints/digMachine'
import type { SiteQuery } from '@/api/endpoints/siteBoss'
import { get, post, type PagedList } from '@/api/request'
import type { Id } from '@/utils/loose'

/** A machine at work on a site. */
export interface MachinePoint {
  lng?: Id
  lat?: Id
  digger?: { number?: string }
  user?: { username?: string } | null
  hours?: Id
  orderCount?: Id
}

export interface LoadingCounts {
  /** Counts over all sites. */
  project?: Id
  driver?: Id
  digger?: Id
  loading?: Id
  /** Counts of one site. */
  driverCount?: Id
  diggerCount?: Id
  orderCount?: Id
  delOrderCount?: Id
  drivers?: { username?: string; hours?: Id; count?: Id }[]
  diggers?: { number?: string; count?: Id }[]
}

/** A time on duty; no end means that it is still running. */
export interface WorkPeriod {
  start_time?: string
  end_time?: string
  count?: Id
}

export interface DiggerDay {
  diggerCount?: Id
  driverCount?: Id
  orderCount?: Id
  /** Excavator driver → excavator → his times on duty there, with the loads. */
  list?: Record<string, Record<string, WorkPeriod[]>>
}

export interface DiggerDayCounts {
  diggerCount?: Id
  /** By day. */
  list?: Record<string, DiggerDay>
}

export interface DiggerCountQuery extends Omit<SiteQuery, 'projectId' | 'workType'> {
  projectId?: Id
  workType?: string
  /** Sent instead of a site: the reply then lists the machine's shifts. */
  diggerId?: Id
  userId: Id
  getMaxOrder?: 1
}

export const figuresApi = {
  getCountByDate: post('/diggerapi/digger/getCountByDate')<
    Asker & { startTime: string; endTime: string; projectId?: Id; workType?: Id },
    LoadingCounts | null
  >,
  loadingList: get('/diggerapi/digger/loadingList')<
    {
      diggerId: Id
      projectId: Id
      page: number
      pageSize: number
    },
    PagedList<DiggerLoadingRecord> | null
  >,
  orderLoadingImgList: get('/diggerapi/digger/orderLoadingImgList')<
    Asker & { projectId?: Id; startTime: string },
    (Pick<LoadingDay, 'nowData' | 'nextData'> & { totalImgList?: string[] }) | null
  >,
  getMapDataByWorkUser: post('/diggerapi/digger/getMapDataByWorkUser')<
    Asker & { projectId: Id },
    MachinePoint[] | null
  >,
  getCountByDigger: post('/diggerapi/digger/getCountByDigger')<DiggerCountQuery, DiggerDayCounts | null>,
}
