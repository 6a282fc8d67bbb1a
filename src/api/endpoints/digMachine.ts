import type { Id } from '@/utils/loose'
import { Role } from '@/utils/roles'
import type { Contact, StaffRecord } from './common'
import type { DiggerLoading } from './order'
import { get, post, type PagedList } from '@/api/request'

/** An excavator driver's time on duty; no data while he is off duty. */
export interface DiggerAttendance {
  id: Id
  digger_id_FK?: Id
  diggerId?: Id
  start_time?: string
  work_type?: Id
  /** "truck": taken up again after a start of the page */
  initFlag?: string
}

export type DiggerStaffRole = typeof Role.diggerDriver | typeof Role.diggerAdmin

/** Somebody who works for an excavator boss, or the user himself with his boss. */
export interface DiggerStaff extends StaffRecord {
  digger_user_id?: Id
  boss?: Contact
  project?: { id?: Id; title?: string } | null
  projects?: { id?: Id; title?: string }[]
  /** Ids joined by ",". */
  project_ids?: string
}

/** A driver's shift that waits for the boss. */
export interface WorkApplication {
  id: Id
  /** 0 waiting, 1 approved */
  apply_type?: Id
  user?: Contact
  /** Who approves it. */
  apply_user?: Contact
  /** 1 day, 2 night; else overtime */
  work_type?: Id
  /** Loading orders. */
  orderCount?: Id
  start_item?: { work_items?: string } | null
  end_item?: { work_items?: string } | null
  end_item_id?: Id
  start_time?: string
  end_time?: string
  hours?: Id
  remark?: string
  att_ext?: WorkApproval | null
}

export interface WorkApproval {
  create_time?: string
}

interface WorkApplicationQuery {
  userId: Id
  roleId: Id
  isPage: 1
  projectId?: Id
  page: number
  pageSize: number
}

/** The loads of an excavator of a site. */
export interface DiggerLoads {
  digger_id_FK: Id
  digger_name?: string
  count?: Id
  isLoadingDigger?: Id
  plates?: { plateNumber?: string; count?: Id }[]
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

/** What a site writes down about one of its excavators. */
export type MachineFields = Record<
  | 'name'
  | 'styleNumber'
  | 'brand'
  | 'director'
  | 'directorMobile'
  | 'engine'
  | 'tonnage'
  | 'bucket'
  | 'fuelTank'
  | 'remarks',
  string
>

/** The same as the server keeps it. */
export interface SiteDiggerInfo extends Partial<
  Omit<MachineFields, 'styleNumber' | 'directorMobile' | 'fuelTank'>
> {
  id: Id
  style_number?: string
  director_mobile?: string
  fuel_tank?: string
}

export const digMachineApi = {
  diggerInfoList: post('/api/digger/diggerInfoList')<{ projectId: Id }, SiteDiggerInfo[] | null>,
  getOneDiggerInfo: post('/api/digger/getDiggerInfo')<{ id: Id }, SiteDiggerInfo | null>,
  addDiggerInfo: post('/api/digger/addDiggerInfo')<MachineFields & { projectId: Id }>,
  updateDiggerInfo: post('/api/digger/updateDiggerInfo')<MachineFields & { id: Id; projectId: Id }>,
  deleteDigger: post('/api/digger/deleteDigger')<{ id: Id }>,

  diggerCount: post('/api/digger/diggerCount')<
    { startTime: string; endTime: string; projectId: Id; workType: string; roleId?: Id; isDiggerAll: 1 },
    DiggerLoads[] | null
  >,
  getDiggerStatisticsByDate: post('/api/report/getDiggerStatisticsByDate')<{
    projectId: Id
    startDate: string
    endDate: string
    userId: Id
    roleId: Id
  }>,
  /** The days with loading orders. */
  diggerDateTag: get('/diggerapi/digger/diggerDateTag')<
    Partial<DayMarkQuery> & { getMaxOrder?: 1 },
    { date: string }[]
  >,
  diggerDateTagNew: post('/diggerapi/digger/diggerDateTagNew')<
    Partial<DayMarkQuery> & { status?: Id },
    { date: string }[]
  >,
  diggerGetUserAttendanceStatus: post('/diggerapi/digger/getUserAttendanceStatus')<
    { userId: Id; roleId: Id },
    DiggerAttendance | null
  >,
  driverRaces: post('/diggerapi/digger/driverRaces')<{ attId: Id; userId: Id; type: 1 }>,
  downAttendance: post('/diggerapi/digger/downAttendance')<object>,
  /** With `type` the boss's staff in that role. */
  getUserByRoleList: post('/diggerapi/digger/getUserByRoleList')<
    { roleId: Id; type?: DiggerStaffRole; userId?: Id },
    DiggerStaff[]
  >,
  exitDiggerBoss: post('/diggerapi/digger/exitDiggerBoss')<{ userId: Id; roleId: Id }>,
  getWorkApplyList: post('/diggerapi/digger/getWorkApplyList')<
    WorkApplicationQuery,
    PagedList<WorkApplication> & { pendingTotal?: Id }
  >,

  /** The loading orders of a site that a release can be linked to. */
  orderLinkDiggerList: post('/diggerapi/muckorder/diggerList')<
    { projectId: Id; carNumber?: string; dateTime?: string; driverOutId?: Id },
    DiggerLoading[] | null
  >,
  /** A loading order as it is now; a list with one row. */
  getLoadingInfo: post('/diggerapi/digger/getLoadingInfo')<
    { id: string; userId: Id; roleId: Id },
    DiggerLoading[] | null
  >,
  /** Corrects the plate that the excavator driver has typed. */
  updateLoading: post('/diggerapi/muckorder/updateLoading')<{
    userId: Id
    roleId: Id
    id: Id
    carPlateNumber: string
  }>,
}
