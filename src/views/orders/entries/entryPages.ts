import { changeMark, useDetailOpening } from '@/composables/useReturnMark'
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
  const openDetails = useDetailOpening(GO_BACK)
  return (shown: EntriesShown) => openDetails({ path: '/common/scanInDetail', query: { ...shown } })
}

/** After an entry has been deleted or restored. */
export const reloadEntries = () => changeMark(GO_BACK, 'reset')
