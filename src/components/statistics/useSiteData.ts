import { computed, ref, shallowRef, watch } from 'vue'
import type { SiteQuery } from '@/api/endpoints/siteBoss'
import { today } from '@/components/calendar/ranges'
import { askBossLimits } from '@/composables/boss/bossLimits'
import { useAnswer } from '@/composables/useAnswer'
import { useRows } from '@/composables/useRows'
import { useAdminStore } from '@/store/admin'
import { useCommonStore } from '@/store/common'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useDigMachineStore } from '@/store/digMachine'
import { useProjectStore } from '@/store/project'
import { useSiteBossStore } from '@/store/siteBoss'
import { useUserStore } from '@/store/user'
import { is, listOf } from '@/utils/loose'
import { dayText, sleep } from '@/utils/time'
import type { CarDay } from './trucks/CarDays.vue'
import { carRows } from './trucks/carRows'
import { figuresLoading } from './figuresLoading'
import { tabNames, tabSettings, type SiteDataVariant, type TabName } from './siteData'
import { isRole, Role } from '@/utils/roles'
import { useDays } from './useDays'
import { useHeldReleases } from './trucks/useHeldReleases'

interface Part {
  reload(how: { keep: boolean }): Promise<boolean>
}

const useTabAnswer: typeof useAnswer = (ask) => useAnswer(ask, figuresLoading)
const useTabRows: typeof useRows = (ask) => useRows(ask, figuresLoading)

/** The figures of the selected site, tab by tab. Each is asked for when its tab is opened. */
export function useSiteData(variant: SiteDataVariant) {
  const admin = useAdminStore()
  const common = useCommonStore()
  const project = useProjectStore()
  const siteBoss = useSiteBossStore()
  const user = useUserStore()

  const range = shallowRef(today())
  const currentQuery = (): SiteQuery => ({
    projectId: project.Selected.id,
    roleId: user.info.selectedRole,
    workType: common.workType.id,
    startDate: dayText(range.value[0]),
    endDate: dayText(range.value[1]),
  })
  /** Whose figures are shown. */
  const query = shallowRef(currentQuery())
  /** The plate, or a part of it, that the user has typed, and the one whose trucks are shown. */
  const plate = ref('')
  let searched = ''
  watch(
    () => String(project.Selected.id),
    () => (plate.value = ''),
  )

  const firstDay = () =>
    variant.limit !== 'none' && project.calendar_min_date ? dayText(project.calendar_min_date) : ''
  async function askLimit() {
    if (variant.limit !== 'asked') return
    const { create_user: boss } = project
    const limits = await askBossLimits(boss.id ?? '', { roleId: query.value.roleId })
    const first = await limits.firstDay()
    // The user may have switched to another boss's site while the request ran.
    if (first !== undefined && boss === project.create_user) project.MU_Calendar_min_date(first)
  }

  const cars = useDays<CarDay>({
    firstDay,
    async prepare() {
      if (variant.pause) await sleep(variant.pause)
      await askLimit()
    },
    async fetch(dateTime) {
      const { projectId, roleId } = query.value
      const driver = { roleId, driverOutId: isRole(roleId, Role.driver) ? user.info.id : '' }
      const { data } = await admin.AC_carOrderBills({
        projectId,
        dateTime,
        plateNumber: searched,
        ...(variant.sendsRole && driver),
      })
      const { date, list, inCount, nextDateTime: next } = data ?? {}
      if (!date || !list || !next) return {}
      const orders = listOf(list)
      const outCount = orders.filter(({ status }) => is(status, 4)).length
      return { day: { date, inCount: inCount ?? 0, outCount, cars: carRows(orders) }, next }
    },
  })

  const cards = useDays({
    firstDay,
    prepare: askLimit,
    async fetch(startDate = dayText()) {
      const { projectId, workType } = query.value
      const card = { userId: user.info.id, projectId, startDate, workType }
      const { data } = await common.AC_orderStatisticsByProjectId(card)
      if (!data?.date) return {}
      const hasOrders = Number(data.day?.dayCount ?? 0) + Number(data.night?.nightCount ?? 0) > 0
      return { day: data, isEmpty: !hasOrders, next: data.nextDate }
    },
  })

  const held = useHeldReleases()
  const hours = useTabAnswer(async () => {
    const { data } = await siteBoss.AC_reportAssign({ ...query.value })
    // Never an empty answer: hours without trucks are still drawn as a chart.
    return { data: { ...data } }
  })
  const placesOf = (isAssign: 0 | 1) =>
    useTabRows(() => admin.Admin_getPlaceTeamCarCount({ ...query.value, isAssign }))
  const places = placesOf(1)
  const ownPlaces = placesOf(0)
  const plates = useTabAnswer(() => common.Ac_groupByCarAndPlace({ ...query.value }))
  const fleets = useTabAnswer(() =>
    admin.AC_groupByGroupAndMucktypeAndPlace({ ...query.value, newApi: 4, more: 1 }),
  )
  const muckTypes = useTabRows(() => {
    const { roleId, ...site } = query.value
    return common.AC_countByCarPlaceTypeNew({ ...site, ...(variant.sendsRole && { roleId }) })
  })
  const diggers = useTabRows(() => {
    const { roleId, startDate: startTime, endDate: endTime, projectId, workType } = query.value
    const site = { startTime, endTime, projectId, workType, ...(variant.sendsRole && { roleId }) }
    return useDigMachineStore().AC_diggerCount({ ...site, isDiggerAll: 1 })
  })
  const diggerDays = useTabAnswer(() =>
    useDiggerBossStore().AC_Digger_getCountByDigger({ ...query.value, userId: user.info.id }),
  )

  const parts: Record<TabName, Part[]> = {
    car: [cars],
    place: [hours, places],
    zd: [hours, ownPlaces],
    carNum: [plates],
    cards: [cards],
    carTeam: [fleets],
    motorcade: [fleets],
    muckType: [muckTypes],
    order_NA: [held],
    digmachine: [diggers],
    digmachine_I: [diggerDays],
  }
  function isOffered(name: TabName) {
    const setting = tabSettings[name]
    return !setting || is(project.Selected.projectConfig.in_out[setting], 1)
  }
  const tabs = computed(() => variant.tabs.filter(isOffered).map((name) => ({ name, title: tabNames[name] })))

  /** The parts already requested for this query: they keep their figures while they reload. */
  const asked = new Set<Part>()
  const isOutdated = () =>
    searched !== plate.value || JSON.stringify(currentQuery()) !== JSON.stringify(query.value)

  /** Resolves with false when one of the tab's requests has failed. */
  async function load(tab: TabName) {
    if (isOutdated()) asked.clear()
    query.value = currentQuery()
    searched = plate.value
    const reload = (part: Part) => {
      const keep = asked.has(part) && (variant.keptTabs?.includes(tab) ?? true)
      asked.add(part)
      return part.reload({ keep })
    }
    return (await Promise.all(parts[tab].map(reload))).every(Boolean)
  }

  return {
    query,
    range,
    plate,
    tabs,
    load,
    cars,
    cards,
    held,
    hours,
    places,
    ownPlaces,
    plates,
    fleets,
    muckTypes,
    diggers,
    diggerDays,
    /** Whether the site, the shift or the searched plate has changed since the figures were requested. */
    isOutdated: () => asked.size > 0 && isOutdated(),
    /** Makes the next load start with empty tabs. */
    forget: () => asked.clear(),
  }
}
