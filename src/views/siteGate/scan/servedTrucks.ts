import { isKnownPlate } from '@/api/plateCheck'
import { expectAgain, leaving, type CameraPlateRecord } from '@/store/admin/cameraRecords'
import { isMisread } from './plateTrust'
import { isLinkedByApp } from './useGateDevices'

type Reading = CameraPlateRecord['data']

/** A truck that has been in hand at the gate. */
export interface ServedTruck {
  plate: string
  /** The camera that read it, if one did. */
  camera?: Reading['type']
  /** When the gate was free again. */
  freeAt?: number
  /** What came too early behind it, and when it was put off: the page's cameras are to read it again. */
  behind: Reading[]
}

/** When the truck has driven off. */
export const goneAt = ({ freeAt = 0 }: ServedTruck) => freeAt + leaving

/** Whether a truck that the camera is to read again has been misread meanwhile. */
function isBehind({ plateNumber, type, timestamp }: Reading, { behind }: ServedTruck) {
  const similar = behind.filter((one) => one.type === type && isMisread(plateNumber, one.plateNumber))
  // This is the reading that was expected.
  if (similar.some((one) => one.plateNumber === plateNumber)) return false
  return similar.some((one) => Math.abs(timestamp - one.timestamp) < leaving + 2000)
}

/** Whether a camera has read this truck once more, or the next one before that stood at the barrier. */
export function isTooEarly(reading: Reading, truck: ServedTruck) {
  // Of a truck that was put off, only the timestamp has become a later one.
  const { plateNumber, type, timestamp, id: readAt } = reading
  const { plate, camera = type, freeAt = 0 } = truck
  // It left before the phone's clock was set back.
  if (freeAt > Date.now()) return false
  if (isBehind(reading, truck)) return true
  const isAlike = isMisread(plateNumber, plate)
  if (camera === type) return timestamp < (isAlike || isLinkedByApp() ? goneAt(truck) : freeAt)
  // The other camera sees it as it drives off. If it reads the plate right, the order store knows the truck.
  return isAlike && plateNumber !== plate && readAt > freeAt && timestamp < goneAt(truck)
}

/** The page's camera is to read this truck again, once those before it have left. */
export function readAgain(reading: Reading, before: ServedTruck[]) {
  for (const { behind } of before) behind.push({ ...reading, timestamp: Date.now() })
  expectAgain(reading.id)
}

/** Whether a plate is none of these trucks, misread. The plates of a fleet may follow one another. */
export async function isNoneOf(trucks: ServedTruck[], plateNumber: string) {
  const similar = trucks.map(({ plate }) => plate).filter((plate) => isMisread(plateNumber, plate))
  if (!similar.length) return true
  // One that is two signs away may have been misread itself, so nobody needs to know it.
  const neighbours = similar.filter((plate) => isMisread(plateNumber, plate, 1))
  const known = await Promise.all([plateNumber, ...neighbours].map(isKnownPlate))
  return !similar.includes(plateNumber) && known.every(Boolean)
}
