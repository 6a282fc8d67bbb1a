import type { Id } from '@/utils/loose'
import { post, type PagedList } from '@/api/request'
import type { AttendanceMonth, DriverAttendance } from './carBoss'
import type { Contact } from './common'
import type { SiteOrder } from './order'

interface Asker {
  userId: Id
  roleId: Id
}

/** A truck as its driver sees it. */
export interface DriverCarCard {
  id?: Id
  car_id_FK?: Id
  captain_user_id_FK?: Id | null
  update_time?: string
  car?: { id?: Id; car_plate_number?: string; car_group_map_global?: { car_group_id_FK?: Id } | null }
  /** Empty for a truck without a fleet. */
  boss_info?: { id?: Id }
  /** Empty while nobody drives it. */
  isWorking?: { driver?: { id?: Id; username?: string }; car_plate_number?: string; driver_user_id_FK?: Id }
  todayCount?: Id
  /** Today's trips to dumping sites, and those dumped where the driver chose. */
  assignCount?: Id
  notAssignCount?: Id
  allCount?: Id
}

interface Team {
  car_company?: string
  create_userid_FK?: Id
  create_user_related?: Partial<Contact>
}

/** A fleet that the driver has joined. */
export interface Captain {
  captain_user?: Partial<Contact>
  team_related?: Team[]
}

export interface WorkData {
  /** `is_photo` 1: clocking needs a photo and the phone's position. */
  workConfig?: { is_photo?: Id } | null
  /** The driver's open clock-in. */
  workingHistory?: DriverAttendance | null
}

/** Who is at the wheel of a truck; empty when nobody is. */
export type AtTheWheel = { user?: Partial<Contact> } | null

/** The days and the shift of one truck's figures. */
export interface TruckDays extends Asker {
  plateNumber: string
  workType: Id
  startDate: string
  endDate: string
}

/** Every other member is named after a destination, and holds its loads. */
export interface DumpingCounts {
  projectTitle?: string
  total?: Id
  [destination: string]: Id | { total?: Id; mucktype?: string; price?: Id }[] | undefined
}

export interface TruckCounts {
  all?: DumpingCounts
  project?: DumpingCounts[]
}

/** A supplementary trip. */
export interface RepairTrip {
  sn?: string
  loading_time?: string
  loading_addr?: string
  head?: { title?: string }
  end?: { title?: string }
  price?: Id
  mileage?: Id
  remark?: string
  /** Picture paths, joined by commas. */
  img?: string
  boss_info?: Partial<Contact>
  user_info?: Partial<Contact>
}

export interface DriverPhotoRecord {
  id: Id
  create_time?: string
  car_plate_number?: string
  identity_card?: string
  /** JSON text of a list of picture paths. */
  photo?: string
}

export interface RoutePoint {
  id?: Id
  point_name?: string
  name?: string
  point_type?: Id | null
  type?: Id
  lat?: Id
  lng?: Id
  address?: string
  remark?: string
}

/** What a truck is to do on one day. */
export interface DispatchTask {
  id: Id
  task_name?: string
  task_date?: string
  car_plate_number?: string
  remark?: string
  transport_route?: RoutePoint[]
  /** Changes of the route. */
  histories?: { create_time?: string }[]
}

/** Whose supplementary trips are counted, and of which days. */
export interface LoadingPeriod extends Asker {
  startTime: string
  endTime: string
}

interface LoadingTotals {
  plateCount?: Id
  loadingCount?: Id
}

/** Supplementary trips by where they began, and by where they ended. */
export interface LoadingCounts extends LoadingTotals {
  head?: { head?: { title?: string }; count?: Id }[]
  end?: { end?: { title?: string }; count?: Id }[]
}

/** The same by plate, and below it by the name of either place. */
export interface PlateLoadings extends LoadingTotals {
  list?: Record<string, Record<string, { count?: Id }>>
}

/** An application for a trip that nobody has recorded. */
interface ExtraTrip extends Asker {
  carPlateNumber: string
  captainUserId?: Id
  groupGlobalId?: Id
  /** Ids of the places where it began and ended. */
  driverHead: string
  driverEnd: string
  remark: string
  price?: string
  mileage?: string
  loadingAddr: string
  loadingTime: string
  /** Picture paths, joined by commas. */
  img: string
}

export const driverApi = {
  // Trucks
  getCarList: post('/api/driver/getCarList')<Asker, DriverCarCard[]>,
  checkBindCar: post('/api/driver/checkBindCar')<{ plateNumber: string; userId: Id }>,
  getCaptainByCar: post('/api/driver/getCaptainByCar')<{ plateNumber: string }, { team_related?: Team }[]>,
  /** Status -4: the driver has it already. */
  bindCar: post('/api/driver/bindCar')<Asker & { plateNumber: string; captainId: Id }>,
  unbindCar: post('/api/driver/unbindCar')<Asker & { plateNumber: string }>,
  addPhoto: post('/api/driverPhoto/add')<{
    driverId: Id
    plateNumber: string
    identityCard: string
    photo: string
  }>,
  driverPhotolist: post('/api/driverPhoto/list')<{ driverId: Id }, { data?: DriverPhotoRecord[] } | null>,

  // Fleets
  captainList: post('/api/driver/captainList')<{ userId: Id }, Captain[]>,
  getGroupListByMobile: post('/api/driver/getCaptainByMobile')<{ mobile: string }, Team[]>,
  getApprovalByApplicant: post('/api/approval/getApprovalByApplicant')<
    Asker & { bossId?: Id; bossRoleId: Id },
    { approval_step?: { user?: Partial<Contact> }[] }[]
  >,
  apply: post('/api/approval/apply')<Asker & { mobile: string; remark: string; approvalSource: 1 }>,
  applyCar: post('/api/approval/apply')<object>,
  auditList: post('/api/driver/auditList')<object>,
  auditAddToGroup: post('/api/driver/auditAddToGroup')<object>,

  // Work
  driverWorkConfig: post('/api/driver/driverWorkConfig')<{ userId: string }, { is_photo?: Id }[]>,
  workConfigByCar: post('/api/driver/workConfigByCar')<{ plateNumber: string }, unknown, WorkData>,
  /** `data` is an empty list while the driver is off duty. */
  driverIsWorking: post('/api/driver/DriverIsWorking')<Asker, Pick<DriverCarCard, 'car'> | never[] | null>,
  /** Status -2: another driver, named in `data`, is driving the truck. */
  carIsWorking: post('/api/driver/carIsWorking')<{ userId: Id; carId?: Id }, AtTheWheel | never[]>,
  /** Empty unless the boss has ended the driver's shift. */
  isForce: post('/api/driver/isForce')<void, { off_status?: Id; is_hand_force?: Id } | null>,
  gotoWork: post('/api/driver/gotoWork')<object>,
  gotoWorkInner: post('/api/driver/gotoWorkInner')<{ userId: Id; carId?: Id; captainId: Id }, AtTheWheel>,
  goOffWorkDriver: post('/api/driver/goOffWork')<Asker>,
  /** The server takes the latitude as `lng_on`, and the longitude as `lat_on`. */
  upAttendance: post('/api/driver/upAttendance')<{
    userId: Id
    carId?: Id
    img_on: string
    address_on: string
    lng_on?: Id
    lat_on?: Id
  }>,
  downAttendance: post('/api/driver/downAttendance')<
    Asker & { img_off: string; address_off: string; lng_off?: Id; lat_off?: Id }
  >,
  workAttendance: post('/api/driver/workAttendance')<
    Asker & { year: string; month: string; projectId?: Id },
    AttendanceMonth
  >,

  // Transport tasks
  /** 1: the driver gets tasks. */
  checkDriverInXaGroup: post('/api/carDispatch/checkDriverInXaGroup')<{ userId: string }, Id>,
  getTaskList: post('/api/carDispatch/getTaskList')<
    { startDate: string; endDate: string; page: number; pageSize: number },
    Partial<PagedList<DispatchTask>>
  >,
  getTaskDetail: post('/api/carDispatch/getTaskDetail')<{ id: Id }, DispatchTask | null>,

  // Trips
  countByProject: post('/api/driver/countByProject')<TruckDays, TruckCounts>,
  /** Status 4 asks for released trips, -1 for deleted ones. `projectList`: the titles of their sites by id. */
  carOrderList: post('/api/driver/carOrderList')<
    TruckDays & { status: 4 | -1; driverId: Id; projectId?: number; isAssign?: number; mucktype?: string },
    { orders?: SiteOrder[]; projectList?: Record<string, string> } | null
  >,
  loadingList: post('/api/driver/loadingList')<
    LoadingPeriod & { isPage: 0; carPlateNumber: string },
    RepairTrip[]
  >,
  overLoading: post('/api/driver/overLoading')<ExtraTrip>,
  driverLoadingCount: post('/api/driver/driverLoadingCount')<LoadingPeriod, LoadingCounts>,
  driverLoadingPlateCount: post('/api/driver/driverLoadingPlateCount')<
    LoadingPeriod & { groupGlobalId: string },
    PlateLoadings
  >,
  transferOrder: post('/api/driver/transferOrder')<{ userId: Id; orderId: Id; mobile: string }>,
  /** `img`: picture paths, joined by commas. */
  unloading: post('/api/muckorder/unloading')<{
    orderSn: string
    addr: string
    lat: Id
    lng: Id
    img: string
  }>,
  /** Tells the site of an unloading; the position is in BD-09. */
  pushnotify: post('/api/pushnotify')<{
    lat: Id
    lng: Id
    order_id: Id
    nickname: string
    muckplace_id?: Id
  }>,
}
