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
 * A plate may be scanned while the page is hidden. The phone keeps the scan for ever, so its photo is
 * noted: a second showing must not replace the order in hand by that old truck.
 */
export async function takeOverHiddenScan() {
  const isNewest = newest()
  if (!isOnForm()) return
  const scan = await storedScan()
  if (!scan?.path) return
  const taken = await readNativeText(takenKey)
  // Without an answer it may be a truck that has left long ago.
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
