import { useRouter, type LocationQueryRaw } from 'vue-router'

/** Opens the details of a request by their page's name; the list stays as it is until the return. */
export function useDetails() {
  const router = useRouter()
  return (name: string, query: LocationQueryRaw) => {
    localStorage.setItem('detailBack', '1')
    void router.push({ name, query })
  }
}
