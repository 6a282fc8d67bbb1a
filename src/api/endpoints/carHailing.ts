import type { Id } from '@/utils/loose'
import type { Contact } from './common'
import { get, post, type ApiReply, type CallOptions, type PagedList } from '@/api/request'

/** A site's call for trucks. Its freight is the site's table of self-dump prices. */
export interface HailingTask {
  task_sn: string
  title?: string
  start_time?: string
  end_time?: string
  /** Where the muck is dumped. */
  place?: string
  /** Kilometres. */
  distance?: Id
  /** Cubic metres. */
  volume?: Id
  remark?: string
  public?: Id
  /** 2 published, 3 finished, -1 deleted */
  task_status?: Id
  create_time?: string
  project_id_FK?: Id
  project_data?: { id?: Id; address?: string }
  /** Set once the user has opened it. */
  message_related?: unknown
}

export interface TaskRequest {
  roleId: Id
  projectId: Id
  /** Without this number a new order is published. */
  taskSn?: string
  title?: string
  startTime: string
  endTime: string
  place?: string
  distance?: string
  volume?: string
  remark?: string
  public: '0' | '1'
}

/** The releases that a fleet boss has carried for an order. */
export interface BossCounts {
  task_sn: string
  /** The fleet boss. */
  user_related?: Contact
  orderCount?: Id
  settledCount?: Id
  unsettlementCount?: Id
}

/** The counts of a truck-hiring order, as the fleet boss himself gets them. */
export interface TaskCounts {
  task_sn: string
  onlinetruck_related?: { id?: Id; title?: string }
  order_count?: Id
  finance_count?: Id
  not_finance_count?: Id
}

export interface HailingTotals {
  carBossCount?: Id
  taskCount?: Id
  carPlateNumberCount?: Id
  orderCount?: Id
  volumeCount?: Id
}

/** A fleet boss who may see a site boss's orders. */
export interface HailingWhiteEntry {
  id: Id
  user_related?: Contact
}

/** A fleet boss's part in a truck-hiring order. */
export interface HailingApplication {
  id: Id
  /** 0: he applied, 1: the site boss invited him. */
  from?: Id
  /** -1 ended, 0 not reviewed, 1 refused, 2 waiting, 3 agreed */
  status?: Id
  /** 1: the application expires when `order.status` is -1. */
  type?: Id
  order?: { status?: Id }
  task_sn: string
  boss_id_FK: Id
  carCount?: Id
  create_time?: string
  update_time?: string
  /** The fleet boss. */
  user_related?: Contact
  /** The order and its site boss. */
  main_related?: { title?: string; project_id_FK?: Id; user_related?: Contact }
}

/** The owner of a truck, with his fleet. */
export interface Captain {
  id?: Id
  username?: string
  car_remark?: string
  car_company?: { id: Id; title: string }
}

interface ApplicationQuery {
  page: number
  pageSize: number
  roleId: Id
  userId: Id
  boss_id_FK: Id
  projectId?: Id
}

type Applications = PagedList<HailingApplication> & { pendingTotal?: Id }

interface TaskFilter {
  roleId: Id
  projectId: Id
  /** For a fleet boss: 5 to be taken, 6 at work, 7 finished. */
  taskStatus: Id
}

export type FoundUser = Contact & { userId?: Id; roleId?: Id }

export interface UserSearch {
  data: { mobile: string; roleId: Id }
  /** Receives a `cancel` function that aborts this search. */
  that?: { cancel?: (reason: string) => void }
}

const findUser = post('/api/user/getInfoByMobile')<UserSearch['data'], FoundUser>

/** Status -3: nobody has that number, -4: he doesn't have the role. Cancelled, it fails with the reason given. */
const getInfoByMobile = ({ data, that = {} }: UserSearch) =>
  new Promise<ApiReply<FoundUser>>((resolve, reject) => {
    const holder: CallOptions['holder'] = {}
    findUser(data, { holder }).then(resolve, reject)
    that.cancel = (reason) => {
      reject(new Error(reason))
      holder.cancel?.()
    }
  })

export const carHailingApi = {
  createCarOrder: post('/truckapi/project/ordersave')<TaskRequest>,
  orderlist: post('/truckapi/project/orderlist')<
    TaskFilter & { page: number; pageSize: number },
    PagedList<HailingTask>
  >,
  notRead: post('/truckapi/project/notRead')<TaskFilter & { userId: Id }, { notRead?: Id }>,
  orderDetail: post('/truckapi/project/orderdetail')<{ taskSn: string; read?: 1; roleId: Id }, HailingTask>,
  orderStatus: post('/truckapi/project/orderstatus')<TaskFilter & { taskSn: string }>,
  getcarbossorder: post('/truckapi/project/getcarbossorder')<
    { taskSn: string },
    (HailingApplication & BossCounts)[]
  >,
  orderDataStatistic: post('/truckapi/project/orderDataStatistics')<
    { taskSn: string; roleId: Id },
    HailingTotals & { list?: BossCounts[] }
  >,
  orderDataStatisticsCar: get('/truckapi/truck/orderDataStatistics')<
    { boss_id_FK: Id },
    HailingTotals & { list?: TaskCounts[] }
  >,

  whiteList: post('/truckapi/project/whitelist')<
    { roleId: Id; page: number; pageSize: number },
    PagedList<HailingWhiteEntry>
  >,
  whiteSave: post('/truckapi/project/whitelistsave')<{ roleId: Id; bossId?: Id }>,
  whiteDel: post('/truckapi/project/whitelistdel')<{ roleId: Id; id: Id }>,
  getInfoByMobile,

  /** A fleet boss applies with his plates, joined by ","; a site boss invites him without any. */
  truckApplyTask: post('/truckapi/truck/applyTask')<{
    task_sn: string
    boss_id_FK?: Id
    role_id: Id
    car_plate_number?: string
  }>,
  /** `type`: 1 refuses, 3 agrees, -1 removes him from the order. */
  carbossstatus: post('/truckapi/project/carbossstatus')<{
    roleId: Id
    bossIds: string
    taskSn: string
    type: 1 | 3 | -1
    id: Id
  }>,
  getApplyList: post('/truckapi/project/getApplyList')<ApplicationQuery, Applications>,
  truckgetApplyList: get('/truckapi/truck/getApplyList')<ApplicationQuery, Applications>,

  /** Whose truck a plate is; nobody for trucks without a fleet boss. */
  getCarNumberInfo: post('/api/carteam/getCarNumberInfo')<
    { plateNumber?: string; projectId?: Id; driverOutId?: Id },
    { captainUser?: Captain | null } | null
  >,
  /** Status -7: the boss in `data` has the truck, -5: several have it. */
  truckAddCar: post('/truckapi/truck/addCar')<
    { boss_id_Fk: Id; car_plate_number: string; car_group_id_FK: Id },
    Contact | null
  >,
  truckMoveCar: post('/truckapi/truck/moveCar')<{
    boss_id_Fk: Id
    car_plate_number: string
    new_car_group_id_FK: Id
    car_group_id_FK?: Id
  }>,
  /** With a group's id it renames that group. */
  truckAddCarGroup: post('/truckapi/truck/addCarGroup')<{
    boss_id_Fk: Id
    car_group_name: string
    car_group_id_FK?: Id
  }>,
  carhailingSaveCarCompany: post('/truckapi/truck/saveCarCompany')<{ name: string }>,
  truckDeleteCar: post('/truckapi/truck/deleteCar')<object>,
  truckDeleteCarGroup: post('/truckapi/truck/deleteCarGroup')<object>,
}
