import { inject, onActivated, onDeactivated, provide, ref, watch, type InjectionKey, type Ref } from 'vue'
import { useForm } from '@/components/form/useForm'
import { useGateFamily, type GateFamily } from '@/composables/gate/useGateFamily'
import { useOrderStore } from '@/store/order'
import type { ReleaseOrder } from '@/store/order/releaseOrder'

/**
 * When a form does something by itself. It stays mounted, and fields may even mount, in a hidden keep-alive page
 * while other pages use the same order. So these are the only ways, and all of them act only while it is shown.
 */
function moments(isShown: Ref<boolean>) {
  const order = useOrderStore()

  /** At each showing, and whenever what `source` reads changes. */
  function follow(source: () => unknown, act: () => unknown) {
    watch(
      () => [isShown.value, source()],
      () => {
        if (isShown.value) act()
      },
      { immediate: true },
    )
  }

  /** At each showing, and when a corrected plate begins the order again: for what may have changed meanwhile. */
  const onShowing = (act: () => unknown) => follow(() => order.orderInfo, act)

  /** Once for each truck, so that the user's input stays when he comes back to it (from the signature, say). */
  function onNewTruck(begin: () => unknown) {
    let begun: ReleaseOrder | undefined
    onShowing(() => {
      if (order.orderInfo === begun) return
      begun = order.orderInfo
      begin()
    })
  }

  /** When a setting changes for the truck in hand: the form can lead to the site's settings and back. */
  function onNewSetting(setting: () => unknown, act: () => unknown) {
    const now = () => ({ truck: order.orderInfo, value: JSON.stringify(setting()) })
    let seen: ReturnType<typeof now> | undefined
    follow(now, () => {
      const before = seen
      seen = now()
      if (before?.truck === seen.truck && before.value !== seen.value) act()
    })
  }

  return { follow, onShowing, onNewTruck, onNewSetting }
}

export interface ReleaseForm extends ReturnType<typeof moments> {
  family: GateFamily
  isShown: Ref<boolean>
  /** The order has been released: its fields change only what the user changes. */
  isModifying: boolean
}

const formKey: InjectionKey<ReleaseForm> = Symbol.for('release form')

/** For the page that holds the fields. */
export function useReleaseForm({ isModifying = false } = {}) {
  const isShown = ref(false)
  onActivated(() => (isShown.value = true))
  onDeactivated(() => (isShown.value = false))
  // The fields send a driver's id (`driverOut`) only at the gate, not when an order is modified.
  const family = isModifying ? { ...useGateFamily(), driverOut: () => ({}) } : useGateFamily()
  const form: ReleaseForm = { family, isShown, isModifying, ...moments(isShown) }
  provide(formKey, form)
  return { ...useForm(), ...form }
}

/** For the form's fields. */
export const useReleaseFields = () => inject(formKey)!
