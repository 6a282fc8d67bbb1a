import type { Id } from '@/utils/loose'
import type { DiggerStaffRole, WorkApproval } from './digMachine'
import { post } from '@/api/request'
import type { SiteQuery } from './siteBoss'

/** How an excavator boss lets his drivers work. */
export interface DiggerBossConfig {
  /** "1" hours by hand, "2" with the tilt sensor */
  workHourType?: Id
  /** Work times are shown to the minute. */
  effectiveTime?: unknown
  [setting: string]: unknown
}

/** What an excavator driver is doing now. */
export interface DiggerWork {
  start_time?: string
  digger?: { number?: string }
  project?: { title?: string }
}

/** A time on duty; without an end it still lasts. */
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

export interface DiggerCountQuery extends SiteQuery {
  userId: Id
  getMaxOrder?: 1
}

interface WorkDecision {
  id: Id
  roleId: Id
  userId: Id
  /** 1 agrees. */
  audit: 1
  endItemId?: Id
  startTime?: string
  endTime?: string
  hours?: Id
  remark?: string
}

export const diggerBossApi = {
  diggergetConfig: post('/diggerapi/digger/getConfig')<
    { userId: Id; roleId: Id; getMyPermissions?: 1 },
    DiggerBossConfig | null
  >,
  addDriverRole: post('/diggerapi/digger/addDriverRole')<{
    mobile: string
    userId: Id
    roleId: Id
    type: DiggerStaffRole
  }>,
  /** The sites of an administrator; `projectIds` joined by ",". */
  addRoleProject: post('/diggerapi/digger/addRoleProject')<{
    id: Id
    projectIds: string
    userId: Id
    roleId: Id
  }>,
  /** Status 0: the driver is at work. */
  diggerDriverWorkStatus: post('/diggerapi/digger/diggerDriverWorkStatus')<
    { diggerDriverId: Id; bossId: Id },
    DiggerWork | null
  >,
  /** No data while he is off duty. */
  getUserAttendanceStatus: post('/diggerapi/digger/getUserAttendanceStatus')<
    { userId: Id },
    DiggerWork | null
  >,
  /** `autoOff` 5: the boss ends the shift. */
  downAttendance: post('/diggerapi/digger/downAttendance')<{ userId: Id; autoOff: 5 }>,
  getCountByDigger: post('/diggerapi/digger/getCountByDigger')<DiggerCountQuery, DiggerDayCounts | null>,
  auditWork: post('/diggerapi/digger/auditWork')<WorkDecision, WorkApproval>,
}
