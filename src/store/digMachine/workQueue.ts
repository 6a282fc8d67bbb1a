import { digMachineApi, type DutyRecord } from '@/api/endpoints/digMachine'
import { getNativeJSON, saveNativeJSON } from '@/api/nativeStore'
import { is, listOf, sameId } from '@/utils/loose'
import { sleep } from '@/utils/time'
import { useUserStore } from '@/store/user'

const KEY = 'Dig_Driver_Work_Queue'
const FIRST_WAIT = 5000
const LONGEST_WAIT = 5 * 60000

async function isTaken(record: DutyRecord) {
  const send = is(record.type, 1) ? digMachineApi.goToWork : digMachineApi.goOffWork
  const reply = await send(record).catch(() => null)
  return reply?.status === 0 || reply?.status === -3
}

/** Starts and ends of duty, kept on the phone until the server has taken them, one after another. */
export function createWorkQueue() {
  let records: DutyRecord[] = []
  let restored: Promise<boolean> | undefined
  let isSending = false

  async function restore() {
    const kept = await getNativeJSON<DutyRecord[]>(KEY, true).catch(() => null)
    records = [...listOf(kept || []), ...records]
    return kept !== null
  }

  async function save() {
    // Save only if the stored queue was read: otherwise its records would be overwritten.
    if (await restored) await saveNativeJSON(KEY, records).catch(() => {})
  }

  /** Another user's records stay in the queue until he signs in again. */
  const next = () => records.find(({ userId }) => sameId(userId, useUserStore().info.id))

  async function resume() {
    await (restored ??= restore())
    if (isSending) return
    isSending = true
    let wait = FIRST_WAIT
    for (let record = next(); record; record = next()) {
      if (await isTaken(record)) {
        records.splice(records.indexOf(record), 1)
        wait = FIRST_WAIT
        void save()
      } else {
        await sleep(wait)
        wait = Math.min(2 * wait, LONGEST_WAIT)
      }
    }
    isSending = false
  }

  return {
    /** Sends the records left over from an earlier start of the app. */
    resume,
    add(...added: DutyRecord[]) {
      records.push(...added)
      void resume()
      void save()
    },
  }
}

export const workQueue = createWorkQueue()
