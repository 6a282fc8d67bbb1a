/*
 * Replaces the plate of the order in the form, by hand or by a new scan. `correct` and `scan` each
 * arrive at a decision, and `follow` either takes its plate or scans again. At an exit `take`
 * first asks the server about the truck's latest release, then begins the order afresh. Phone,
 * server and user may all answer late, so the page visit and the truck in hand are noted before a
 * wait and checked after it. The dialogs must be mounted before `correct` runs.
 */
import { showToast } from 'vant'
import { ref, type Ref } from 'vue'
import { jsbridge } from '@/api/jsbridge'
import { readNativeText } from '@/api/nativeStore'
import { smartPlateCheck } from '@/api/plateCheck'
import type { CarInfo } from '@/components/plates/carInfo'
import { plateMode } from '@/components/plates/plateMode'
import { scanPlate } from '@/components/plates/scanPlate'
import type { Decision, PlateDialogs } from '@/components/plates/usePlateDecision'
import { wrongClock } from '@/components/plates/wrongClock'
import { askQuestion } from '@/components/sheets/question'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { forThisTruck, thisTruck } from '@/store/order/forThisTruck'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { SMART_PLATE_SETTING } from '@/utils/local_key'
import { is } from '@/utils/loose'
import { findCaptain, noteOpenEntry } from './truckLookups'

/** Corrects the plate of the current order, or scans it again. */
export function usePlateCorrection(dialogs: Readonly<Ref<PlateDialogs | null>>, isEntry: boolean) {
  const page = usePage()
  const order = useOrderStore()
  const site = () => useProjectStore().Selected
  /** The plate is being compared with those of the site. */
  const isChecking = ref(false)
  /** While this is true the form still shows the old plate, and must not be submitted. */
  const { sending: isTaking, send } = useSending()

  /** A different plate means a different truck, so its order starts afresh. */
  function start(carInfo: CarInfo, lastReleaseTime?: string) {
    // Must come first, as both lookups below read the plate from the order. Nobody awaits them, so
    // the form can show the new truck meanwhile.
    order.setOrderInfoByScan(carInfo)
    order.MU_set_lastReleaseTime(lastReleaseTime)
    if (!isEntry) void Promise.all([noteOpenEntry(), findCaptain()])
    order.MU_set_memory_data()
  }

  // At an entry even the same plate begins the order again; at an exit it leaves the order as it
  // is.
  async function take(carInfo: CarInfo) {
    const { plateNumber } = carInfo
    if (isEntry) return start(carInfo)
    if (plateNumber === order.orderInfo.plateNumber) return

    const isHere = page.visit()
    const startInstead = forThisTruck(start)
    const query = { projectId: Number(site().id), plateNumber, timeout: 6000 }
    // A failure is kept as the answer, because its `type` of -1 tells of a wrong clock. A failure
    // of any other kind, such as a lost connection, still lets the order start.
    const answer: { type?: number; lastReleaseTime?: string } | undefined = await order
      .AC_latestTime(query)
      .catch((failure) => failure)
    if (!isHere()) return
    if (answer?.type === -1) return leaveForWrongClock()
    startInstead(carInfo, answer?.lastReleaseTime)
  }

  function leaveForWrongClock() {
    const isHere = page.visit()
    const leave = () => isHere() && page.router.back()
    void askQuestion({ ...wrongClock, action: leave, onCancel: leave })
  }

  // With neither a plate nor a rescan, nothing changes. A rescan stays outside `send`, since the
  // plate it finds comes through here again.
  async function follow({ plate, rescan }: Decision, carInfo: CarInfo) {
    if (plate) await send(() => take({ ...carInfo, plateNumber: plate }))
    else if (rescan) await scan()
  }

  async function scan() {
    const isHere = page.visit()
    const isInHand = thisTruck()
    const carInfo = await scanPlate()
    // The phone may have handed this scan over already, when the page was shown again.
    if (!isHere() || !isInHand()) return
    if (!carInfo) return showToast('扫描出错')

    const { plateNumber } = carInfo
    jsbridge.speak({ speakContent: plateNumber })
    const isCheckWanted = is(await readNativeText(`${SMART_PLATE_SETTING}_${site().id}`), 1)
    isChecking.value = isCheckWanted
    // Without the check, `{}` is truthy, so the user confirms the plate himself. With it, a falsy
    // result means that the plate is taken without a question.
    const doubt = isCheckWanted ? await smartPlateCheck(plateNumber) : {}
    // Cleared before the visit is checked, or it would stay true for a user who has left
    // meanwhile.
    isChecking.value = false
    if (!isHere()) return
    const decision = doubt ? await dialogs.value!.confirm({ carInfo, ...doubt }) : { plate: plateNumber }
    await follow(decision, carInfo)
  }

  async function correct() {
    const { plateNumber, image, scan_plant_pic: pic, angle, path } = order.orderInfo
    // The pictures go along, so a corrected plate keeps those of the old one.
    const carInfo = { plateNumber, image, pic, angle, path }
    const { confirm, type } = dialogs.value!
    const isScanned = plateMode() === 'scan'
    const decision = isScanned ? confirm({ carInfo, isCorrection: true }) : type({ carInfo })
    await follow(await decision, carInfo)
  }

  return { correct, isChecking, isTaking }
}
