import dayjs from 'dayjs'
import { showToast } from 'vant'
import { onDeactivated, reactive, ref, watch, type Ref } from 'vue'
import { jsbridge } from '@/api/jsbridge'
import { readNativeText } from '@/api/nativeStore'
import { smartPlateCheck } from '@/api/plateCheck'
import { recordInHand } from '@/components/plates/cameraRecord'
import type { CarInfo } from '@/components/plates/carInfo'
import { leavePlateQuestion, type Decision, type PlateDialogs } from '@/components/plates/usePlateDecision'
import { useGateFamily } from '@/composables/gate/useGateFamily'
import { tellUnconfirmed } from '@/composables/unconfirmed'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { expectAgain, isRecent, type CameraPlateRecord } from '@/store/admin/cameraRecords'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { GO_BACK_PRO_VIEW, SIMULATION_ID, SMART_PLATE_SETTING } from '@/utils/local_key'
import { is } from '@/utils/loose'
import { oneAtATime } from '@/utils/oneAtATime'
import { photographTruck, readPlate, takeOver } from './captures'
import { openForm } from './openForm'
import { isTrusted } from './plateTrust'
import { goneAt, isNoneOf, isTooEarly, readAgain, type ServedTruck } from './servedTrucks'
import { isLinkedByApp } from './useGateDevices'

/** A truck between its picture and its form. */
interface Capture {
  /** The user waits while a server or the phone is being asked about it. */
  isAwaited: boolean
  /** Its plate is sure, and its form is being opened. */
  isSure: boolean
}

type ChoosePlate = (carInfo: CarInfo, capture: Capture) => Promise<Decision>

/** A picture that the user takes with the phone. */
interface Picture {
  read: () => Promise<CarInfo | null>
  failure: string
  choosePlate: ChoosePlate
}

/** From a truck at the gate to its open entry or exit form. */
export function useCapture(dialogs: Readonly<Ref<PlateDialogs | null>>) {
  const page = usePage()
  const family = useGateFamily()
  const order = useOrderStore()
  const project = useProjectStore()
  /** Until its form opens, the user leaves, or another truck comes first. */
  const inHand = ref<Capture>()
  const isInHand = (capture: Capture) => inHand.value === capture
  /** Trucks that a camera has read and that nobody has had in hand yet. The newest is the last. */
  let waiting: CameraPlateRecord[] = []
  const dropWaiting = (plate: string) => (waiting = waiting.filter(({ data }) => data.plateNumber !== plate))
  /** The last trucks in hand, the newest first: several may still be driving off. */
  let served: ServedTruck[] = []
  const inTurn = oneAtATime()
  /** The picture that the user may be taking; a cancelled one may never be answered. */
  let picture: Picture | undefined
  const { send, endPause } = useSending({ pause: 2000 })

  onDeactivated(() => {
    inHand.value = picture = undefined
    endPause()
  })

  /** A second tap does nothing. The capture isn't awaited: a scan that never ends must not lock the gate. */
  function start(begin: () => unknown) {
    order.MU_init_sysMonitor()
    void send(() => {
      // The site's boss may have changed the plates that may leave since the gate was opened.
      project.getProjectReleasePlate({ id: project.Selected.id }).catch(() => {})
      localStorage.removeItem(GO_BACK_PRO_VIEW)
      localStorage.setItem('siteAdminReleaseTime', dayjs().format('YYYY/MM/DD HH:mm:ss'))
      void begin()
    })
  }

  async function follow(captured: CarInfo | Promise<CarInfo>, choosePlate: ChoosePlate, recordId = 0) {
    const capture = reactive<Capture>({ isAwaited: false, isSure: false })
    inHand.value = capture
    if (recordId > 0) localStorage.setItem(SIMULATION_ID, String(recordId))
    else localStorage.removeItem(SIMULATION_ID)

    try {
      const carInfo = await captured
      if (!isInHand(capture)) return
      const { plate, rescan } = await choosePlate(carInfo, capture)
      // A truck that has given way to the user's own still stands at its barrier.
      if (!isInHand(capture)) return
      dropWaiting(carInfo.plateNumber)
      const truck: ServedTruck = { plate: plate ?? '', camera: carInfo.type, behind: [] }
      served = [truck, ...served.slice(0, 5)]
      if (plate) {
        // He has decided on this truck, so a picture that is still on its way comes too late.
        picture = undefined
        capture.isAwaited = capture.isSure = true
        const goesOn = () => isInHand(capture)
        await openForm({ ...carInfo, plateNumber: plate }, { family, router: page.router, goesOn })
        if (!isInHand(capture)) return
      }
      // The user is still here after a dialog or a message, so his next tap isn't a double tap.
      endPause()
      if (rescan) return scan()
      inHand.value = undefined
      truck.freeAt = Date.now()
      goOn()
    } finally {
      if (isInHand(capture)) inHand.value = undefined
    }
  }

  /** Until the phone answers, the trucks of the cameras go on. Then the user's own comes first. */
  async function take(next: Picture) {
    // The form of the truck before would open behind the phone's camera.
    if (inHand.value?.isSure) inHand.value = undefined
    picture = next
    const carInfo = await next.read()
    // Else a late answer would replace the order of the truck whose form is open by now.
    if (picture !== next) return
    picture = undefined
    if (!carInfo) {
      showToast(next.failure)
      endPause()
      return goOn()
    }
    leavePlateQuestion()
    await follow(carInfo, next.choosePlate)
  }

  async function disposeCarInfo(carInfo: CarInfo, capture: Capture): Promise<Decision> {
    const { plateNumber: plate } = carInfo
    jsbridge.speak({ speakContent: plate })
    const isAutomatic = window.AppBaseConfig.fullAutoScan
    const isWanted = is(await readNativeText(`${SMART_PLATE_SETTING}_${project.Selected.id}`), 1)
    const isChecked = isWanted || (isAutomatic && project.confirmSwitch)
    capture.isAwaited = isChecked
    const doubt = isChecked ? await smartPlateCheck(plate) : {}
    if (!isInHand(capture)) return {}
    const allowed = project.confirmSwitch ? project.releaseplateConfig.plateList : undefined
    // No form opens behind the phone's camera: the user would take its truck for the one before him.
    if (!picture && isTrusted({ plate, isKnown: !doubt, isAutomatic, allowed })) return { plate }
    capture.isAwaited = false
    return dialogs.value!.confirm({ carInfo, ...doubt })
  }

  const scan = () =>
    start(() => take({ read: readPlate, failure: '车牌信息出错', choosePlate: disposeCarInfo }))
  const handlePhoto = () =>
    start(() =>
      take({
        read: photographTruck,
        failure: '图片拍摄有误，请重试！',
        choosePlate: (carInfo) => dialogs.value!.type({ carInfo }),
      }),
    )

  /** While another truck is in hand, this one waits in the push list. */
  function takeRecord(record: CameraPlateRecord) {
    if (!page.isAway()) start(() => inHand.value || follow(takeOver(record), disposeCarInfo, record.data.id))
  }

  /** The native app reports a truck only once, so those that come too early queue up. */
  const takeLater = (record: CameraPlateRecord, before: ServedTruck[]) =>
    inTurn(async () => {
      if (!(await isNoneOf(before, record.data.plateNumber))) return
      // As if it had been read only then.
      const timestamp = Math.max(...before.map(goneAt))
      waiting = [...waiting, { ...record, data: { ...record.data, timestamp } }]
      page.later(timestamp - Date.now(), goOn)
    })

  /** For a truck that a camera has read, rather than the user chosen. */
  function takeReport(record: CameraPlateRecord) {
    const { plateNumber, type } = record.data
    const truck = { plateNumber, projectId: project.Selected.id }
    if (order.hasJustPassed(truck, type)) return
    const isAutomatic = window.AppBaseConfig.fullAutoScan
    // Its barrier is still closed, so the camera sees it again.
    if (isAutomatic && order.isUnconfirmed(truck))
      return page.isAway() || tellUnconfirmed(plateNumber, '，需再次放行请从推送列表选择或扫描车牌')
    const before = served.filter((one) => isTooEarly(record.data, one))
    if (isAutomatic && !page.isAway() && before.length)
      return isLinkedByApp() ? takeLater(record, before) : readAgain(record.data, before)
    waiting = [...waiting.filter(isRecent), record]
    takeRecord(record)
  }

  /** An automatic gate goes on with the truck that came to the other barrier while the last one was in hand. */
  function goOn() {
    if (!window.AppBaseConfig.fullAutoScan) return
    const reports = waiting.filter(isRecent)
    waiting = []
    reports.forEach(takeReport)
  }

  // The truck whose form was lost with the app still stands there.
  expectAgain(recordInHand())
  watch(
    () => project.Selected.id,
    () => (waiting = []),
  )
  page.onShown(() => {
    const [last] = served
    // The guard may have corrected its plate on the form.
    if (last && !last.freeAt) Object.assign(last, { plate: order.orderInfo.plateNumber, freeAt: Date.now() })
    // That one may have been read again on its way out.
    dropWaiting(order.orderInfo.plateNumber)
    goOn()
  })

  return { inHand, scan, handlePhoto, takeRecord, takeReport }
}
