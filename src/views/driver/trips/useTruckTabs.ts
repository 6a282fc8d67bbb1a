/*
 * Loads the figures and trips of the selected truck, with a separate loader for each tab. show
 * opens a tab and reloads its loader; choose saves a filter and reloads the released trips, which
 * read the choices back from localStorage. storeSitesOf works apart from the tabs and saves the
 * site list for the filter.
 */
import { ref, shallowRef } from 'vue'
import { dayRange } from '@/components/calendar/ranges'
import { useAnswer } from '@/composables/useAnswer'
import { useRows } from '@/composables/useRows'
import { useCommonStore } from '@/store/common'
import { useDriverStore } from '@/store/driver'
import { useUserStore } from '@/store/user'
import { latestOnly } from '@/utils/latestOnly'
import { listOf } from '@/utils/loose'
import { PROJECT_LIST } from '../storageKeys'
import { siteEntries, storeChoice, storedChoices, valueOf, type Entry, type Filter } from './filters'

export type TruckTab = 'car' | 'place' | 'zd' | 'repair'

export const tabs: { name: TruckTab; title: string }[] = [
  { name: 'car', title: '项目统计' },
  { name: 'place', title: '车辆流水' },
  { name: 'zd', title: '已删除' },
  { name: 'repair', title: '补录流水' },
]

/**
 * Reads the stores at each call, so a reload uses the truck and work type that are selected by
 * then.
 */
function truckDays(days: Date[]) {
  const { id: userId, selectedRole: roleId } = useUserStore().info
  const workType = useCommonStore().workType.id
  return { userId, roleId, plateNumber: useDriverStore().plate, workType, ...dayRange(days) }
}

async function readTrips(days: Date[], filter: { status: 4 | -1; projectId?: number; isAssign?: number }) {
  const query = truckDays(days)
  const { data } = await useDriverStore().AC_carOrderDriverList({
    ...query,
    driverId: query.userId,
    ...filter,
  })
  // Newest first, compared as text. A trip without finish_time counts as '' and goes to the end.
  return {
    data: listOf(data?.orders).sort((a, b) => (b.finish_time ?? '').localeCompare(a.finish_time ?? '')),
    sites: siteEntries(data?.projectList),
  }
}

/**
 * Shared by all callers of storeSitesOf, so that a slow answer for earlier days can't replace the
 * sites of later chosen ones.
 */
const newestDays = latestOnly()

/** Stores all sites of these days for the site filter: the filtered trips would name only some of them. */
export async function storeSitesOf(days: Date[], isHere: () => boolean) {
  const isNewest = newestDays()
  // A failed request leaves the stored sites as they were.
  const trips = await readTrips(days, { status: 4 }).catch(() => undefined)
  if (trips && isNewest() && isHere()) localStorage.setItem(PROJECT_LIST, JSON.stringify(trips.sites))
}

/** The figures and trips of the selected truck. Only the open tab is loaded. */
export function useTruckTabs(days: () => Date[]) {
  const driver = useDriverStore()
  const tab = ref<TruckTab>('car')
  const choices = shallowRef(storedChoices())
  const sites = shallowRef<Entry[]>([])

  const counts = useAnswer(() => driver.AC_countDriverByProject(truckDays(days())))
  const deleted = useRows(() => readTrips(days(), { status: -1 }))
  const released = useRows(async (isNewest) => {
    // Takes the choices anew, so what is displayed matches what is requested, and a choice made
    // for another truck falls back to ALL.
    const { projectId, isAssign } = (choices.value = storedChoices())
    const trips = await readTrips(days(), {
      status: 4,
      projectId: valueOf(projectId),
      isAssign: valueOf(isAssign),
    })
    // The sites live outside the rows and need their own check, or an overtaken reply would
    // overwrite them.
    if (isNewest()) sites.value = trips.sites
    return trips
  })
  const repairs = useRows(async () => {
    // This request names the plate and the period differently from the trip list, hence the
    // renaming.
    const { userId, roleId, plateNumber: carPlateNumber, startDate, endDate } = truckDays(days())
    const period = { startTime: startDate, endTime: endDate }
    const { data } = await driver.AC_loadingList({ userId, roleId, ...period, isPage: 0, carPlateNumber })
    return { data: Array.isArray(data) ? data : [] }
  })

  function show(name: TruckTab) {
    tab.value = name
    return { car: counts, place: released, zd: deleted, repair: repairs }[name].reload()
  }

  function choose(filter: Filter, entry: Entry) {
    storeChoice(filter, entry)
    void released.reload()
  }

  return { tab, counts, released, deleted, repairs, choices, sites, show, choose }
}
