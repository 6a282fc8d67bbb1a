import type { SiteOrder } from '@/api/endpoints/order'
import { get, post } from '@/api/request'
import type { Id } from '@/utils/loose'
import type { Titled } from './records'

/** Trips nested by plate, driver, destination and muck type. */
export type PlateTrips = Record<string, Record<string, Record<string, Record<string, Id>>>>

export interface CarGroupCount {
  id?: Id
  car_group_name?: string
  count?: Id
  cars?: PlateTrips
}

/** One fleet boss on one truck-hiring order. */
export interface HiredFleet {
  task_sn: string
  boss_id_FK: Id
}

/** A cleared filter is sent as a blank. */
export interface HiredOrderFilter {
  startTime?: string
  endTime?: string
  /** "0" all, "1" settled, "-1" open */
  finance_status?: string
  group?: string
  car_company_id_FK?: string
  car_plate_number_arr?: string[]
}

/** A release of a hired truck. */
export interface HiredOrder extends Pick<
  SiteOrder,
  'order_sn' | 'out_img_path' | 'muckplace_id_FK' | 'finish_time'
> {
  /** 1 settled, 0 open */
  finance?: Id
  muckplace_related?: Titled
  muck_type_related?: Titled
  car_group_map_global_by_number?: Pick<FleetCar, 'group_related'>
}

/** A truck of a fleet. The servers name its group in any of three ways. */
export interface FleetCar {
  id?: Id
  car_plate_number: string
  car_group_id_FK?: Id
  group?: { id?: Id; car_group_name?: string }
  group_related?: { id?: Id; car_group_name?: string }
}

interface CarGroups {
  car_count?: Id
  group_count?: Id
  car_company?: string
  data?: { text: string; value: Id; cars_count?: Id }[]
}

interface FleetPeriod {
  start_date: string
  end_date: string
  team_id: 1
  work_type: Id
  roleId: Id
}

export const fleetsApi = {
  /** Lists groups with `is_group` 1, else plates. */
  orderStatistic: post('/api/carteam/orderStatistic')<
    FleetPeriod & { is_group: 0 | 1; car_plate_number?: string; group_id?: Id },
    { list?: CarGroupCount[] | PlateTrips; total?: Id }
  >,
  orderStatisticNew: post('/api/carteam/orderStatisticNew')<
    FleetPeriod & { is_group: 1; project_id: Id },
    { list?: CarGroupCount[]; total?: Id }
  >,
  carGroupList: post('/api/carteam/carGroupList')<{ is_dropdown: 1; projectId: Id }, CarGroups>,
  projectCarOrderStatistic: post('/api/carteam/projectCarOrderStatistic')<
    FleetPeriod & { project_id: Id },
    (SiteOrder & { total: Id })[]
  >,
  getCarTeam: post('/api/carteam/getCarTeam')<object>,

  carPlateNumberListStatistics: get('/truckapi/truck/carPlateNumberListStatistics')<
    HiredFleet & HiredOrderFilter,
    { number: string; orderCount?: Id; financeCount?: Id; noFinanceCount?: Id }[]
  >,
  orderListStatistics: get('/truckapi/truck/orderListStatistics')<
    HiredFleet & { car_plate_number: string },
    HiredOrder[]
  >,
  /** An empty group stands for all of them. */
  getCarBossCarPlateNumber: get('/truckapi/truck/getCarBossCarPlateNumber')<
    { boss_id_FK: Id; car_group_id_Fk: Id },
    FleetCar[]
  >,
  truckgetCarGroup: get('/truckapi/truck/getCarGroup')<
    { boss_id_FK: Id },
    { id: Id; car_group_name: string; cars_count?: Id }[],
    { carCompany?: { car_company?: string } | null }
  >,
}
