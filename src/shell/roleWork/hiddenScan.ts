import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { isClockRight, noteOpenEntry } from '@/components/releaseForm/truck/truckLookups'
import { useOrderStore } from '@/store/order'
import { thisTruck } from '@/store/order/forThisTruck'
import { isNewScan, newKeptScan } from '@/store/order/keptScan'
import { useProjectStore } from '@/store/project'
import { sleep } from '@/utils/time'

const isOnForm = () => /\/(siteAdmin\/scan(Out|In)|siteCarDriver\/scanOut)/i.test(window.location.href)

/** Takes over a plate that was scanned while the web view was hidden, if its answer was lost. */
export async function takeOverHiddenScan() {
  const isInHand = thisTruck()
  if (!isOnForm()) return
  const scan = await newKeptScan()
  if (!scan) return

  // The answer may still be on its way.
  await sleep(1000)
  const projectId = localStorage.getItem('Project.Selected.id') ?? ''
  useProjectStore()
    .AC_getCarTeamList({ projectId })
    .catch(() => {})
  const photo = await ask(jsbridge.getPic, { path: scan.path! })
  if (!isInHand() || !isOnForm() || !isNewScan(scan)) return
  const order = useOrderStore()
  order.setOrderInfoByScan({ ...scan, pic: (succeeded(photo) && photo?.data?.pic) || '' })
  if (!/scanIn/i.test(window.location.href)) void noteOpenEntry()
  order.MU_set_memory_data()
  // The order learns when the truck last left.
  void isClockRight()
}
