import { inject, onActivated, onDeactivated, provide, ref, watch, type InjectionKey, type Ref } from 'vue'
import { useForm } from '@/components/form/useForm'
import { useGateFamily, type GateFamily } from '@/composables/gate/useGateFamily'
import { useOrderStore } from '@/store/order'

interface ReleaseForm {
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
  // A driver's id (`driverOut`) is sent only at the gate, not when an order is modified.
  const family = isModifying ? { ...useGateFamily(), driverOut: () => ({}) } : useGateFamily()
  provide(formKey, { family, isShown, isModifying })
  return { ...useForm(), isShown }
}

/**
 * For the form's fields. They stay mounted, and may even mount, in a hidden keep-alive page while other
 * pages use the same order. So every automatic change goes through `follow`, which acts only while shown.
 */
export function useReleaseFields() {
  const { family, isShown, isModifying } = inject(formKey)!
  const order = useOrderStore()

  /** Acts each time the form is shown, and whenever what `source` reads changes while it is. */
  function follow(source: () => unknown, act: () => unknown) {
    watch(
      () => [isShown.value, source()],
      () => {
        if (isShown.value) act()
      },
      { immediate: true },
    )
  }

  return {
    family,
    isShown,
    isModifying,
    follow,
    /** Acts for each truck: when the form is shown, and when a corrected plate begins the order again. */
    onTruck: (act: () => unknown) => follow(() => order.orderInfo, act),
  }
}
