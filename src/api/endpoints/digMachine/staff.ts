import { get, post, type PagedList } from '@/api/request'
import type { Id } from '@/utils/loose'
import type { Role } from '@/utils/roles'
import type { Contact, StaffRecord } from '@/api/endpoints/common'
import type { Asker, DiggerAttendance } from './shifts'

export type DiggerStaffRole = typeof Role.diggerDriver | typeof Role.diggerAdmin

/** Somebody who works for an excavator boss, or the user himself with his boss. */
export interface DiggerStaff extends StaffRecord {
  digger_user_id?: Id
  boss?: Contact
  project?: { id?: Id; title?: string } | null
  projects?: { id?: Id; title?: string }[]
  /** Ids joined by ",". */
  project_ids?: string
  /** An administrator's codes, joined by ","; "-1" for none. */
  permissions?: string | null
}

/** What a driver has worked in a range of days, and what he does now. */
export interface DiggerAttendanceSummary {
  driver?: { username?: string; avatar?: string } | null
  digger_user_id?: Id
  digger_user_role_id?: Id
  days?: Id
  /** Effective hours. */
  aliveHours?: Id
  workHours?: Id
  /** 1: on duty, in the shift that the following members describe. */
  workStatus?: Id
  workDigger?: string
  workProject?: string
  workStartTime?: string
  workDriverId?: Id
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
  /** The status of an overtime or a clock-off; at 0 and 1 it can still be approved. */
  status?: Id
  project?: { title?: string } | null
  attendance?: { address_on?: string; address_off?: string; LoadingCount?: Id } | null
}

/** A kind or content of work. */
export interface WorkItem {
  id: Id
  work_items?: string
  /** Whether a stage of this kind counts hours, and loadings. */
  show_hours?: Id | boolean
  show_count?: Id | boolean
}

export interface WorkApproval {
  create_time?: string
}

/** A refuelling that a driver has declared. */
export interface Declaration {
  id: Id
  user?: Contact | null
  create_time?: string
  /** Litres */
  oil?: Id
  digger?: { number?: string } | null
  company?: { title?: string } | null
  /** -1: deleted by the boss */
  status?: Id
  /** Paths joined by ",". */
  img?: string
  remark?: string
}

interface WorkApplicationQuery {
  userId: Id
  roleId: Id
  isPage: 1
  projectId?: Id
  page: number
  pageSize: number
}

interface OvertimeDecision extends Asker {
  id: Id
  audit: Id
  hours?: Id
  startTime?: string
  endTime?: string
}

/** Requests between an excavator boss and his drivers. */
export const staffApi = {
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
  auditWorkOvertime: post('/diggerapi/digger/auditWorkOvertime')<OvertimeDecision>,
  getWorkOvertimeList: post('/diggerapi/digger/getWorkOvertimeList'),
  diggerWorkAttendance: get('/diggerapi/digger/workAttendance')<
    Asker & { projectId?: Id; year: Id; month: Id },
    Record<string, { data?: DiggerAttendance[]; workOverTimeHours?: Id }> | null
  >,
  getAttListByManager: post('/diggerapi/digger/getAttListByManager')<
    {
      startTime: string
      endTime: string
      username?: string
      isCount: Id
      roleId: Id
    },
    DiggerAttendanceSummary[] | null
  >,
  /** `type` 1 kinds of work, 2 contents of work */
  diggerItemsList: post('/diggerapi/digger/diggerItemsList')<
    Asker & { type: Id; status?: Id },
    WorkItem[] | null
  >,
  diggerItemsDiggerItems: post('/diggerapi/digger/diggerItems'),
  /** Declares a refuelling; `img` is paths joined by ",". */
  addDeclare: post('/diggerapi/digger/addDeclare')<
    Asker & { diggerId: Id; companyId: Id; oil: Id; img: string; remark?: string }
  >,
  getDeclareList: post('/diggerapi/digger/getDeclareList')<
    Asker & { page: number; pageSize: number },
    PagedList<Declaration> | null
  >,
}
