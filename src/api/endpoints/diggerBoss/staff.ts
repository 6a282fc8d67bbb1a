import type { Asker, DiggerStaffRole, ShiftGroups, WorkApproval } from '@/api/endpoints/digMachine'
import { post } from '@/api/request'
import type { Id } from '@/utils/loose'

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
  end_item?: string
  startTime?: string
  endTime?: string
  hours?: Id
  remark?: string
}

export const staffApi = {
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
  diggerprintAttendance: post('/diggerapi/digger/printAttendance')<Asker & { id: Id }>,
  getAttendanceByShift: post('/diggerapi/digger/getAttendanceByShift')<object, ShiftGroups | null>,
  attedanceList: post('/diggerapi/digger/driverList'),
  auditWork: post('/diggerapi/digger/auditWork')<WorkDecision, WorkApproval>,
}
