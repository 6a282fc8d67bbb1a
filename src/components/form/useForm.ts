import { showToast } from 'vant'
import { inject, onActivated, provide, ref, type InjectionKey, type Ref } from 'vue'

/** The field that fails validation. */
interface Fault {
  anchor?: string
  error?: string
}

const faultKey: InjectionKey<Ref<Fault | undefined>> = Symbol('fault')

/** For what keeps a form from being sent. An anchor names a `FormField`: it is scrolled to and marked. */
export function useForm() {
  const fault = ref<Fault>()
  provide(faultKey, fault)
  onActivated(() => (fault.value = undefined))

  /** Marks the field without a toast; `error` stands below it. */
  function mark(anchor?: string, error?: string) {
    fault.value = { anchor, error }
  }

  return {
    mark,
    /** Says what is wrong, over the main action: nothing that the form asks for is covered there. */
    point(message: string, anchor?: string) {
      showToast({ message, position: 'bottom' })
      mark(anchor)
    },
  }
}

/** For fields: gives the current fault, or an empty ref outside a page with `useForm`. */
export const useFault = () => inject(faultKey, ref())
