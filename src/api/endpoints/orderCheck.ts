import type { Id } from '@/utils/loose'

/** One AI check of an order. */
export interface OrderCheckRecord {
  task_id: Id
  task_detail_id: Id
  check_start_time?: string
  /** The number of its findings. */
  err_count?: Id
}

export interface CheckTask {
  /** 2 finished */
  status?: Id
  project_id?: Id
  project_title?: string
  project_lng?: Id
  project_lat?: Id
}

export type PhotoAspect = 'ai_check_car' | 'car_type' | 'car_plate_number_clear' | 'scene'

export interface PhotoTest {
  res?: string
  /** Above 0: failed. */
  err?: Id
  desc?: string
}

export interface Finding {
  abnormal_type?: Id
  abnormal_title?: string
  content?: Partial<Record<PhotoAspect, string>> & {
    result?: string
    car_plate_number?: string
    now_time_diff_last_time?: string
    last_finish_time?: string
    last_out_img_path?: string
  }
}

/** The order as the check saw it. */
export interface OrderCheckDetail {
  order_sn?: string
  finish_time?: string
  manage_out_name?: string
  driver_name?: string
  car_plate_number?: string
  out_img_path?: string
  /** 0: the server holds no track. */
  track_in_db?: Id
  /** `result` is the overall score, as in "真实性85%". */
  ai_check_res?: { out_img?: Partial<Record<PhotoAspect | 'result', PhotoTest>> }
  detail_abnormal?: Finding[]
}

export interface TaskDetailQuery {
  task_id: string
  task_detail_id?: string
  /** 2 for a check with findings. */
  data_type: 1 | 2
  page?: number
  pageSize?: number
}

export interface TaskDetail {
  task_info?: CheckTask
  data?: OrderCheckDetail
}
