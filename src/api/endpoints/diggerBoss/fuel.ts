import { post, type PagedList } from '@/api/request'
import type { Id } from '@/utils/loose'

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

interface TerminalDay {
  machine_uuid: string
  work_date: string
}

export const fuelApi = {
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
}
