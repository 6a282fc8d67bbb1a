import { ask, jsbridge, succeeded, type PlateScan } from '@/api/jsbridge'
import { readNativeText, saveNativeJSON } from '@/api/nativeStore'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { latestOnly } from '@/utils/latestOnly'
import { ios_plate } from '@/utils/local_key'

const isOnForm = () => /\/(siteAdmin\/scan(Out|In)|siteCarDriver\/scanOut)/i.test(window.location.href)
const takenKey = 'ios_plate_taken'

async function storedScan() {
  const reply = await ask(jsbridge.getData, { key: ios_plate })
  const value = succeeded(reply) ? (reply?.data?.value as { data?: PlateScan } | undefined) : undefined
  return value?.data
}

const newest = latestOnly()

/**
 * Takes over a plate that was scanned while the web view was hidden. The phone keeps its last scan for ever,
 * so a taken scan's photo path is noted: otherwise that old truck would replace the current order again.
 */
export async function takeOverHiddenScan() {
  const isNewest = newest()
  if (!isOnForm()) return
  const scan = await storedScan()
  if (!scan?.path) return
  const taken = await readNativeText(takenKey)
  // If the phone doesn't say which scan was taken, skip it: it may be a truck that left long ago.
  if (taken === undefined || taken === JSON.stringify(scan.path)) return

  await new Promise((resolve) => setTimeout(resolve, 1000))
  const projectId = localStorage.getItem('Project.Selected.id') ?? ''
  useProjectStore()
    .AC_getCarTeamList({ projectId })
    .catch(() => {})
  const photo = await ask(jsbridge.getPic, { path: scan.path })
  if (!isNewest() || !isOnForm()) return
  const order = useOrderStore()
  order.setOrderInfoByScan({ ...scan, pic: (succeeded(photo) && photo?.data?.pic) || '' })
  order.MU_set_memory_data()
  await saveNativeJSON(takenKey, scan.path)
}
