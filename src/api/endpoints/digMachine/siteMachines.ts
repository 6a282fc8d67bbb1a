import { post } from '@/api/request'
import type { Id } from '@/utils/loose'
import { mucktypeApi } from '@/api/endpoints/mucktype'
import type { Asker } from './shifts'

/** The loads of an excavator of a site. */
export interface DiggerLoads {
  digger_id_FK: Id
  digger_name?: string
  count?: Id
  isLoadingDigger?: Id
  plates?: { plateNumber?: string; count?: Id }[]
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

/** A site's excavator as the server stores it. */
export interface SiteDiggerInfo extends Partial<
  Omit<MachineFields, 'styleNumber' | 'directorMobile' | 'fuelTank'>
> {
  id: Id
  style_number?: string
  director_mobile?: string
  fuel_tank?: string
}

/** A truck that has entered the site and waits for the excavator. */
export interface WaitingTruck {
  plateNumber: string
  createTime?: string
  inImg?: string
  diggerOrderSn?: string
  manual?: Id
}

/** The server and the phone use different names for the same members. */
export interface LoadedTruck {
  car_plate_number?: string
  plateNumber?: string
  /** Added by its plate, without an entry. */
  is_manual?: Id
  manual?: Id
  digger_user?: { username?: string } | string
  create_time?: string
  /** The photos of its entry and of its loading. */
  image?: string[]
}

interface MachineOnSite {
  diggerId?: Id
  projectId?: Id
}

export interface DutyRecord extends MachineOnSite {
  userId: Id
  startTime: string
  /** 1 start of duty, 0 its end */
  type: 0 | 1
}

interface MachineStream {
  orderNum?: Id
  driver?: { digger_info?: { name?: string }; work_time?: Id; user?: { username?: string } } | null
  orderList?: LoadedTruck[]
}

/** The excavators that a site keeps itself, and the trucks that they load. */
export const siteMachinesApi = {
  diggerInfoList: post('/api/digger/diggerInfoList')<{ projectId: Id }, SiteDiggerInfo[] | null>,
  getOneDiggerInfo: post('/api/digger/getDiggerInfo')<{ id: Id }, SiteDiggerInfo | null>,
  addDiggerInfo: post('/api/digger/addDiggerInfo')<MachineFields & { projectId: Id }>,
  updateDiggerInfo: post('/api/digger/updateDiggerInfo')<MachineFields & { id: Id; projectId: Id }>,
  deleteDigger: post('/api/digger/deleteDigger')<{ id: Id }>,
  diggerInfoListByProject: post('/api/digger/diggerInfoListByProject'),
  list: mucktypeApi.list,

  getIn: post('/api/digger/getIn')<
    MachineOnSite & { userId: Id },
    { list?: WaitingTruck[]; count?: Id } | null
  >,
  process: post('/api/digger/process')<MachineOnSite & { plateNumber: string; type: 'delete' }>,
  myTodayList: post('/api/digger/myTodayList')<
    MachineOnSite & { userId: Id },
    LoadedTruck[] | null,
    { count?: { myTodayCount?: Id; diggerTodayCount?: Id } }
  >,
  diggerTodayList: post('/api/digger/diggerTodayList')<MachineOnSite, LoadedTruck[] | null>,
  goToWork: post('/api/digger/goToWork')<DutyRecord>,
  goOffWork: post('/api/digger/goOffWork')<DutyRecord>,

  diggerCalendarOrderCount: post('/api/digger/calendarOrderCount')<
    Asker & { projectId?: Id; startDate: string; endDate: string },
    { date: string }[] | null
  >,
  getDiggerInfo: post('/api/report/getDiggerInfo')<
    Asker & { diggerId?: Id; startDate?: string; endDate?: string },
    MachineStream | null
  >,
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
}
