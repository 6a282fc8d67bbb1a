import type { WorkApproval } from './digMachine'
import { post } from './request'

type Id = number | string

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
  diggergetConfig: post<{ userId: Id; roleId: Id; getMyPermissions?: 1 }, DiggerBossConfig | null>(
    '/diggerapi/digger/getConfig',
  ),
  /** `type`: 10 driver, 14 administrator. */
  addDriverRole: post<{ mobile: string; userId: Id; roleId: Id; type: 10 | 14 }>(
    '/diggerapi/digger/addDriverRole',
  ),
  /** The sites of an administrator; `projectIds` joined by ",". */
  addRoleProject: post<{ id: Id; projectIds: string; userId: Id; roleId: Id }>(
    '/diggerapi/digger/addRoleProject',
  ),
  /** Status 0: the driver is at work. */
  diggerDriverWorkStatus: post<{ diggerDriverId: Id; bossId: Id }, DiggerWork | null>(
    '/diggerapi/digger/diggerDriverWorkStatus',
  ),
  /** No data while he is off duty. */
  getUserAttendanceStatus: post<{ userId: Id }, DiggerWork | null>(
    '/diggerapi/digger/getUserAttendanceStatus',
  ),
  /** `autoOff` 5: the boss ends the shift. */
  downAttendance: post<{ userId: Id; autoOff: 5 }>('/diggerapi/digger/downAttendance'),
  auditWork: post<WorkDecision, WorkApproval>('/diggerapi/digger/auditWork'),
}
