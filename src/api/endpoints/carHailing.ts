import type { Id } from '@/utils/loose'
import type { Contact } from './common'
import { get, post, type CallOptions, type PagedList } from '@/api/request'

/** A fleet boss's part in a truck-hiring order. */
export interface HailingApplication {
  id: Id
  /** 0: he applied, 1: the site boss invited him. */
  from?: Id
  /** -1 ended, 0 not reviewed, 1 refused, 2 waiting, 3 agreed */
  status?: Id
  /** With 1, an order of status -1 makes it expire. */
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

interface UserSearch {
  data: { mobile: string; roleId: Id }
  /** Is given a `cancel` function for this search. */
  that?: CallOptions['holder']
}

export const getInfoByMobile = post('/api/user/getInfoByMobile')<
  UserSearch['data'],
  Contact & { userId?: Id; roleId?: Id }
>

export const carHailingApi = {
  /** Status -3: nobody has that number, -4: he doesn't have the role. */
  getInfoByMobile: ({ data, that }: UserSearch) => getInfoByMobile(data, { holder: that }),
  /** `type`: 1 refuses, 3 agrees, -1 removes him from the order. */
  carbossstatus: post('/truckapi/project/carbossstatus')<{
    roleId: Id
    bossIds: string
    taskSn: string
    type: 1 | 3 | -1
    id: Id
  }>,
  getApplyList: post('/truckapi/project/getApplyList')<ApplicationQuery, Applications>,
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
  truckgetApplyList: get('/truckapi/truck/getApplyList')<ApplicationQuery, Applications>,
}
