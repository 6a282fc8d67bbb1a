/*
 * Holds what a yard's order list is narrowed to and turns it into a request. `begin` takes the tab
 * and days from the address, `narrow` merges later changes, and both end in one `load`, which the
 * page supplies.
 */
import { shallowRef } from 'vue'
import type { YardOrderQuery } from '@/api/endpoints/ware'
import { askedDays, dayTimes, today } from '@/components/calendar/ranges'
import { useCommonStore } from '@/store/common'
import { useWareAdminStore } from '@/store/wareAdmin'
import { minuteText } from '@/utils/time'
import type { Direction } from '@/utils/yard'

export interface OrderTab {
  name: string
  title: string
  direction: Direction
  /** What it adds to the request. */
  only?: Pick<YardOrderQuery, 'status' | 'normal'>
}

export interface OrderFilter {
  tab: OrderTab
  days: Date[]
  /** The days are the ends of a custom period. */
  isCustom?: boolean
  plate?: string
}

export const directionTabs: OrderTab[] = [
  { name: 'feeding', title: '入料', direction: 'in' },
  { name: 'discharge', title: '出料', direction: 'out' },
]

/**
 * A custom period keeps its own minutes and asks for `workType` '24'; other days get their times
 * from `dayTimes` and the chosen shift.
 */
export function requestOf({ tab, days, isCustom, plate }: OrderFilter): YardOrderQuery {
  const [startDateTime, endDateTime] = days.map(minuteText)
  const period = isCustom
    ? { startDateTime, endDateTime, workType: '24' }
    : { ...dayTimes(days), workType: useCommonStore().workType.id }
  const { project } = useWareAdminStore()
  return { ...period, ...tab.only, projectId: project.project_id_FK!, plateNumber: plate || undefined }
}

/** What a list of orders is narrowed down to. Every change calls `load`. */
export function useOrderFilter(tabs: OrderTab[], load: () => unknown) {
  const filter = shallowRef<OrderFilter>({ tab: tabs[0], days: today() })

  function narrow(change: Partial<OrderFilter>) {
    // Replaced as a whole, because a shallow ref does not notice changes inside its value.
    filter.value = { ...filter.value, ...change }
    load()
  }

  /** Starts afresh from the page's address. */
  function begin(query: Record<string, string>) {
    const tab = tabs.find(({ name }) => name === query.type) ?? tabs[0]
    // An unknown type falls back to the first tab, but without days in the address the current
    // ones stay.
    narrow({ tab, days: askedDays(query) ?? filter.value.days, isCustom: false, plate: '' })
  }

  return { filter, narrow, begin }
}
