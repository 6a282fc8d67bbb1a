import { getNativeJSON, saveNativeJSON } from '@/api/nativeStore'
import { makeUploadPath, uploadNativeImageAsync } from '@/api/upload'
import { parseJson } from '@/utils/json'
import { sameId, type Id } from '@/utils/loose'
import { sleep } from '@/utils/time'
import { useUserStore } from '@/store/user'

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
}

const minute = 60000
/** A waiting truck is read again and again: readings within this time count as one visit. */
const sameVisit = 5 * minute
/** A truck that was let out is still read, and misread, until it has passed its barrier. */
export const leaving = 5000

/** Whether the truck may still stand there: a later reading would have replaced this one. */
export const isRecent = ({ data }: CameraPlateRecord) => Date.now() - data.timestamp < sameVisit

/** How long a truck waits until the phone has its picture. */
const pictureTime = 3000

/** Where the browser keeps the plates that a camera has read lately. */
const seenKey = (type: 1 | 2) => (type === 1 ? 'plateRecordIn' : 'plateRecordOut')
const seenPlates = (type: 1 | 2) => parseJson<Record<string, number>>(localStorage.getItem(seenKey(type)), {})

/** Once the truck before has left, the camera's next reading of this one counts as new. */
export function expectAgain(recordId: number) {
  const leftAt = Date.now() + leaving
  for (const type of [1, 2] as const) {
    const seen = seenPlates(type)
    for (const plate in seen) if (seen[plate] === recordId) seen[plate] = leftAt - sameVisit
    localStorage.setItem(seenKey(type), JSON.stringify(seen))
  }
}

/** Whether the camera hasn't read this plate lately. Also records the plate as seen. */
function isNewPlate(plate: string, type: 1 | 2, now: number) {
  // A time in the future isn't recent: the phone's clock may have been ahead when it was noted.
  const isRecent = (time: number) => time <= now && now - time <= 10 * minute
  const seen = Object.fromEntries(Object.entries(seenPlates(type)).filter(([, time]) => isRecent(time)))
  if (now - seen[plate] < sameVisit) return false
  localStorage.setItem(seenKey(type), JSON.stringify({ ...seen, [plate]: now }))
  return true
}

/**
 * The record for a camera's frame, once the phone has its picture; nothing for frames without a new truck. It is
 * listed at once.
 */
export async function handleCameraPlateMessage({ data }: MessageEvent, { projectId, recordType }: Camera) {
  const message: CameraPlateMessage | null = typeof data === 'string' ? parseJson(data, null) : data
  const result = message?.reco_result
  const plateNumber = result?.plate_info?.license
  const now = Date.now()
  // Trucks have yellow or green plates; other vehicles are ignored.
  if (!plateNumber || !/[黄绿]/.test(result?.plate_info?.color ?? '')) return
  if (!isNewPlate(plateNumber, recordType, now)) return

  const path = makeUploadPath()
  const upload = uploadNativeImageAsync(useUserStore().info.id, result?.full_image ?? '', path)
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
  await Promise.race([upload, sleep(pictureTime)])
  return plateRecord
}

const listKey = (projectId: Id) => `plateRecordkey_${projectId}`

type Change = (records: CameraPlateRecord[]) => CameraPlateRecord[]

/** Changes not yet saved on the phone. They are reapplied to each read, so that a failed save loses none. */
const unsaved = new Set<{ key: string; change: Change }>()

async function readRecords(key: string) {
  const stored = await getNativeJSON<CameraPlateRecord[]>(key, true)
  const changes = [...unsaved].filter((one) => one.key === key)
  const held = Array.isArray(stored) ? stored.filter((record) => record?.data) : []
  return { held, changes, records: changes.reduce((records, { change }) => change(records), held) }
}

/** Newest first. Rejects when the phone doesn't answer. */
export const listCameraPlateRecords = async ({ projectId }: { projectId: Id }) =>
  (await readRecords(listKey(projectId))).records

async function saveChanges(key: string) {
  const { held, changes, records } = await readRecords(key)
  const hasRecords = held.length + records.length > 0
  if (hasRecords) await saveNativeJSON(key, records)
  for (const change of changes) unsaved.delete(change)
  return hasRecords
}

let lastSave = Promise.resolve(true)

/** Each save reads the whole list and writes it back, so they wait for one another. */
function changeRecords(projectId: Id, change: Change) {
  const key = listKey(projectId)
  unsaved.add({ key, change })
  return (lastSave = lastSave.then(() => saveChanges(key)).catch(() => false))
}

function addCameraPlateRecord({ projectId, plateRecord }: { projectId: Id; plateRecord: CameraPlateRecord }) {
  const { plateNumber, timestamp, type } = plateRecord.data
  const isSameVisit = ({ data }: CameraPlateRecord) =>
    data.plateNumber === plateNumber && Math.abs(timestamp - data.timestamp) < sameVisit
  return changeRecords(projectId, (records) => {
    const recent = records.filter(({ data }) => Date.now() - data.timestamp <= 60 * minute)
    // A reading that was expected again takes the place of the first: the release removes it by its id.
    const others = recent.filter((record) => !isSameVisit(record) || record.data.type !== type)
    return others.some(isSameVisit) ? others : [plateRecord, ...others]
  })
}

/** Resolves with whether the list has been saved without the record. */
export const deleteCameraPlateRecord = ({ projectId, id }: { projectId: Id; id: Id }) =>
  changeRecords(projectId, (records) => records.filter(({ data }) => !sameId(data.id, id)))
