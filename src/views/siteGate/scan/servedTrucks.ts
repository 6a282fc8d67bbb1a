import { isKnownPlate } from '@/api/plateCheck'
import { leaving, type CameraPlateRecord } from '@/store/admin/cameraRecords'
import { isMisread } from './plateTrust'
import { isLinkedByApp } from './useGateDevices'

/** A truck that has been in hand at the gate. */
export interface ServedTruck {
  plate: string
  /** The camera that read it, if one did. */
  camera?: CameraPlateRecord['data']['type']
  /** When the gate was free again. */
  freeAt?: number
}

/** When the truck has driven off. */
export const goneAt = ({ freeAt = 0 }: ServedTruck) => freeAt + leaving

/** Whether a camera has read this truck once more, or the next one before that stood at the barrier. */
export function isTooEarly(reading: CameraPlateRecord['data'], truck: ServedTruck) {
  // Of a truck that was put off, only the timestamp has become a later one.
  const { plateNumber, type, timestamp, id: readAt } = reading
  const { plate, camera = type, freeAt = 0 } = truck
  const isAlike = isMisread(plateNumber, plate)
  if (camera === type) return timestamp < (isAlike || isLinkedByApp() ? goneAt(truck) : freeAt)
  // The other camera sees it as it drives off. If it reads the plate right, the order store knows the truck.
  return isAlike && plateNumber !== plate && readAt > freeAt && timestamp < goneAt(truck)
}

/** Whether a plate is none of these trucks, misread. The plates of a fleet may follow one another. */
export async function isNoneOf(trucks: ServedTruck[], plateNumber: string) {
  const similar = trucks.map(({ plate }) => plate).filter((plate) => isMisread(plateNumber, plate))
  if (!similar.length) return true
  const known = await Promise.all([plateNumber, ...similar].map(isKnownPlate))
  return !similar.includes(plateNumber) && known.every(Boolean)
}
