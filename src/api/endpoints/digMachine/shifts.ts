import { get, post, postQuery } from '@/api/request'
import type { SiteConfig } from '@/utils/config'
import type { Id } from '@/utils/loose'
import type { WorkRecord } from './workRecord'

export interface Asker {
  userId: Id
  roleId: Id
}

/** An optional flag that some of the excavator driver's requests carry. */
export interface MaxOrder {
  getMaxOrder?: 1
}

export interface MachinePlace {
  lat?: Id
  lng?: Id
  title?: string
}

/** A machine that a driver may work. */
export interface DiggerAssignment {
  id: Id
  digger_id: Id
  digger_related?: { id?: Id; number?: string } | null
  digger_boss_id?: Id
  project_id_FK?: Id
  /** The site to which it is assigned. */
  buildingproject_related?:
    | (MachinePlace & { id?: Id; config?: { in_out?: Partial<SiteConfig['in_out']> } | null })
    | null
  /** The site where it stood last. */
  buildingproject_old_last?: MachinePlace | null
  /** Who works it now. */
  work_status_related?: { user_id_FK?: Id; username?: string; mobile?: string } | null
}

/** By machine id. */
export type MachineCounts = Record<
  Id,
  { statistics?: { TodayOrderCount?: Id; TodayHours?: Id; TotalOrderCount?: Id; AllHours?: Id } }
>

/** An excavator driver's time on duty; no data while he is off duty. */
export interface DiggerAttendance {
  id: Id
  digger_id_FK?: Id
  project_id_FK?: Id
  start_time?: string
  end_time?: string
  /** 1 day, 2 night; else overtime */
  work_type?: Id
  address_on?: string
  /** The hour meter at clock-on. */
  up_schedule_time?: Id
  address_off?: string
  /** Set when the clock-off was forced. */
  error_status?: Id
  /** Effective hours. */
  alive_hours?: Id
  hours?: Id
  orderCount?: Id
  user?: { username?: string }
  digger?: { number?: string }
  project?: { title?: string }
}

export interface ListedShift extends Partial<DiggerAttendance> {
  driver?: { username?: string }
  start_item?: { work_items?: string } | null
  /** The hours as approved. */
  ext?: { hours?: Id } | null
}

/** By machine number or day; `addList` is shown first. */
export type ShiftGroups = Record<string, { orderCount?: Id; list?: ListedShift[]; addList?: ListedShift[] }>

interface ClockOn extends Asker {
  diggerId: Id
  projectId?: Id
  workType: Id
  address?: string
  lat?: Id
  lng?: Id
  /** The hour meter. */
  upScheduleTime?: Id
  version?: 4.2
  imgOn?: string
}

export interface ClockOff extends Asker {
  address: string
  diggerId?: Id
  projectId?: Id
  startTime?: string
  endTime?: string
  remark?: string
  /** 1: forced after 22 hours */
  autoOff?: 1
  workType?: Id
  addressOn?: string
  offScheduleTime?: string
  orderCount?: Id
  imgOff?: string
  /** JSON text of the `StageEntry` list. */
  form_before?: string
}

interface Overtime extends Omit<ClockOn, 'diggerId'> {
  startItemId: 0
  title?: string
  digger?: string
  diggerId?: Id
  startTime: string
  endTime: string
  duration: string
  remark: string
}

export const shiftsApi = {
  diggerWorkList: get('/diggerapi/digger/workList')<
    { userId: Id; page: number; pageSize: number },
    DiggerAssignment[] | null
  >,
  /** `data` is the machines' ids. */
  workListStatistics: get('/diggerapi/digger/workListStatistics')<
    { data: Id[]; userId: Id; roleId?: Id } & MaxOrder,
    MachineCounts | null
  >,
  diggerGetUserAttendanceStatus: post('/diggerapi/digger/getUserAttendanceStatus')<
    Partial<Asker> & { projectId?: Id; diggerId?: Id },
    DiggerAttendance | null
  >,
  diggerUpAttendance: post('/diggerapi/digger/upAttendance')<ClockOn, DiggerAttendance>,
  diggerDownAttendance: post('/diggerapi/digger/downAttendance')<ClockOff>,
  diggerApplyWorkOvertime: post('/diggerapi/digger/applyWorkOvertime')<Overtime>,
  changeWorktype: post('/diggerapi/digger/changeWorktype'),
  /** `data` is the JSON text of the work stages. */
  setAttendanceBefore: postQuery('/diggerapi/digger/setAttendanceBefore')<{
    attendance_id: Id
    data: string
  }>,
  getLoadCount: post('/diggerapi/digger/getLoadCount')<
    Asker & { attendanceId: Id; startTime: string; endTime: string },
    { count?: Id } | null
  >,
  getWorkInfo: post('/diggerapi/digger/getWorkInfo')<Asker & { id: Id }, WorkRecord | null>,
  uploadTrack: post('/diggerapi/digger/uploadTrack')<
    Asker & { diggerId?: Id; data: { lat: number; lon: number } }
  >,
  driverRaces: post('/diggerapi/digger/driverRaces')<{ attId: Id; userId: Id; type: 1 }>,
  getCountByProject: post('/diggerapi/digger/getCountByProject')<
    Asker & { diggerId?: Id; startTime: string; endTime: string },
    { allLoading?: Id; allAtt?: Id; aliveAtt?: Id } | null
  >,
  getMyCount: post('/diggerapi/digger/getMyCount')<
    Asker & { projectId?: Id; startDate: string },
    ShiftGroups | null
  >,
  getAttendanceByShift: post('/diggerapi/digger/getAttendanceByShift')<
    { diggerId?: Id; workType?: Id; startTime?: string; endTime?: string },
    ShiftGroups | null
  >,
}
