import { shallowRef } from 'vue'
import type { FleetDays } from '@/api/endpoints/carBoss'
import { dayRange, today } from '@/components/calendar/ranges'
import { useCommonStore } from '@/store/common'

/** The days and the shift that a page counts: `range` for its calendar bar, `days` for its requests. */
export function useFleetDays() {
  const common = useCommonStore()
  const range = shallowRef(today())
  /** Undefined until the page calls `ask`; each call makes a new object, so that watchers fire. */
  const days = shallowRef<FleetDays>()

  function ask(dates: Date | Date[] = range.value) {
    const [first, last = first] = [dates].flat()
    range.value = [first, last]
    const { startDate, endDate } = dayRange(range.value)
    days.value = { start_date: startDate, end_date: endDate, work_type: common.workType.id }
  }

  return { range, days, ask }
}
