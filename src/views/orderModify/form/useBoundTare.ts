/*
 * Checks the site's tare rule when the form opens, after a change of plate and on a switch to unit
 * type 2, and exposes the outcome as one computed boolean. Each run asks `isBound` afresh, which
 * may also write the tare it finds into the order.
 */
import { computed, watch } from 'vue'
import { findTareRule, knownTare, namesSelectedSite } from '@/components/releaseForm/measures/tareRule'
import { useAnswer } from '@/composables/useAnswer'
import { useOrderStore } from '@/store/order'
import { forThisTruck } from '@/store/order/forThisTruck'
import { useProjectStore } from '@/store/project'
import { is, isOn } from '@/utils/loose'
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
    const tare = knownTare(data)
    if (tare) fillIn(tare)
    // Without a known tare the field is locked just when `modifybindPiZhong` is off.
    return Boolean(tare) || !isOn(modifybindPiZhong)
  }

  const check = useAnswer(async (isNewest) => {
    // Read before any waiting, since another run may lower the flag meanwhile.
    const isOtherPlate = order.modifyplate
    const fillIn = forThisTruck((data: string) => {
      if (isOtherPlate && isNewest()) order.setOrderCarTons({ type: 'in', data })
    })
    return { data: hasWeights() && (await isBound(fillIn)) }
  })

  async function run() {
    // Wrapped before the wait, so that it belongs to the truck that started the run.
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

  // No answer yet, or a failed lookup, leaves the weight open to typing.
  return computed(() => check.data.value ?? false)
}
