/*
 * Loads what the panel shows of the selected site, with one loader for each tab key. Opening a tab
 * clears the totals and reloads its loader, which fills in the server's total where there is one.
 * The tabs with groups are counted from their tickets instead. Site and period are read at the
 * time of a request, so a change of either shows after the next reload.
 */
import { computed, ref, watch } from 'vue'
import type { ShiftCounts } from '@/api/endpoints/common'
import type { UnmannedCar, UsedTickets } from '@/api/endpoints/place'
import { placeTicketApi } from '@/api/endpoints/placeTicket'
import { dayRange } from '@/components/calendar/ranges'
import { figureFrom } from '@/components/statistics/figures'
import { useDays } from '@/components/statistics/useDays'
import { useAnswer } from '@/composables/useAnswer'
import { usePagedList } from '@/composables/usePagedList'
import { passData } from '@/store/passThrough'
import { usePlaceStore } from '@/store/place'
import { useUserStore } from '@/store/user'
import { listOf, toNumber, type Id } from '@/utils/loose'
import { contains } from '@/utils/text'
import { dayText } from '@/utils/time'
import { groupTickets } from './rows'

/** "other" has no tab: it counts the plates that were captured. */
export type TabKey = 'bill' | 'xp' | 'car' | 'cards' | 'buyer' | 'nitou' | 'other'

const pageSize = 10
const loading = { wording: { fallback: '加载失败，请重试', lost: '网络信号差，请检查网络！' }, toast: true }

/**
 * Both lists go day by day: a fetch gets a date, and returns that day along with the date to go on
 * with.
 */
function useUnmannedDays() {
  const place = usePlaceStore()
  const user = useUserStore()

  const car = useDays<{ date: string; list: UnmannedCar[] }>({
    async fetch(dateTime) {
      const query = { roleId: user.info.selectedRole, muckplaceId: place.project.id, dateTime }
      const { data } = await place.AC_Place_muckplaceorderlist({ ...query, isUnmanned: 1, isNoPage: 1 })
      const list = listOf(data?.list)
      // The day is named after its first record. An empty list yields no day, but the next date is
      // still passed on.
      const date = list[0]?.work_group_date
      const day = list[0] && { date: date ? dayText(date) : '-', list }
      return { day, next: data?.nextDateTime }
    },
  })

  const cards = useDays<ShiftCounts>({
    async fetch(dateTime) {
      const query = { roleId: user.info.selectedRole, muckplaceIds: [place.project.id ?? ''], dateTime }
      const day = await passData(placeTicketApi.muckplaceorderGroup)(query)
      // An answer that is missing or a bare list holds no shifts, so neither a day nor a next date
      // comes of it.
      if (!day || Array.isArray(day)) return {}
      // A day counts as empty when both shifts together have no orders; 0 by day and 2 by night is
      // not empty.
      const orders = toNumber(day.day?.dayCount, 0) + toNumber(day.night?.nightCount, 0)
      return { day, isEmpty: !orders, next: day.nextDate }
    },
  })

  return { car, cards }
}

/** What has come through the gate of the selected dumping site, a list for each tab. */
export function usePlaceData(days: () => Date[]) {
  const place = usePlaceStore()
  // A function, so that each request takes the site and days of its own moment.
  const period = () => ({ muckplaceId: place.project.id, ...dayRange(days()) })

  const active = ref<TabKey>('bill')
  /** The search text of a tab with groups. */
  const keyword = ref('')
  /** What the server has counted for a tab. */
  const totals = ref<Partial<Record<TabKey, Id>>>({})
  const onDuty = ref<string[]>([])
  // The names belong to one site. They go at once when another is selected, rather than staying
  // until its first page arrives.
  watch(
    () => place.project.id,
    () => (onDuty.value = []),
  )

  // The endpoint's data may be the bare list or an object around it; callers get the object form,
  // empty if there is no data.
  async function usedTickets(query: object): Promise<UsedTickets> {
    const { data } = await place.AC_Place_placeorderTicketOrderList({ ...period(), ...query })
    return Array.isArray(data) ? { list: data } : (data ?? {})
  }

  // Groups need the whole period at once: a single page would split them and make their counts too
  // low.
  async function allTickets(purchaser?: string) {
    const { list } = await usedTickets({ isBuyer: 1, isNoPage: 1, purchaser })
    return listOf(list)
  }

  const lists = {
    bill: usePagedList(async (page, isNewest) => {
      const { list, sum, total, workingManager } = await usedTickets({ workingManager: 1, page, pageSize })
      // An answer that has been overtaken by a later request must not overwrite the total or the
      // names on duty.
      if (isNewest()) {
        totals.value.bill = sum
        const duties = listOf(workingManager?.work_history_related)
        onDuty.value = duties.map(({ worker_related }) => worker_related?.username ?? '')
      }
      return { data: list, total: toNumber(total, 0) }
    }, loading),

    xp: usePagedList(async (page, isNewest) => {
      const data = await passData(placeTicketApi.getPlaceUnLoadingList)({ ...period(), page, pageSize })
      if (isNewest()) totals.value.xp = data?.total
      return data
    }, loading),

    ...useUnmannedDays(),

    buyer: useAnswer(async () => {
      // A blank search becomes undefined, which asks for the tickets of all buyers.
      const tickets = await allTickets(keyword.value.trim() || undefined)
      return { data: groupTickets(tickets, 'purchaser_name') }
    }, loading),

    nitou: useAnswer(async () => ({ data: groupTickets(await allTickets(), 'project_title') }), loading),

    other: useAnswer(async (isNewest) => {
      const { data } = await place.AC_Place_placeorderPlaceCarLogList(period())
      if (isNewest()) totals.value.other = data?.sum
    }, loading),
  }

  /** Buyers are searched for by the server, building sites here. */
  const groups = computed(() => {
    if (active.value === 'buyer') return listOf(lists.buyer.data.value)
    if (active.value !== 'nitou') return []
    return listOf(lists.nitou.data.value).filter(({ name }) => contains(name, keyword.value.trim()))
  })

  const count = computed(() => {
    const tab = active.value
    // What matters is whether the key is there: an answer without a sum still sets it, which
    // differs from a tab that has no answer yet. The tabs by day never set it.
    if (tab !== 'buyer' && tab !== 'nitou') return figureFrom(tab in totals.value, totals.value[tab])
    // Counts tickets, not groups: groups of 3 and 1 make 4. For building sites these are the
    // groups left by the search.
    const tickets = groups.value.reduce((sum, { list }) => sum + list.length, 0)
    return figureFrom(lists[tab].data.value, tickets)
  })

  /** Opens a tab, or loads the open one again. True once its rows are there. */
  function changeTab(key?: TabKey) {
    // The search text must go before the reload, because the buyers' request reads it. Without a
    // key it stays, so reloading the open tab repeats the same search.
    if (key) {
      active.value = key
      keyword.value = ''
    }
    // Otherwise the old figure would stand in the header while the new rows load.
    totals.value = {}
    return lists[active.value].reload()
  }

  return { active, keyword, onDuty, lists, groups, count, changeTab }
}
