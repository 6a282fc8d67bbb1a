import dayjs from 'dayjs'
import { showToast } from 'vant'
import { ref, type Ref } from 'vue'
import { jsbridge } from '@/api/jsbridge'
import { readNativeText } from '@/api/nativeStore'
import { smartPlateCheck } from '@/api/plateCheck'
import type { CarInfo } from '@/components/plates/carInfo'
import { leavePlateQuestion, type Decision, type PlateDialogs } from '@/components/plates/usePlateDecision'
import { useGateFamily } from '@/composables/gate/useGateFamily'
import { tellUnconfirmed } from '@/composables/unconfirmed'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import type { CameraPlateRecord } from '@/store/admin/cameraRecords'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { latestOnly } from '@/utils/latestOnly'
import { GO_BACK_PRO_VIEW, SIMULATION_ID, SMART_PLATE_SETTING } from '@/utils/local_key'
import { is } from '@/utils/loose'
import { photographTruck, readPlate, takeOver } from './captures'
import { openForm } from './openForm'
import { isTrusted } from './plateTrust'

/** Whether the user is still on the page, and no other truck has been captured since. */
type GoesOn = () => boolean

type ChoosePlate = (carInfo: CarInfo, goesOn: GoesOn) => Promise<Decision>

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
  /** A truck is being handled: those that the site's cameras report meanwhile wait in the push list. */
  const isBusy = ref(false)
  /** A server or the phone is being asked about the truck. */
  const showOverlay = ref(false)
  const newest = latestOnly()
  /** The picture that the user may be taking; a cancelled one may never be answered. */
  let awaited: Picture | undefined
  let isShown = () => false
  const { send, endPause } = useSending(undefined, { pause: 2000 })

  function rest() {
    isBusy.value = false
    showOverlay.value = false
  }
  page.onShown(() => {
    rest()
    awaited = undefined
    isShown = page.visit()
    endPause()
  })

  /** A second tap does nothing. The capture isn't awaited: a scan that never ends must not lock the gate. */
  function start(begin: () => unknown) {
    order.MU_init_sysMonitor()
    void send(() => {
      localStorage.removeItem(GO_BACK_PRO_VIEW)
      localStorage.setItem('siteAdminReleaseTime', dayjs().format('YYYY/MM/DD HH:mm:ss'))
      void begin()
    })
  }

  async function follow(captured: CarInfo | Promise<CarInfo>, choosePlate: ChoosePlate, recordId = 0) {
    const isHere = page.visit()
    const isNewest = newest()
    const goesOn = () => isHere() && isNewest()
    if (recordId > 0) localStorage.setItem(SIMULATION_ID, String(recordId))
    else localStorage.removeItem(SIMULATION_ID)

    isBusy.value = true
    showOverlay.value = false
    try {
      const carInfo = await captured
      if (!goesOn()) return
      const { plate, rescan } = await choosePlate(carInfo, goesOn)
      if (!goesOn()) return
      awaited = undefined
      if (plate) {
        showOverlay.value = true
        await openForm({ ...carInfo, plateNumber: plate }, { family, router: page.router, goesOn })
        if (!goesOn()) return
      }
      // The user is still here after a dialog or a message, so his next tap isn't a double tap.
      endPause()
      if (rescan) scan()
    } finally {
      if (goesOn()) rest()
    }
  }

  /** Until the phone answers, the trucks of the cameras go on. Then the user's own comes first. */
  async function take(picture: Picture) {
    const isHere = page.visit()
    awaited = picture
    const carInfo = await picture.read()
    if (!isHere() || awaited !== picture) return
    awaited = undefined
    if (!carInfo) return void showToast(picture.failure)
    leavePlateQuestion()
    await follow(carInfo, picture.choosePlate)
  }

  async function disposeCarInfo(carInfo: CarInfo, goesOn: GoesOn): Promise<Decision> {
    const { plateNumber: plate } = carInfo
    jsbridge.speak({ speakContent: plate })
    const allowed = project.confirmSwitch ? project.releaseplateConfig.plateList : undefined
    const isAutomatic = window.AppBaseConfig.fullAutoScan
    const isWanted = is(await readNativeText(`${SMART_PLATE_SETTING}_${project.Selected.id}`), 1)
    const isChecked = isWanted || (isAutomatic && allowed)
    showOverlay.value = Boolean(isChecked)
    const doubt = isChecked ? await smartPlateCheck(plate) : {}
    if (!goesOn()) return {}
    // No form opens behind the phone's camera: the user would take its truck for the one before him.
    const isKnown = !doubt && !awaited
    if (isTrusted({ plate, isKnown, isAutomatic, allowed })) return { plate }
    showOverlay.value = false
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

  function takeRecord(record: CameraPlateRecord) {
    if (isShown()) start(() => isBusy.value || follow(takeOver(record), disposeCarInfo, record.data.id))
  }

  /** For a truck that a camera has just read, rather than the user chosen. False if it has to wait. */
  function takeReport(record: CameraPlateRecord) {
    const { plateNumber } = record.data
    // Its barrier is still closed, so the camera sees it again.
    const isWaiting =
      window.AppBaseConfig.fullAutoScan &&
      order.isUnconfirmed({ plateNumber, projectId: project.Selected.id })
    if (!isWaiting) takeRecord(record)
    else if (isShown()) tellUnconfirmed(plateNumber, '，需再次放行请从推送列表选择或扫描车牌')
    return !isWaiting
  }

  return { isBusy, showOverlay, scan, handlePhoto, takeRecord, takeReport }
}
