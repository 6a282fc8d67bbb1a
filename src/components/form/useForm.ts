import { inject, onActivated, provide, ref, type InjectionKey, type Ref } from 'vue'

/** The field that holds up a form. */
interface Fault {
  anchor: string
  error?: string
}

const faultKey: InjectionKey<Ref<Fault | undefined>> = Symbol('fault')

/** For a page that refuses its form: `point` brings the `FormField` with this anchor into view and marks it. */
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

/** For the fields, which also work where nobody points at them. */
export const useFault = () => inject(faultKey, ref())
