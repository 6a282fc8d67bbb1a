import dayjs from 'dayjs'
import { getNativeJSON, saveNativeJSON } from '@/api/nativeStore'
import { entriesOf, listOf, type Id } from '@/utils/loose'
import { oneAtATime } from '@/utils/oneAtATime'

// Changes are queued, so that two overlapping saves can't lose a typed plate.
const inTurn = oneAtATime()

const keyOf = (bossId: Id) => `plateRelease_${bossId}`

export function keepTypedPlate(bossId: Id, plate: string) {
  inTurn(async () => {
    const kept = listOf((await getNativeJSON<string[]>(keyOf(bossId), true)) || [])
    if (!kept.includes(plate)) await saveNativeJSON(keyOf(bossId), [...kept, plate])
  })
}

/** Takes the withdrawn ones from the phone's plates. Calls nothing when the phone has no list. */
export function siftTypedPlates(bossId: Id, withdrawn: string[], take: (plates: string[]) => void) {
  inTurn(async () => {
    const kept = listOf((await getNativeJSON<string[]>(keyOf(bossId))) || [])
    const plates = kept.filter((plate) => !withdrawn.includes(plate))
    take(plates)
    await saveNativeJSON(keyOf(bossId), plates)
  })
}

/** Plate → time, of the trucks loaded within the last 30 minutes, the given ones included. */
export async function recentLoadedPlates(loaded: Record<string, string> = {}) {
  const key = 'digger_upload_order_record'
  const all = { ...((await getNativeJSON<Record<string, string>>(key, true)) || {}), ...loaded }
  const recent = Object.fromEntries(entriesOf(all).filter(([, time]) => dayjs().diff(time, 'minute') <= 30))
  saveNativeJSON(key, recent).catch(() => {})
  return recent
}
