/*
 * Finds the tare of the current truck and puts it into the order as the entry weight. The site's
 * rule decides first whether a tare is wanted here, and only then is the truck's hopper record
 * asked for. The outcome also sets two flags in the project store: whether the entry weight is
 * locked, and whether a wanted tare is missing. Showing the fields and tapping refresh share one
 * load, which hands its promise to the order.
 */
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

interface Tare {
  weight?: string
  /** The boss wants it known, but it isn't. */
  isMissing?: boolean
  /** The entry weight can't be typed. */
  isFixed?: boolean
}

/** Fills in the entry weight of trucks whose tare is known. */
export function useTare() {
  const { family, isShown, onShowing } = useReleaseFields()
  const order = useOrderStore()
  const project = useProjectStore()
  const { send } = useSending()

  async function findTare(): Promise<Tare> {
    const { bindPiZhong, siteIds, modifybindPiZhong } = await findTareRule(family.driverOut())
    if (!isOn(bindPiZhong) || !siteIds || !namesSelectedSite(siteIds)) return {}

    const boss = family.isDriver ? project.create_user : project.Selected.create_user
    const carPlate = order.orderInfo.plateNumber
    const query = { bossId: boss?.id ?? '', carPlate, ...family.driverOut() }
    const weight = knownTare((await project.getCarHopper_ac(query)).data)
    if (weight) return { weight, isFixed: true }
    // With a wanted but unknown tare, a driver can never type the weight; others can only where
    // modifybindPiZhong is on.
    return { isMissing: true, isFixed: family.isDriver || !isOn(modifybindPiZhong) }
  }
  const lookup = useAnswer(async () => ({ data: await findTare() }), { wording: serverWordsOr('网络错误') })
  const isLoading = computed(() => lookup.state.value === 'loading')

  function show({ isFixed = false, isMissing = false }: Tare = {}) {
    project.SET_autoFillInWeight(isFixed)
    project.SET_bindPizhong(isMissing)
  }

  async function fillIn() {
    // Bound before the wait, so a late weight can't land on the truck that is current by then.
    const setWeight = forThisTruck((data: string) => order.setOrderCarTons({ type: 'in', data }))
    if (!(await lookup.reload()) && isShown.value) showToast(lookup.failure.value)
    const tare = lookup.data.value
    if (tare?.weight) setWeight(tare.weight)
    // After a failure it can be typed.
    show(tare)
  }
  function load() {
    const filledIn = fillIn()
    order.awaitAnswer(filledIn)
    return filledIn
  }
  onShowing(() => {
    // Clears the flags of the truck before, which would otherwise hold until this lookup ends.
    show()
    void load()
  })

  const refresh = () =>
    send(async () => {
      if (isLoading.value) return
      await load()
      // This pause begins with the answer, not with the tap.
      if (project.autoFillInWeight) await sleep(pauseAfterRefresh)
    })

  return { isLoading, refresh }
}
