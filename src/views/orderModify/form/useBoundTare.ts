import { computed, watch } from 'vue'
import { findTareRule, namesSelectedSite, tareText } from '@/components/releaseForm/measures/tareRule'
import { useAnswer } from '@/composables/useAnswer'
import { useOrderStore } from '@/store/order'
import { forThisTruck } from '@/store/order/forThisTruck'
import { useProjectStore } from '@/store/project'
import { is, isOn, listOf } from '@/utils/loose'
import { useVariant } from '../variant'

/**
 * Whether the entry weight is bound to the plate, and can't be typed. The order keeps the weight that it was released
 * with; only another plate brings its own tare.
 */
export function useBoundTare(hasWeights: () => boolean) {
  const order = useOrderStore()
  const project = useProjectStore()
  const { isDriverPage } = useVariant()

  async function isBound(fillIn: (tons: string) => void) {
    const { bindPiZhong, siteIds, modifybindPiZhong } = await findTareRule()
    if (!isOn(bindPiZhong) || !siteIds || !namesSelectedSite(siteIds)) return false
    if (isDriverPage) return true

    const bossId = project.Selected.create_user?.id ?? ''
    const { data } = await project.getCarHopper_ac({
      bossId,
      carPlate: order.orderInfo.plateNumber || undefined,
    })
    const [known] = listOf(data)
    if (known) fillIn(tareText(known))
    return Boolean(known) || !isOn(modifybindPiZhong)
  }

  const check = useAnswer(async (isNewest) => {
    const isOtherPlate = order.modifyplate
    const fillIn = forThisTruck((data: string) => {
      if (isOtherPlate && isNewest()) order.setOrderCarTons({ type: 'in', data })
    })
    return { data: hasWeights() && (await isBound(fillIn)) }
  })

  async function run() {
    const lowerFlag = forThisTruck(() => order.MU_set_modify_plate(false))
    await check.reload()
    lowerFlag()
  }
  void run()
  watch(
    () => order.orderInfo.plateNumber,
    () => order.modifyplate && run(),
  )
  watch(
    () => order.orderInfo.unitType,
    (unit) => is(unit, 2) && run(),
  )

  return computed(() => check.data.value ?? false)
}
