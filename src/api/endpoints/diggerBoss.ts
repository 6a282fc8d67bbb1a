import type { Switch } from '@/utils/config'
import type { Id } from '@/utils/loose'
import type {
  Asker,
  DiggerLoadingRecord,
  DiggerStaffRole,
  LoadingDay,
  MachineLiveRecord,
  ShiftGroups,
  WorkApproval,
  WorkItem,
} from './digMachine'
import { get, post, postQuery, type PagedList } from '@/api/request'
import type { SiteQuery } from './siteBoss'

/** How an excavator boss lets his drivers work. */
export interface DiggerBossConfig {
  /** "1" hours by hand, "2" with the tilt sensor */
  workHourType?: Id
  /** Work times are shown to the minute. */
  effectiveTime?: unknown
  /** A loading asks for soil type, car type and volume, on the sites of `projectIds`. */
  fill?: Switch
  projectIds?: Id[]
  /** On unless 0 or false, like `squares`. */
  soilType?: Switch
  squares?: Switch
  /** A loading asks for a weigh photo. */
  weight?: Switch
  onSiteTransport?: Switch
  /** A shift is saved in stages. */
  stagingType?: Switch
  /** "1" to "5": see `refreshIntervalMs`. */
  refreshTime?: string
  /** Loadings less than `abNormalLoadingTime` minutes apart (5 when absent) are marked. */
  oftenLoading?: Switch
  abNormalLoadingTime?: Id
  /** A driver's change or deletion of a loading needs approval, unless false. */
  editIsApprove?: Switch
  delIsApprove?: Switch
  /** 1: administrators help to manage machines. */
  assistManage?: Id
  /** 1: they all get every new machine. */
  autoAssign?: Id
  /** An administrator's user id → his machines. */
  assignedMachines?: Record<Id, Id[]> | null
  /** Codes joined by ",". */
  permissions?: string
  /** The asking administrator's codes; answered only to `getMyPermissions`. */
  myPermissions?: string
  [setting: string]: unknown
}

/** An excavator of an excavator boss, as the server keeps it. */
export interface DiggerMachine {
  id: Id
  number?: string
  /** 1 own, 2 hired */
  own?: Id
  /** 1 diesel, 2 electric */
  power_type?: Id
  company_name?: string
  engine?: string
  machine_env_code?: string
  frame?: string
  style_number?: string
  brand?: string
  tonnage?: Id
  bucket?: Id
  factory_date?: string
  body_number?: string
  owner_name?: string
  contact_phone?: string
  is_urea_filtration?: Id
  full_photo_url?: string
  dogtag_photo_url?: string
  ai_guard_serial?: string
  trv_plate_no?: string
  trv_plate_start_date?: string
  trv_plate_end_date?: string
  register_location?: string
  remarks?: string
  /** -1: stopped, since `update_date` */
  status?: Id
  update_date?: string
  boss_id?: Id
  project?: { id?: Id; title?: string } | null
  count?: Partial<Record<'todayLoading' | 'todayHours' | 'allLoading' | 'allHours', Id>> | null
  /** Seconds. */
  device_work_data?: Partial<
    Record<'today_working_time' | 'today_idle_time' | 'working_time' | 'idle_time', Id>
  > | null
  /** Its telematics terminal, which has sent data since `startBindTime`. */
  machine_uuid?: string
  bind_status?: Switch
  startBindTime?: string
  cameral_device_serial?: string
  /** Where its video comes from: 2 the terminal, 3 a cloud camera, 5 files under `ip_address`. */
  plateform?: Id
  ip_address?: string
  loading_analysis?: Id
  /** Of its latest video. */
  sendTime?: string
  /** Only in the list of the live map. */
  machine_commander?: MachineLiveRecord | null
}

export interface FuelLevelRecord {
  present_ts?: Id
  /** A fraction of 1. */
  percentage?: Id
  /** Litres. */
  volume?: Id
  tank_id?: Id
}

/** Litres as the sensor has measured them, and as somebody has corrected them. */
export interface RefuelRecord {
  digger_number?: string
  volume?: Id
  custom_volume?: Id
  create_time?: string
}

/** The litres of one day. */
export interface FuelConsumption {
  consumption_from_terminal?: Id
  todayRefuelVolume?: Id
  lastRefuelRecord?: RefuelRecord | null
}

interface MachineSearch extends Partial<Asker> {
  isPage: 0 | 1
  page?: number
  pageSize?: number
  isCount?: Id
  number?: string
  /** -1: the stopped ones */
  status?: Id
  /** The machines that an administrator may see. */
  diggerIds?: Id[] | string
}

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
  /** Of all sites. */
  project?: Id
  driver?: Id
  digger?: Id
  loading?: Id
  /** Of one site. */
  driverCount?: Id
  diggerCount?: Id
  orderCount?: Id
  delOrderCount?: Id
  drivers?: { username?: string; hours?: Id; count?: Id }[]
  diggers?: { number?: string; count?: Id }[]
}

/** One camera of a machine. */
export interface LiveAddress {
  cam: Id
  camName?: string
  liveWss: string
}

interface NewWorkItem extends Asker {
  title?: string
  /** "1" a kind of work, "2" a content */
  type?: Id
  hours?: boolean
  count?: boolean
  /** The text of an item without a type. */
  items?: string
}

/** Status 1 enables, -1 disables. */
type StatusChange = Asker & { id: Id; status: Id }

interface TerminalDay {
  machine_uuid: string
  work_date: string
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

export interface DiggerCountQuery extends Omit<SiteQuery, 'projectId' | 'workType'> {
  projectId?: Id
  workType?: string
  /** Instead of a site: the reply then lists the machine's shifts. */
  diggerId?: Id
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
  end_item?: string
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
  diggersetConfig: post('/diggerapi/digger/setConfig')<
    Asker & { config: DiggerBossConfig },
    DiggerBossConfig | null
  >,
  /** An administrator's codes, joined by ",". */
  getPermissions: post('/diggerapi/digger/getPermissions')<
    Asker,
    { permissions?: string | null; digger_boss_id?: Id } | null
  >,
  /** The administrators of `ids` get the codes; all others lose theirs. */
  setPermissions: post('/diggerapi/digger/setPermissions', { isCancelToken: true })<{
    ids: Id[]
    permissions: string
    userId: Id
  }>,

  diggerList: post('/diggerapi/digger/diggerList')<
    MachineSearch,
    DiggerMachine[] | PagedList<DiggerMachine> | null
  >,
  addDigger: post('/diggerapi/digger/addDigger')<Record<string, unknown>>,
  updateDigger: post('/diggerapi/digger/updateDigger')<
    Record<string, unknown> & { id: Id },
    Partial<DiggerMachine> | null
  >,
  getDiggerInfo: post('/diggerapi/digger/getDiggerInfo')<Asker & { id: Id }, DiggerMachine | null>,
  /** Moves a machine to the recycle bin. */
  deleteDigger: post('/diggerapi/digger/deleteDigger')<{ id: Id }>,
  reuseDigger: post('/diggerapi/digger/reuseDigger')<{ id: Id }>,
  /** `ids` joined by ",". */
  batchReuseDigger: postQuery('/diggerapi/digger/batchReuseDigger')<{ ids: string }>,
  distributionDigger: post('/diggerapi/digger/distributionDigger')<Asker & { diggerId: Id; projectId?: Id }>,
  /** Without a site: those of all sites. */
  getProjectDiggerList: post('/diggerapi/digger/getProjectDiggerList')<
    { project_id?: Id; digger_boss_id?: Id },
    DiggerMachine[] | null
  >,

  getMachinesFuelRecords: post('/diggerapi/digger/getMachinesFuelRecords')<
    TerminalDay,
    FuelLevelRecord[] | null
  >,
  getMachinesOilConsumption: post('/diggerapi/digger/getMachinesOilConsumption')<
    TerminalDay,
    FuelConsumption | null
  >,
  /** `userId` is the machine's boss. */
  getMachinesRefuelRecord: post('/diggerapi/digger/getMachinesRefuelRecord')<
    {
      number?: string
      page: number
      pageSize: number
      userId?: Id
    },
    PagedList<RefuelRecord> | null
  >,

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

  getWorkMatters: post('/diggerapi/digger/diggerItems')<Asker, WorkItem[] | null>,
  addWorkMatters: post('/diggerapi/digger/addDiggerItems')<NewWorkItem>,
  deleteWorkMatters: post('/diggerapi/digger/updateDiggerItems')<StatusChange>,
  editDiggerItems: post('/diggerapi/digger/editDiggerItems')<StatusChange>,
  addCompany: post('/diggerapi/digger/addCompany')<Asker & { title: string }>,
  editCompany: post('/diggerapi/digger/editCompany')<StatusChange>,
  /** The firms that refuel the boss's machines. */
  getCompanyList: post('/diggerapi/digger/getCompanyList')<
    { userId: Id; roleId: Id; status: Id },
    { id: Id; title: string }[] | null
  >,
  /** Status -2: the device is off, or the user may not watch it. */
  getLiveUrl: post('/diggerapi/digger/getLiveUrl')<
    { machine_uuid: string; cameral_device_serial: string },
    LiveAddress[] | null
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
  diggerprintAttendance: post('/diggerapi/digger/printAttendance')<Asker & { id: Id }>,
  getAttendanceByShift: post('/diggerapi/digger/getAttendanceByShift')<object, ShiftGroups | null>,
  attedanceList: post('/diggerapi/digger/driverList'),
  auditWork: post('/diggerapi/digger/auditWork')<WorkDecision, WorkApproval>,
}
