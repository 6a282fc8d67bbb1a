/*
 * Loads and sums up the three statistics tabs of a fleet at a site. `show` opens a tab and reloads
 * its data alone, while `totals` derives the line above the rows from whichever tab is open. The
 * caller's `query` is a function, called anew for each request, so changed days, site or shift
 * take effect with the next `show`.
 */
import { computed, ref } from 'vue'
import type { DaysAtSite } from '@/api/endpoints/carBoss'
import { figuresLoading } from '@/components/statistics/figuresLoading'
import { useAnswer } from '@/composables/useAnswer'
import { useRows } from '@/composables/useRows'
import { useCarBossStore } from '@/store/carBoss'
import { useCommonStore } from '@/store/common'
import { useUserStore } from '@/store/user'
import { listOf, toNumber } from '@/utils/loose'
import { busiestFirst, sumOfOrders } from './figures'

export type FleetTab = 'car' | 'muckType' | 'driver'

export const tabs: { name: FleetTab; title: string }[] = [
  { name: 'car', title: '车辆统计' },
  { name: 'muckType', title: '车组统计' },
  { name: 'driver', title: '司机统计' },
]

/** The fleet's orders by truck, by group and by driver. Only the open tab is loaded. */
export function useFleetTabs(query: () => DaysAtSite) {
  const common = useCommonStore()
  const tab = ref<FleetTab>('car')
  // The truck and group requests share these fields; the driver request sends the plain `query()`.
  const ofFleet = () => ({ ...query(), team_id: 1, roleId: useUserStore().info.selectedRole }) as const

  const cars = useRows(() => common.AC_projectCarOrderStatistic(ofFleet()), figuresLoading)
  const groups = useAnswer(async () => {
    const { data } = await common.AC_orderStatisticNew({ ...ofFleet(), is_group: 1 })
    // The rows are sorted here once per reply, while the total is the server's own.
    return { data: { rows: busiestFirst(data?.list), total: data?.total } }
  }, figuresLoading)
  const drivers = useAnswer(async () => {
    const { data } = await useCarBossStore().AC_getMyDriverStatistic(query())
    // The reply's other fields are kept because `totals` needs `teamCount` and `total`; `rows` is
    // there even when the reply has no list.
    return { data: { ...data, rows: listOf(data?.list) } }
  }, figuresLoading)

  /** The line above the open tab's rows; none while both of its figures are 0. */
  const totals = computed(() => {
    // Trucks are counted and summed from their rows; the other tabs take their order total from
    // the reply. A tab that has not been loaded gives undefined, read as 0 below.
    const [label, count, orders] = {
      car: ['车辆数', cars.rows.value.length, sumOfOrders(cars.rows.value)],
      muckType: ['车组数', groups.data.value?.rows.length, groups.data.value?.total],
      driver: ['司机数', drivers.data.value?.teamCount, drivers.data.value?.total],
    }[tab.value]
    const figures = [toNumber(count, 0), toNumber(orders, 0)]
    // One figure above 0 is enough to show both: 0 trucks with 5 orders still gives two texts.
    return figures.some(Boolean) ? [`${label}：${figures[0]}`, `工单数：${figures[1]}`] : []
  })

  function show(name: FleetTab) {
    tab.value = name
    // Hands back the reload's result, so that the caller can wait for it.
    return { car: cars, muckType: groups, driver: drivers }[name].reload()
  }

  return { tab, totals, cars, groups, drivers, show }
}
