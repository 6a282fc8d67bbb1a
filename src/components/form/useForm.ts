import { inject, onActivated, provide, ref, type InjectionKey, type Ref } from 'vue'

/** The field that fails validation. */
interface Fault {
  anchor: string
  error?: string
}

const faultKey: InjectionKey<Ref<Fault | undefined>> = Symbol('fault')

/** For validation errors: `point` scrolls to the `FormField` with this anchor and marks it. */
export function useForm() {
  const fault = ref<Fault>()
  provide(faultKey, fault)
  onActivated(() => (fault.value = undefined))

  return {
    point(anchor: string, error?: string) {
      fault.value = { anchor, error }
    },
  }
}

/** For fields: gives the current fault, or an empty ref outside a page with `useForm`. */
export const useFault = () => inject(faultKey, ref())
