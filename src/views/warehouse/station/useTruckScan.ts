/*
 * Leads from a tap on a direction to a plate reading, the user's confirmation and the form to
 * open. shakeScan resets the step and starts scan, which passes a confirmed plate to openForm. The
 * caller shares the refs `direction` and `step`; openForm reads them only after the confirmation,
 * so a step chosen in the dialog decides the form.
 */
import { showToast } from 'vant'
import { ref } from 'vue'
import type { CarInfo } from '@/components/plates/carInfo'
import type { PlateDialogs } from '@/components/plates/usePlateDecision'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { useWareStore } from '@/store/ware'
import { useWareAdminStore } from '@/store/wareAdmin'
import { failureText } from '@/utils/failure'
import { latestOnly } from '@/utils/latestOnly'
import { GO_BACK_PRO_VIEW } from '@/utils/local_key'
import type { Direction } from '@/utils/yard'
import { readPlate } from '../weighing/readPlate'
import { directions, type Step } from '../weighing/weighings'

/** From a tap on a direction to the form of that truck. Only the last scan counts. */
export function useTruckScan(confirmPlate: PlateDialogs['confirm']) {
  const page = usePage()
  const ware = useWareStore()
  const yard = useWareAdminStore()
  const newest = latestOnly()
  const { send, endPause } = useSending({ pause: 2000 })

  const direction = ref<Direction>('in')
  const step = ref<Step>('first')
  const isLookingUp = ref(false)

  page.onShown(() => {
    isLookingUp.value = false
    endPause()
  })

  /** A second tap within the pause only changes the direction. The scan isn't awaited: it may never end. */
  function shakeScan(tapped: Direction) {
    direction.value = tapped
    void send(() => {
      // Reset here and not in scan, so that a rescan keeps the step chosen in the dialog.
      step.value = 'first'
      localStorage.removeItem(GO_BACK_PRO_VIEW)
      void scan()
    })
  }

  async function scan() {
    // Both are taken before the first await, so that they stand for the moment of the tap.
    const [isNewest, isHere] = [newest(), page.visit()]
    const goesOn = () => isNewest() && isHere()
    const carInfo = await readPlate()
    if (!goesOn()) return
    if (!carInfo) return void showToast('未识别到出牌，请重新扫描车牌')
    const { plate, rescan } = await confirmPlate({ carInfo })
    if (rescan) await scan()
    else if (plate) await openForm({ ...carInfo, plateNumber: plate }, goesOn)
  }

  async function openForm(truck: CarInfo, goesOn: () => boolean) {
    const { inOut, word, forms } = directions[direction.value]
    const { plateNumber } = truck
    const form = forms[step.value]
    ware.SET_TABBEFORE(inOut)
    yard.MU_Ware_setInOrderInfo()
    yard.AC_Ware_setOrderInfoByScan({ ...truck, isInit: true })
    yard.AC_Ware_setOrderInfoByKey({ key: 'inOut', value: inOut })

    if (step.value === 'second') {
      // The second form needs the order of the first weighing, so it opens only if this lookup
      // succeeds.
      isLookingUp.value = true
      const query = { projectId: yard.project.id!, plateNumber, type: inOut }
      // Success becomes '' and failure a text, so one goesOn check below covers both.
      const refusal = await yard.AC_Ware_getInitInfo(query).then(
        () => '',
        (failure) => failureText(failure, { fields: [], fallback: `未找到${plateNumber}的${word}登记信息` }),
      )
      // An outdated lookup leaves isLookingUp alone, as a newer one may have set it.
      if (!goesOn()) return
      isLookingUp.value = false
      if (refusal) return void showToast(refusal)
    }
    yard.MU_Ware_set_projectConfig()
    await page.router.push(form)
  }

  return { direction, step, isLookingUp, shakeScan }
}
