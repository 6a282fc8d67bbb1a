import { get, post, postQuery } from '@/api/request'
import type { Id } from '@/utils/loose'

export interface CameraStatus {
  /** `status` 1: online */
  device_info?: { status?: Id } | null
  /** 1: charging */
  power_status?: Id
  /** Video platform 5 sends this and the next member instead; "connected" means online. */
  status?: string
  battery?: { isCharging?: Id } | null
}

/** Times are Unix seconds, milliseconds or texts; the UTC members are preferred. */
export interface RecordedFile {
  id?: Id
  file_name?: string
  actual_start_time_utc?: Id
  actual_start_time?: Id
  actual_end_time_utc?: Id
  actual_end_time?: Id
  totalSeconds?: Id
}

export interface PowerRecord {
  start_time_utc?: Id
  start_time?: Id
  end_time_utc?: Id
  end_time?: Id
  /** "1": charging, so the machine was switched on. */
  power_status?: Id
}

/** A time in which the camera has seen trucks being loaded. */
export interface AnalysisSegment {
  start_time?: string
  end_time?: string
  loading_ids?: Id[] | null
  summary?: string | null
  video_url?: string | { src?: string; url?: string } | null
}

export interface AnalysedLoading {
  id?: Id
  is_duplicated?: Id
  driver_name?: string
  car_plate_number?: string
  project_title?: string
  /** Perhaps only a time of day. */
  create_time?: string
  /** A list of paths, or a text of them joined by ",". */
  img_url?: string | string[] | null
}

export const camerasApi = {
  getYingshiVideoUrl: get('/api/digger/getYingshiVideoUrl')<
    { cameral_device_serial: string; type: 1 },
    { url?: string; accessToken?: string } | null
  >,
  /** In this request and the next, `machine_uuid` is the camera's serial number. */
  getAnalysis: post('/api/digger/getAnalysis', { timeout: 300000 })<
    { machine_uuid: string; date: string },
    { tasks?: RecordedFile[] | null; batteryStatus?: PowerRecord[] | null } | null
  >,
  getCamerasInfo: postQuery('/api/digger/getCamerasInfo')<
    { machine_uuid: string; getDeviceStatus: 1 },
    CameraStatus[] | null
  >,
  getAiLoadingByDay: get('/api/diggerDeviceLog/getLoadingAnalyzeList')<
    { digger_id: Id; date: string },
    AnalysisSegment[] | null
  >,
  /** `ids` joined by "," */
  getLoadingByIds: get('/api/diggerDeviceLog/getLoadingByIds')<
    { ids: string },
    AnalysedLoading[] | { list?: AnalysedLoading[]; truck_records?: AnalysedLoading[] } | null
  >,
}
