import type { Asker, MachineLiveRecord } from '@/api/endpoints/digMachine'
import { post, postQuery, type PagedList } from '@/api/request'
import type { Switch } from '@/utils/config'
import type { Id } from '@/utils/loose'

/** An excavator of an excavator boss, as the server keeps it. */
export interface DiggerMachine {
  id: Id
  number?: string
  /** 1 own, 2 hired */
  own?: Id
  /** 1 diesel, 2 electric */
  power_type?: Id
  company_name?: string
  engine?: string
  machine_env_code?: string
  frame?: string
  style_number?: string
  brand?: string
  tonnage?: Id
  bucket?: Id
  factory_date?: string
  body_number?: string
  owner_name?: string
  contact_phone?: string
  is_urea_filtration?: Id
  full_photo_url?: string
  dogtag_photo_url?: string
  ai_guard_serial?: string
  trv_plate_no?: string
  trv_plate_start_date?: string
  trv_plate_end_date?: string
  register_location?: string
  remarks?: string
  /** -1: stopped, since `update_date` */
  status?: Id
  update_date?: string
  boss_id?: Id
  project?: { id?: Id; title?: string } | null
  count?: Partial<Record<'todayLoading' | 'todayHours' | 'allLoading' | 'allHours', Id>> | null
  /** Seconds. */
  device_work_data?: Partial<
    Record<'today_working_time' | 'today_idle_time' | 'working_time' | 'idle_time', Id>
  > | null
  /** Its telematics terminal, which has sent data since `startBindTime`. */
  machine_uuid?: string
  bind_status?: Switch
  startBindTime?: string
  cameral_device_serial?: string
  /** Where its video comes from: 2 the terminal, 3 a cloud camera, 5 files under `ip_address`. */
  plateform?: Id
  ip_address?: string
  loading_analysis?: Id
  /** The time of its latest video. */
  sendTime?: string
  /** Only in the list of the live map. */
  machine_commander?: MachineLiveRecord | null
}

interface MachineSearch extends Partial<Asker> {
  isPage: 0 | 1
  page?: number
  pageSize?: number
  isCount?: Id
  number?: string
  /** -1: the stopped ones */
  status?: Id
  /** The machines that an administrator may see. */
  diggerIds?: Id[] | string
}

/** One camera of a machine. */
export interface LiveAddress {
  cam: Id
  camName?: string
  liveWss: string
}

export const machinesApi = {
  diggerList: post('/diggerapi/digger/diggerList')<
    MachineSearch,
    DiggerMachine[] | PagedList<DiggerMachine> | null
  >,
  addDigger: post('/diggerapi/digger/addDigger')<Record<string, unknown>>,
  updateDigger: post('/diggerapi/digger/updateDigger')<
    Record<string, unknown> & { id: Id },
    Partial<DiggerMachine> | null
  >,
  getDiggerInfo: post('/diggerapi/digger/getDiggerInfo')<Asker & { id: Id }, DiggerMachine | null>,
  /** Moves a machine to the recycle bin. */
  deleteDigger: post('/diggerapi/digger/deleteDigger')<{ id: Id }>,
  reuseDigger: post('/diggerapi/digger/reuseDigger')<{ id: Id }>,
  /** `ids` joined by ",". */
  batchReuseDigger: postQuery('/diggerapi/digger/batchReuseDigger')<{ ids: string }>,
  distributionDigger: post('/diggerapi/digger/distributionDigger')<Asker & { diggerId: Id; projectId?: Id }>,
  /** Without a site: those of all sites. */
  getProjectDiggerList: post('/diggerapi/digger/getProjectDiggerList')<
    { project_id?: Id; digger_boss_id?: Id },
    DiggerMachine[] | null
  >,
  /** Status -2: the device is off, or the user may not watch it. */
  getLiveUrl: post('/diggerapi/digger/getLiveUrl')<
    { machine_uuid: string; cameral_device_serial: string },
    LiveAddress[] | null
  >,
}
