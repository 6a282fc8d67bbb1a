import { parseJson } from '@/utils/json'
import { IDENTIFY_PLATE, OUT_HISTORY_CAR_PLATE } from '@/utils/local_key'
import { is } from '@/utils/loose'
import { carApi } from './endpoints/car'
import { getNativeJSON, readNativeText, saveNativeJSON } from './nativeStore'

/** A plate that may have been misread: the similar plates to offer, and the one to preselect. */
export interface PlateDoubt {
  plateList: string[]
  preselected: string
}

const patience = 3000
const historyLength = 200

const siteId = () => localStorage.getItem('Project.Selected.id') ?? ''
const identifiedPlateKey = (plate: string) => `${IDENTIFY_PLATE}_${siteId()}_${plate}`
const historyKey = () => `${OUT_HISTORY_CAR_PLATE}_${siteId()}`

const isOffline = () => is(parseJson<{ id?: number }>(localStorage.getItem('releaseMode'), {}).id, 1)

async function checkPlateOnline(plateNumber: string) {
  if (isOffline()) return null
  return carApi.plateNumberCheck({ plateNumber, projectId: siteId(), timeout: patience })
}

/** Null for a plate that the phone or the server knows. */
export async function smartPlateCheck(plateNumber: string): Promise<PlateDoubt | null> {
  if (await readNativeText(identifiedPlateKey(plateNumber))) return null
  const reply = await checkPlateOnline(plateNumber).catch(() => null)
  if (reply?.status === 1) return null
  const plateList: string[] = Array.isArray(reply?.data) ? reply.data : []
  const isChoiceNeeded = plateList.length > 0 && !is(reply?.is_perfect_match, 1)
  return { plateList, preselected: isChoiceNeeded ? '' : plateNumber }
}

/** By the server, if it answers: the phone has also learnt plates that were misread twice. */
export async function isKnownPlate(plateNumber: string) {
  const reply = await checkPlateOnline(plateNumber).catch(() => null)
  return reply ? reply.status === 1 : Boolean(await readNativeText(identifiedPlateKey(plateNumber)))
}

/** Counts a release. From its second one at a site on, the plate check accepts the plate as known. */
export async function recordPlateRelease(plateNumber: string) {
  const key = identifiedPlateKey(plateNumber)
  const reply = await carApi.plateNumberStatistics({ plateNumber, projectId: siteId() }).catch(() => null)
  if (reply?.status === 0 && reply.data >= 2) await saveNativeJSON(key, plateNumber).catch(() => {})
}

async function readHistory(key: string) {
  const plates = await getNativeJSON<string[]>(key, true)
  return Array.isArray(plates) ? plates : []
}

/** The plates that were released at the site, newest first. */
export const getReleasedPlateHistory = () => readHistory(historyKey()).catch((): string[] => [])

export async function pushReleasedPlateHistory(plate: string) {
  const key = historyKey()
  const plates = await readHistory(key).catch(() => null)
  if (!plates) return
  const others = plates.filter((other) => other !== plate)
  await saveNativeJSON(key, [plate, ...others].slice(0, historyLength)).catch(() => {})
}
