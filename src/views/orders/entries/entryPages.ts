import { useRouter } from 'vue-router'
import type { Id } from '@/utils/loose'

/** The return mark of the entry records: "1" keeps them as they were, "reset" reloads them. */
export const GO_BACK = 'GoBack'

/** One entry by its `id`, or those of a truck from one source or with one muck type. */
export interface EntriesShown {
  car_plate_number: string
  startDate?: string
  endDate?: string
  id?: Id
  muckplace?: string
  mucktype?: string
}

export function useEntryDetails() {
  const router = useRouter()
  return (shown: EntriesShown) => router.push({ path: '/common/scanInDetail', query: { ...shown } })
}

/** The back arrow of a page that the entry records have opened. */
export function useWayBack() {
  const router = useRouter()
  let mark = '1'
  return {
    noteChange: () => void (mark = 'reset'),
    goBack() {
      localStorage.setItem(GO_BACK, mark)
      router.back()
    },
  }
}
