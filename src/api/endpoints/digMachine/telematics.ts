import { get, postQuery } from '@/api/request'
import type { Id } from '@/utils/loose'

/** A time in which a machine ran ("working") or idled. */
export interface WorkSegment {
  state?: string
  time: [start: string, end: string]
}

/** A GPS position (WGS-84). */
export interface TerminalPlace {
  longitude?: Id
  latitude?: Id
  address?: string
}

/** What a machine's terminal reports now. */
export interface MachineLiveRecord {
  /** "working", "idle" or "off" */
  state_info?: { machine_state?: string } | null
  location_info?: TerminalPlace | null
  /** The terminal itself: "normal", "fault" or "offline" */
  device_info?: { hardware_state?: string }[] | null
  /** The fuel sensor: "working" or "off" */
  sensor_infos?: { hardware_state?: string }[] | null
  /** For each tank: a fraction of 1, litres, and Unix seconds. */
  fuel_info?: { tank_id?: Id; fuel_percentage?: Id; fuel_volume?: Id; fuel_update_ts?: Id }[] | null
}

export interface TrackSegment {
  start_time?: string
  end_time?: string
  location_info?: TerminalPlace[] | null
}

/** What a machine's terminal has counted on one day, in seconds. */
export interface MachineWorkDay {
  machine_uuid?: string
  /** The day that the figures belong to. */
  work_records_start_dt?: string
  idle_time?: Id
  total_time?: Id
  working_time?: Id
  /** JSON text of a list of work periods. */
  work_records?: string
}

interface TerminalDay {
  machine_uuid: string
  work_date: string
}

const slow = { timeout: 300000 }

export const telematicsApi = {
  getWorkTimeMachinesRecords: get('/api/diggerDeviceWork/getWorkTimeMachinesRecords', slow)<
    TerminalDay,
    MachineWorkDay[] | null
  >,
  getWorkTimeMachinesManyList: get('/api/diggerDeviceWork/getWorkTimeMachinesManyList')<
    { diggerId: Id; work_date_start: string; work_date_end: string },
    MachineWorkDay[] | null
  >,
  getWorkTimeMachinesList: postQuery('/api/diggerDeviceWork/getWorkTimeMachinesList'),
  getRealTimeMachinesRecords: get('/api/diggerDeviceWork/getRealTimeMachinesRecords')<
    { machine_uuid: string; work_date?: string; index?: number },
    MachineLiveRecord[] | null
  >,
  getMachineLocationRecords: get('/api/diggerDeviceWork/getMachineLocationRecords')<
    TerminalDay,
    TrackSegment[] | null
  >,
}
