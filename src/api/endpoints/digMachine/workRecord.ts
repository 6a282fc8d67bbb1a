import type { Id } from '@/utils/loose'
import type { DiggerAttendance } from './shifts'
import type { WorkItem } from './staff'

/** A work stage as the server takes it. From `url` on only for a shift that is saved in stages. */
export interface StageEntry {
  start_item_id: Id
  /** Ids joined by ",". */
  end_item_id: string
  /** "22:10:00~次日00:04:59"; an open stage ends with the "~". */
  work_time_span: string
  start_time: string
  end_time: string
  hours: Id
  /** Paths joined by ",". */
  url?: string
  create_time?: string
  order_count?: Id
  remark?: string
}

/** A work stage as the server returns it. */
export interface RecordedStage extends Partial<StageEntry> {
  start_item?: WorkItem | null
  end_item?: WorkItem[] | null
}

/** What an approval may correct. */
export interface WorkValues {
  end_item?: WorkItem | null
  end_item_name?: string
  start_time?: string
  end_time?: string
  hours?: Id
  remark?: string
}

/** A time in which the tilt sensor has felt the machine work. */
interface SensorPeriod {
  work_min?: Id
  start_time?: string
  end_time?: string
}

/** A shift with all that its approval needs. */
export interface WorkRecord extends DiggerAttendance, WorkValues {
  /** "4.1": one content of work instead of stages */
  version?: Id
  /** 0 waiting, 1 approved */
  apply_type?: Id
  digger?: { number?: string; machine_uuid?: string }
  off_schedule_time?: Id
  /** Paths joined by ",". */
  img_on?: string
  img_off?: string
  loading_count?: Id
  start_item?: WorkItem | null
  /** The stages as submitted, and as approved. */
  digger_attendance_before?: RecordedStage[] | null
  digger_attendance_after?: RecordedStage[] | null
  digger_work_status?: SensorPeriod[] | null
  /** The values as approved. */
  ext?: WorkValues | null
  applyUser?: { username?: string } | null
  applyTime?: string
  /** Includes the first print. */
  print_count?: Id
  print_detail?: { print_count?: Id; user?: { username?: string } | null; create_time?: string }[] | null
}
