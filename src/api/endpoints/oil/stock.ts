import { post } from '@/api/request'
import type { Id } from '@/utils/loose'
import type { DayCounts, OilPage, StationDays } from './records'

/** A stock change of a station with card orders. */
export interface StockHistoryEntry {
  id?: Id
  /** 1 in, 2 out */
  type?: Id
  volume?: Id
  stock?: Id
  remark?: string
  create_time?: string
}

/** A stock change of a station whose attendants record the orders. */
export interface OilStockRecord {
  id?: Id
  /** 0 fuel, 1 urea */
  material_type?: Id
  /** 1 out, others in */
  change_type?: Id
  stock_cost?: Id
  stock_balance?: Id
  /** 0 by hand, 1 changed order, 2 deleted order */
  in_type?: Id
  /** 0 vehicle, 1 by hand, 2 supplementary order, 3 changed order */
  out_type?: Id
  oilorder_id_FK?: Id | null
  remarks?: string
  create_time?: string
}

export type StockBalances = Partial<Record<'stock_number' | 'total_in' | 'urea_stock' | 'urea_total_in', Id>>

export interface StockQuery {
  oilproject_id_FK?: Id
  material_type: Id
  startDate: string
  endDate: string
  page: number
  inType: number[]
}

export type StockPage = OilPage<OilStockRecord> & StockBalances

export interface StockChange extends OilStockRecord {
  userId: Id
  user_id_FK: Id
  userrole_id_FK: Id
  operator_id_FK: Id
  oilproject_id_FK?: Id
  material_type: Id
}

export interface CardStockChange {
  oilId?: Id
  remark: string
  volume: Id
  /** 1 in, 2 out */
  type: Id
}

export const stockApi = {
  getStockHistory: post('/oilapi/oilorder/getStockHistory')<
    Omit<StationDays, 'type'> & { page: number; type: Id },
    (OilPage<StockHistoryEntry> & { count?: { stock?: Id; totalIn?: Id } | null }) | null
  >,
  setStock: post('/oilapi/oilorder/setStock')<CardStockChange>,
  calendarStock: post('/oilapi/oilorder/calendarStock')<StationDays, DayCounts>,

  getStocktList: post('/oilapi/OilStock/list')<StockQuery, StockPage | null>,
  getInOilStocktList: post('/oilapi/OilStock/inList')<StockQuery, StockPage | null>,
  getOutOilStocktList: post('/oilapi/OilStock/outList')<StockQuery, StockPage | null>,
  changeStockApi: post('/oilapi/OilStock/changeStock')<
    StockChange,
    (StockBalances & { stock_balance?: Id }) | null
  >,
  deleteOilStockt: post('/oilapi/OilStock/delete')<{ id: Id; material_type: Id }, StockBalances | null>,
  oilStocktRemark: post('/oilapi/OilStock/remark')<{ id?: Id; userId: Id; remarks: string }>,
  oilCountCalendarStockCount: post('/oilapi/OilCount/calendarStockCount')<StationDays, DayCounts>,
}
