import type { LocationQueryRaw } from 'vue-router'
import { useDetailOpening } from '@/composables/useReturnMark'

/** Opens the details of a request by their page's name; the list stays as it is until the return. */
export function useDetails() {
  const open = useDetailOpening('detailBack')
  return (name: string, query: LocationQueryRaw) => open({ name, query })
}
