import { ask, isUnanswered, jsbridge, receivedScanPath, succeeded, type PlateScan } from '@/api/jsbridge'
import { latestOnly } from '@/utils/latestOnly'
import { ios_plate } from '@/utils/local_key'

/**
 * The phone keeps its last plate scan for ever, for a page that was away when the answer came. It is new only
 * if it was made after the current order was begun, and its answer never arrived.
 */

/** The photo path of the scan that was kept when the order was begun; absent while that isn't known. */
const earlierKey = 'earlierPlateScan'
const newest = latestOnly()

async function readKeptScan() {
  const reply = await ask(jsbridge.getData, { key: ios_plate })
  if (!reply || isUnanswered(reply)) return
  const value = succeeded(reply) ? (reply.data?.value as { data?: PlateScan } | undefined) : undefined
  return { ...value?.data }
}

/** For the start of an order. */
export async function outdateKeptScan() {
  const isNewest = newest()
  localStorage.removeItem(earlierKey)
  const kept = await readKeptScan()
  if (kept && isNewest()) localStorage.setItem(earlierKey, kept.path ?? '')
}

export function isNewScan({ path }: Partial<PlateScan>) {
  const earlier = localStorage.getItem(earlierKey)
  return Boolean(path) && earlier !== null && ![earlier, receivedScanPath()].includes(path!)
}

export async function newKeptScan() {
  const kept = await readKeptScan()
  if (kept && isNewScan(kept)) return kept as PlateScan
}
