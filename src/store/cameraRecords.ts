import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { readNativeText } from '@/api/nativeStore'
import { makeUploadPath, uploadNativeImageAsync } from '@/api/upload'
import { parseJson } from '@/utils/json'
import { sameId } from '@/utils/loose'
import { useUserStore } from './user'

type Id = number | string

/** A truck that a camera at the gate has read. The phone keeps those of the last hour, by site. */
export interface CameraPlateRecord {
  status: string
  errmsg: string
  data: {
    isAction: number
    color?: string
    /** The time of the reading, like `timestamp`. */
    id: number
    timestamp: number
    path: string
    /** 1 entry camera, 2 exit camera */
    type: 1 | 2
    plateNumber: string
    /** Only in records of the native app; else the picture is read by its path. */
    pic?: string
  }
}

interface CameraPlateMessage {
  reco_result?: {
    plate_info?: { license?: string; color?: string }
    /** Base64 */
    full_image?: string
    color?: string
  }
}

interface Camera {
  projectId: Id
  recordType: 1 | 2
  /** Where the browser keeps the plates that this camera has read lately. */
  seenKey: string
}

const minute = 60000
/** A truck at the gate is read again and again. */
const sameVisit = 5 * minute

/** Whether the camera reads this plate for the first time in a while. From now on it has. */
function isNewPlate(plate: string, seenKey: string, now: number) {
  const stored = parseJson<Record<string, number>>(localStorage.getItem(seenKey), {})
  // The phone's clock may have been ahead.
  const isRecent = (time: number) => time <= now && now - time <= 10 * minute
  const seen = Object.fromEntries(Object.entries(stored).filter(([, time]) => isRecent(time)))
  if (now - seen[plate] < sameVisit) return false
  localStorage.setItem(seenKey, JSON.stringify({ ...seen, [plate]: now }))
  return true
}

/** The record for a camera's frame, once its picture is uploaded; nothing for frames without a new truck. */
export async function handleCameraPlateMessage(
  { data }: MessageEvent,
  { projectId, recordType, seenKey }: Camera,
) {
  const message: CameraPlateMessage | null = typeof data === 'string' ? parseJson(data, null) : data
  const result = message?.reco_result
  const plateNumber = result?.plate_info?.license
  const now = Date.now()
  // Trucks have yellow or green plates.
  if (!plateNumber || !/[黄绿]/.test(result?.plate_info?.color ?? '')) return
  if (!isNewPlate(plateNumber, seenKey, now)) return

  const path = makeUploadPath()
  await uploadNativeImageAsync(useUserStore().info.id, result?.full_image ?? '', path)
  const plateRecord: CameraPlateRecord = {
    status: '0',
    errmsg: '',
    data: {
      isAction: 0,
      color: result?.color,
      id: now,
      timestamp: now,
      path,
      type: recordType,
      plateNumber,
    },
  }
  void addCameraPlateRecord({ projectId, plateRecord })
  return plateRecord
}

const listKey = (projectId: Id) => `plateRecordkey_${projectId}`

/** Newest first. */
export async function listCameraPlateRecords({ projectId }: { projectId: Id }) {
  const records = parseJson<CameraPlateRecord[]>(await readNativeText(listKey(projectId)), [])
  return Array.isArray(records) ? records.filter((record) => record?.data) : []
}

let lastChange: Promise<unknown> = Promise.resolve()

type Change = (records: CameraPlateRecord[]) => CameraPlateRecord[] | null

/** Each change reads the whole list and writes it back, so they wait for one another. */
function changeRecords(projectId: Id, change: Change) {
  const saved = lastChange.then(async () => {
    const records = change(await listCameraPlateRecords({ projectId }))
    if (!records) return false
    const reply = await ask(jsbridge.saveData, { key: listKey(projectId), value: JSON.stringify(records) })
    return succeeded(reply)
  })
  lastChange = saved.catch(() => {})
  return saved
}

function addCameraPlateRecord({ projectId, plateRecord }: { projectId: Id; plateRecord: CameraPlateRecord }) {
  const { plateNumber, timestamp } = plateRecord.data
  return changeRecords(projectId, (records) => {
    const recent = records.filter(({ data }) => Date.now() - data.timestamp <= 60 * minute)
    const isKnown = recent.some(
      ({ data }) => data.plateNumber === plateNumber && Math.abs(timestamp - data.timestamp) < sameVisit,
    )
    return isKnown ? recent : [plateRecord, ...recent]
  })
}

/** Resolves with whether the list has been saved without the record. */
export const deleteCameraPlateRecord = ({ projectId, id }: { projectId: Id; id: Id }) =>
  changeRecords(projectId, (records) =>
    records.length ? records.filter(({ data }) => !sameId(data.id, id)) : null,
  )
