/*
 * Keeps the filter of the order stream and loads the matching orders page by page. A change goes
 * through `narrow`, which merges it into the filter, builds a new request and reloads the list.
 * `begin` resets the filter for a new visit and ends in `narrow` too. Each current reply updates
 * the total, and that of the first page also the places to choose from.
 */
import dayjs from 'dayjs'
import { computed, ref, shallowReactive, shallowRef } from 'vue'
import { today } from '@/components/calendar/ranges'
import { usePagedList } from '@/composables/usePagedList'
import { useRows } from '@/composables/useRows'
import { useAdminStore } from '@/store/admin'
import { useCarBossStore } from '@/store/carBoss'
import { useCommonStore } from '@/store/common'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { listOf, toNumber, type Id } from '@/utils/loose'
import { Role } from '@/utils/roles'
import { hasPlaces, opening, type StreamTab } from './streamTabs'

interface Choice {
  id: Id
  title: string
}

const ALL: Choice = { id: 'all', title: '全部' }
/**
 * "All" needs an id to be listed as a choice, but the request must leave its field undefined.
 */
const idOf = ({ id }: Choice) => (id === ALL.id ? undefined : id)

interface StreamFilter {
  range: Date[]
  /** The range is a custom period, to the minute. */
  isCustom: boolean
  tab: StreamTab
  plate: string
  administrator: Choice
  place: Choice
}

/** A site's orders, page after page, with what narrows them down. */
export function useOrderStream() {
  const user = useUserStore()
  const common = useCommonStore()
  // Read at each call, since the selected site can change between visits.
  const siteId = () =>
    (user.actsAs(Role.diggerBoss) ? useDiggerBossStore().project : useProjectStore().Selected).id ?? ''

  // Leaves out the range, because `begin` decides whether the last one stays.
  function firstFilter(type?: string) {
    const { tab, isOwn } = opening(user.info.selectedRole, type)
    const administrator = isOwn ? { id: user.info.id, title: user.info.name } : ALL
    return { isCustom: false, tab, plate: '', administrator, place: ALL }
  }
  // Only the replacement of a whole field is noticed: a new range must be a new array, not a
  // change within the old one.
  const filter = shallowReactive<StreamFilter>({ range: today(), ...firstFilter() })

  function request() {
    const { range, isCustom, tab, plate, administrator, place } = filter
    const [startDate, endDate] = range.map((end) =>
      dayjs(end).format(`YYYY-MM-DD${isCustom ? ' HH:mm' : ''}`),
    )
    // A custom period has its own hours, so it is sent with "24" instead of the shift picked
    // elsewhere. A chosen place stays in the filter when the tab changes, but is sent only from
    // the tab that has places.
    return {
      startDate,
      endDate,
      workType: isCustom ? '24' : common.workType.id,
      projectId: siteId(),
      ...tab.filter,
      muckPlaceId: hasPlaces(tab) ? idOf(place) : undefined,
      plateNumber: plate || undefined,
      pageSize: 15,
      roleId: user.info.selectedRole,
      userId: user.actsAs(Role.carBoss) ? undefined : idOf(administrator),
    }
  }

  const total = ref(0)
  const places = shallowRef([ALL])
  /** The request of the first page, which the later pages reuse. */
  let asked = request()

  const list = usePagedList(async (page, isNewest) => {
    const { data } = await (user.actsAs(Role.carBoss, Role.driver)
      ? useCarBossStore().AC_projectOrders({ ...asked, page })
      : useAdminStore().AC_projectOrderCountList({ ...asked, page }))
    // A reply that a newer request has overtaken must not overwrite the total or the places.
    if (!isNewest()) return
    total.value = toNumber(data?.total, 0)
    if (page === 1) {
      // The places come under either of two names in the reply.
      const named = listOf(data?.muckplace ?? data?.placeList)
      places.value = [
        ALL,
        ...named.map((one) => ({ id: one.muckplace_id_FK ?? '', title: one.muckplace ?? '' })),
      ]
    }
    return data
  })

  /** Begins again at the first page. */
  function narrow(changes: Partial<StreamFilter> = {}) {
    // The filter has to change first, as `request` reads it. The total drops to 0 so that the old
    // count does not stand beside the new list.
    Object.assign(filter, changes)
    asked = request()
    total.value = 0
    void list.reload()
  }

  const administrators = useRows(() =>
    common.AC_getuserList({ roleId: `${Role.siteAdmin}`, projectId: siteId(), getDriverId: 1 }),
  )

  return {
    filter,
    list,
    total,
    places,
    administrators: computed(() => [
      ALL,
      ...administrators.rows.value.map(({ id, username }) => ({ id, title: username ?? '' })),
    ]),
    siteId,
    narrow,
    /** Forgets every choice of the last visit; without days in the address, the range stays. */
    begin({ type, startDate, endDate }: Record<string, string>) {
      // `dayjs(undefined)` would be the present moment and valid, so a missing day becomes an
      // empty text, which is invalid.
      const days = [startDate, endDate].map((day) => dayjs(day ?? ''))
      const range = days.every((day) => day.isValid()) ? days.map((day) => day.toDate()) : [...filter.range]
      // Must come before `narrow`: until then `asked` still holds the site of the last request,
      // and this comparison tells whether the site has changed.
      void administrators.reload({ keep: asked.projectId === siteId() })
      narrow({ ...firstFilter(type), range })
    },
  }
}
