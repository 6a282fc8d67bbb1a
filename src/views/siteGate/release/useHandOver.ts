import { computed, ref, shallowRef, watch } from 'vue'
import { stayWhile } from '@/composables/stayWhile'
import { usePage } from '@/composables/usePage'
import { useOrderStore } from '@/store/order'
import type { ReleaseOrder } from '@/store/order/releaseOrder'
import { toNumber } from '@/utils/loose'

/** Whether the user is still on the form, with the same truck. */
export type GoesOn = () => boolean

/** The last truck that was submitted, so that no form submits it again. */
const handedOver = shallowRef<ReleaseOrder>()

/**
 * Submits each truck only once, however often the user taps, leaves and comes back. `scale` tells which of its
 * weights stays as it was at the tap.
 */
export function useHandOver(scale: 'in' | 'out') {
  const page = usePage()
  const order = useOrderStore()
  const isBusy = ref(false)
  const isSentOff = () => handedOver.value === order.orderInfo
  const state = computed(() => {
    if (isBusy.value) return 'busy'
    if (isSentOff()) return 'done'
    return order.orderInfo.plateNumber ? 'ready' : 'no truck'
  })

  /** Who left the form now would take a truck for released that isn't. */
  const isWaiting = ref(false)
  stayWhile(isWaiting)

  const beginAgain = () => {
    isWaiting.value = false
    if (!isSentOff()) isBusy.value = false
  }
  page.onShown(beginAgain)
  watch(() => order.orderInfo, beginAgain, { flush: 'sync' })

  /** Notes what the scale shows, and returns a function that puts it back: the truck may have rolled off. */
  function noteWeight() {
    const data = order.orderInfo[`${scale}_weight`]
    return () => {
      if (toNumber(data, 0)) order.setOrderCarTons({ type: scale, data })
    }
  }

  /** `check` tells whether the truck may go, `send` whether it has gone. */
  async function handOver(
    check: (goesOn: GoesOn) => Promise<boolean>,
    send: (goesOn: GoesOn) => Promise<boolean>,
    isTapped = true,
  ) {
    if (state.value !== 'ready') return
    isBusy.value = true
    const truck = order.orderInfo
    const putWeightBack = noteWeight()
    const isHere = page.visit()
    const isInHand = () => order.orderInfo === truck
    const goesOn = () => isHere() && isInHand()

    isWaiting.value = true
    await order.untilAnswered()
    isWaiting.value = false
    if (!goesOn()) return
    const mayGo = await check(goesOn).catch(() => false)
    if (!goesOn()) return
    if (mayGo) {
      handedOver.value = truck
      // An automatic release may have begun while the truck was still rolling onto the scale.
      if (isTapped) putWeightBack()
      const hasGone = await send(goesOn)
      if (!hasGone && handedOver.value === truck) handedOver.value = undefined
    }
    if (isInHand()) isBusy.value = false
  }

  return { state, handOver, noteWeight }
}
