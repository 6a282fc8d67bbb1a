import type { Id } from '@/utils/loose'
import type { OrderStreamPage, OrderStreamQuery } from './admin'
import type { FleetCar, ShiftCounts } from './common'
import { post, type PagedList } from '@/api/request'

/** A place where supplementary trips begin (a muck head) or end (a muck tail). */
export interface LoadingType {
  id: Id
  title: string
}

interface LoadingTypes {
  on?: LoadingType[]
  off?: LoadingType[]
}

/** How a fleet boss lets his drivers work. */
export interface CaptainWorkConfig {
  /** 1: drivers take a photo when they go to work. */
  is_photo?: Id
  /** JSON text of `TripFields`. */
  config?: string | null
  head?: LoadingTypes
  end?: LoadingTypes
}

/** "1": an application for a supplementary trip asks for the price, the mileage. */
export interface TripFields {
  price?: string
  ml?: string
}

/** A driver's attendance in a range of days. */
export interface DriverAttendanceSummary {
  driver_user?: { avatar?: string; username?: string }
  driver_user_id_FK: Id
  digger_user_role_id?: Id
  /** 0: not at work. */
  is_working?: Id
  days?: Id
  hours?: Id
  working_project_title?: string
  workHistory?: { begin_working_time?: string }
}

/** One clock-in of a driver. */
export interface DriverAttendance {
  begin_working_time?: string
  /** Empty while he is at work. */
  stop_working_time?: string
  car_plate_number?: string
  address_on?: string
  address_off?: string
  /** 1: the boss has ended it. */
  off_status?: Id
  hours?: Id
  img_on?: string
  img_off?: string
  driver?: { username?: string }
}

/** By "YYYY-MM-DD"; a day without work is an empty record. */
export type AttendanceMonth = Record<string, { data?: DriverAttendance[]; workOverTimeHours?: Id }>

/** What a driver is doing now. */
export interface DriverWork {
  user?: { username?: string }
  car?: { car_plate_number?: string }
}

export interface DriverShift {
  begin_working_time?: string
  car_plate_number?: string
  project?: { title?: string }
}

export interface CarGroup {
  id: Id
  car_group_name: string
}

/** The days and the shift of a fleet's statistics. */
export interface FleetDays {
  start_date: string
  end_date: string
  work_type: Id
}

/** The orders of one group of trucks at a site. */
interface GroupStreamQuery extends Partial<FleetDays> {
  project_id: Id
  car_company_id?: Id
  page: number
  page_size: number
  roleId: Id
}

export interface GroupTotals {
  group_count?: Id
  order_count?: Id
  groups?: { title?: string; car_count?: Id; total?: Id; car_company_id_FK?: Id }[]
}

/** A fleet's releases at all sites. `zd`: dumped where the driver chose. */
export interface FleetReleases {
  total?: Id
  zd?: Id
  car_count?: Id
  muck_count?: Id
  list?: { muckplace?: string; total?: Id }[]
}

/** What a driver has hauled from a site: by plate, then by destination. */
export interface DriverTrips {
  driver?: { username?: string } | null
  /** -1: he has left the fleet. */
  status?: Id
  total?: Id
  count?: Id
  list?: {
    car_plate_number?: string
    total?: Id
    /** Without `muckplace` he dumped where he liked. */
    list?: { total?: Id; muckplace?: { title?: string } | null }[]
  }[]
}

/** The fleet's orders at a site: all, self-dumped, deleted. */
export interface FleetOrderCounts {
  total?: Id
  zd?: Id
  delete?: Id
}

export interface DaysAtSite extends FleetDays {
  project_id: Id
}

/** A query for an excavator owner's choices: status 1 those in use, -1 the others. */
interface ChoiceQuery {
  bossId: Id
  status: Id
}

interface ChoiceChange {
  id: Id
  status: '1' | '-1'
}

export const carBossApi = {
  getMyDriverStatistic: post('/api/carteam/getMyDriverStatistic')<
    DaysAtSite,
    { list?: DriverTrips[]; teamCount?: Id; total?: Id }
  >,
  driverStatistic: post('/api/carteam/driverStatistic')<DaysAtSite>,
  orderStatistic: post('/api/carteam/projectOrderStatistic')<
    DaysAtSite & { team_id: '1'; roleId: Id },
    FleetOrderCounts
  >,
  projectCarOrderDetail: post('/api/carteam/projectCarOrderDetail')<object>,
  addCarGroup: post('/api/carteam/addCarGroup')<{ group_name: string; projectId: Id }>,
  /** Status -3: another group has that name. */
  editCarGroup: post('/api/carteam/editCarGroup')<{ group_id: Id; group_name: string; projectId: Id }>,
  deleteCarGroup: post('/api/carteam/deleteCarGroup')<object>,
  saveCarCompany: post('/api/carteam/saveCarCompany')<{ name: string }>,
  /** An empty group stands for all of them. */
  carList: post('/api/carteam/carList')<
    { group_id: Id; page_size: number; page: number; projectId: Id },
    Partial<PagedList<FleetCar>>
  >,
  /** Status -7: the boss in `data` has the truck, -5: several have it. */
  addCar: post('/api/carteam/addCar')<
    { group_id: Id; car_plate_number: string; projectId: Id },
    { username?: string; mobile?: string } | null
  >,
  moveCar: post('/api/carteam/moveCar')<{
    group_id: Id
    car_plate_number: string
    projectId: Id
    map_id?: Id
  }>,
  deleteCar: post('/api/carteam/deleteCar')<object>,
  /** Status 0: the truck can be deleted, -2: a driver is at its wheel. */
  carWorkStatus: post('/truckapi/truck/carWorkStatus')<{ plateNumber: string }, DriverWork | null>,
  /** Like `carWorkStatus` for a whole group, with a row for each truck that is being driven. */
  carGroupWorkStatus: post('/truckapi/truck/carGroupWorkStatus')<{ carGroupId: Id }, DriverWork[] | null>,
  forceUnbindCar: post('/truckapi/truck/forceUnbindCar')<object>,
  deleteCarNew: post('/truckapi/truck/deleteCarNew')<{
    car_plate_number: string
    car_group_id_FK?: Id
    boss_id_Fk: Id
  }>,
  deleteCarGroupNew: post('/truckapi/truck/deleteCarGroupNew')<{ bossId: Id; carGroupId: Id }>,

  carCard: post('/api/carteam/carCard')<DaysAtSite, ShiftCounts[]>,
  groupByCarGroup: post('/api/carteam/groupByCarGroup')<DaysAtSite, GroupTotals>,
  orderCountData: post('/api/carteam/orderCountData')<
    FleetDays & { is_muckplace: 1; roleId: Id },
    FleetReleases
  >,

  carTeamList: post('/api/car/carTeamList')<
    { teamUserId: Id; noProjectId: 1; roleId: Id; projectId?: string },
    CarGroup[]
  >,
  captainWorkConfig: post('/api/driver/captainWorkConfig')<
    { userId: Id; captainUserId?: Id },
    CaptainWorkConfig | null
  >,
  /** Status 0: the driver is at work. */
  driverWorkStatusNew: post('/api/driver/driverWorkStatus')<
    { driverId: Id; bossId: Id },
    unknown,
    { Driver_Working_History?: DriverShift }
  >,
  projectOrders: post('/api/carteam/projectOrders')<OrderStreamQuery | GroupStreamQuery, OrderStreamPage>,
  forceGoOffWork: post('/api/driver/forceGoOffWork')<{ userId: Id; roleId: string }>,
  /** Status 0: the driver can be removed, -2: he is at the wheel. */
  driverWorkStatus: post('/truckapi/truck/driverWorkStatus')<{ driverId: Id }, DriverWork | null>,
  deletedDriverNew: post('/truckapi/truck/deletedDriverNew')<{ bossId: Id; driverId: Id }>,

  updateCaptainWorkConfig: post('/api/driver/updateCaptainWorkConfig')<{
    userId: string
    is_photo: '1' | '0'
    config: string
  }>,
  /** How many of the boss's drivers are at work. */
  workerNum: post('/api/driver/workerNum')<void, Id>,
  driverWorkAttendance: post('/api/driver/driverWorkAttendance')<
    { userId: Id; startTime: string; endTime: string; username: string },
    DriverAttendanceSummary[]
  >,
  workAttendance: post('/api/driver/workAttendance')<
    { userId: Id; year: string; month: string; bossId: Id; roleId: Id; projectId?: Id },
    AttendanceMonth
  >,
  /** Type 1 is a muck head, 2 a muck tail. */
  addLoadingType: post('/api/driver/addLoadingType')<{ userId: Id; roleId: Id; type: 1 | 2; title: string }>,
  changeLoadingType: post('/api/driver/changeLoadingType')<{
    userId: Id
    roleId: Id
    id: Id
    status: 1 | -1
  }>,

  // An excavator owner's choices. The three lists come bare, without an envelope.
  mucktypeList: post('/diggerapi/digger/mucktypeList')<ChoiceQuery, undefined, { id: Id; title: string }[]>,
  addMucktype: post('/diggerapi/digger/addMucktype')<{ bossId: Id; title: string }>,
  changeMucktype: post('/diggerapi/digger/changeMucktype')<ChoiceChange>,
  cartypeList: post('/diggerapi/digger/cartypeList')<ChoiceQuery, undefined, { id: Id; title: string }[]>,
  addCartype: post('/diggerapi/digger/addCartype')<{ bossId: Id; title: string }>,
  changeCartype: post('/diggerapi/digger/changeCartype')<ChoiceChange>,
  hopperList: post('/diggerapi/digger/hopperList')<ChoiceQuery, undefined, { id: Id; hopper: Id }[]>,
  addHopper: post('/diggerapi/digger/addHopper')<{ bossId: Id; hopper: Id }>,
  changeHopper: post('/diggerapi/digger/changeHopper')<ChoiceChange>,
}
