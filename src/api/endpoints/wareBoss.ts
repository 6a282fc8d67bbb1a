import type { Id } from '@/utils/loose'
import type { Contact } from './common'
import { post } from '@/api/request'
import { yardServer, type YardPeriod, type YardServerOrder } from './ware'

export interface Asker {
  userId: Id
  roleId: Id
}

/** A material yard. */
export interface MaterialProject {
  id: Id
  /** The yard's own id, also where `id` is the one of its entry in a list. */
  project_id_FK: Id
  title: string
  /** The region. */
  address?: string | null
  detailed_address?: string | null
  lng?: Id | null
  lat?: Id | null
  create_user?: Contact
  todayInCount?: Id
  todayOutCount?: Id
  inCount?: Id
  outCount?: Id
  startTime?: string | null
  workTime?: string | null
  count?: { finish?: Id } | null
}

export interface YardFields {
  title: string
  address: string
  detailedAddress: string
  detailed_address: string
  lng: Id
  lat: Id
}

/** A material, client or car type. `type`: 1 in, 2 out. */
export interface NewChoice {
  title: string
  projectId: Id
  type: Id
}

/** The orders of one day; the request for the day before sends `nextDateTime`. */
export interface YardDay {
  date?: string
  list?: YardServerOrder[] | null
  count?: { count?: Id; plateCount?: Id } | null
  nextDateTime?: string
}

/** Totals over all of a user's yards. */
export interface YardTotals {
  workingCount?: Id
  inCount?: Id
  outCount?: Id
  ordersCount?: Id
  plateCount?: Id
}

/** By the name of a unit. */
export type UnitFigures = Record<string, { quantity?: Id; total?: Id } | null>

/** The orders of one direction by material, and within it by the server's groups. */
export interface YardReport {
  count?: { total?: Id } | null
  materials?: Record<
    string,
    { count?: { total?: Id } | null; unit?: Record<string, UnitFigures> | null }
  > | null
}

export interface StockMovement {
  id: Id
  /** Tonnes; below 0 when they went out. */
  quantity?: Id
  /** The stock after this change. */
  stock?: Id
  create_time?: string
  /** 1 in, 2 out */
  in_out?: Id
  /** 1 by a truck's order, 2 by hand, else given back by a deletion. */
  in_out_type?: Id
  remark?: string | null
  update_remark?: string | null
  order_sn?: string | null
  car_plate_number?: string | null
  status?: Id
}

export interface DeletedYards {
  delete_time?: string
  list?: { id: Id; title?: string; update_time?: string }[] | null
}

export interface DayQuery {
  projectId: Id
  /** Absent for the latest day. */
  dateTime?: string
}

type ReportQuery = Asker & YardPeriod & { weightType?: Id }

export const wareBossApi = {
  addMaterialProject: post('/api/project/add', yardServer)<Asker & YardFields>,
  materialProjectlist: post('/api/project/list', yardServer)<Asker, MaterialProject[]>,
  materialProjectEdit: post('/api/project/edit', yardServer)<Asker & YardFields & { projectId: Id }>,
  wareProjectDelete: post('/api/project/delete', yardServer)<Asker & { projectId: Id }>,
  wareProjectDeleteList: post('/api/project/deleteList', yardServer)<Asker, DeletedYards[]>,
  wareProjectResume: post('/api/project/resume', yardServer)<Asker & { projectId: Id }>,

  inOrderGetOrderByday: post('/api/inOrder/getOrderByday', yardServer)<DayQuery, YardDay | null>,
  outOrderGetOrderByday: post('/api/outOrder/getOrderByday', yardServer)<DayQuery, YardDay | null>,
  materialGetProjectCountList: post('/api/order/getProjectCountList', yardServer)<
    Asker & { startDateTime: string; endDateTime: string; workType?: Id },
    YardTotals | null
  >,
  inOrderGetDetailCountByDate: post('/api/inOrder/getDetailCountByDate', yardServer)<
    ReportQuery,
    YardReport | null
  >,
  outOrderGetDetailCountByDate: post('/api/outOrder/getDetailCountByDate', yardServer)<
    ReportQuery,
    YardReport | null
  >,
  getInOrderBySn: post('/api/inOrder/getOrderBySn', yardServer)<{ sn: string }, YardServerOrder | null>,
  getOutOrderBySn: post('/api/outOrder/getOrderBySn', yardServer)<{ sn: string }, YardServerOrder | null>,

  materialStockAdd: post('/api/material/add', yardServer)<NewChoice>,
  wareMaterialUnbind: post('/api/material/unbind', yardServer)<{ id: Id }>,
  /** `id`: the material. `inOut`: 0 all, 1 in, 2 out. */
  getInOutList: post('/api/material/getInOutList', yardServer)<
    { id: Id; inOut: Id; startDateTime: string; endDateTime: string },
    StockMovement[]
  >,
  setStock: post('/api/material/setStock', yardServer)<{
    projectId: Id
    materialId: Id
    quantity: number
    remark: string
  }>,
  updateDetail: post('/api/inout/updateDetail', yardServer)<{ id: Id; remark: string }>,
}
