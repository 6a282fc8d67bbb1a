import { showToast } from 'vant'
import { computed } from 'vue'
import { useAnswer } from '@/composables/useAnswer'
import { useSending } from '@/composables/useSending'
import { forThisTruck } from '@/store/order/forThisTruck'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { serverWordsOr } from '@/utils/failure'
import { isOn } from '@/utils/loose'
import { sleep } from '@/utils/time'
import { useReleaseFields } from '@/components/releaseForm/useReleaseForm'
import { findTareRule, knownTare, namesSelectedSite } from './tareRule'

const pauseAfterRefresh = 5000

/** Fills in the entry weight of trucks whose tare is known; it can't be typed then. */
export function useTare() {
  const { family, isShown, onShowing } = useReleaseFields()
  const order = useOrderStore()
  const project = useProjectStore()
  const { send } = useSending()
  let isRefresh = false

  function showTare(isFixed: boolean, isMissing = false) {
    project.SET_autoFillInWeight(isFixed)
    project.SET_bindPizhong(isMissing)
  }

  async function findTare() {
    const boss = family.isDriver ? project.create_user : project.Selected.create_user
    const carPlate = order.orderInfo.plateNumber
    const query = { bossId: boss?.id ?? '', carPlate, ...family.driverOut() }
    return knownTare((await project.getCarHopper_ac(query)).data)
  }

  async function fillIn(isNewest: () => boolean) {
    const setWeight = forThisTruck((tons: string) => order.setOrderCarTons({ type: 'in', data: tons }))
    if (isRefresh) setWeight('')
    showTare(false)
    const { bindPiZhong, siteIds, modifybindPiZhong } = await findTareRule(family.driverOut())
    if (!isNewest() || !isOn(bindPiZhong)) return
    if (!siteIds) return showTare(false, isRefresh)
    if (!namesSelectedSite(siteIds)) return

    showTare(true)
    const tare = await findTare()
    if (!isNewest()) return
    if (tare) setWeight(tare)
    else showTare(family.isDriver || !isOn(modifybindPiZhong), true)
  }
  const lookup = useAnswer(fillIn, { wording: serverWordsOr('网络错误') })
  const isLoading = computed(() => lookup.state.value === 'loading')

  async function load(byHand = false) {
    isRefresh = byHand
    if (!(await lookup.reload()) && isShown.value) showToast(lookup.failure.value)
  }
  onShowing(load)

  const refresh = () =>
    send(async () => {
      if (isLoading.value) return
      await load(true)
      // This pause begins with the answer, not with the tap.
      if (project.autoFillInWeight) await sleep(pauseAfterRefresh)
    })

  return { isLoading, refresh }
}
