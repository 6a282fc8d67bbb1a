/*
 * Binds each set of a site's figures to its request and to the loading options that the statistics
 * share. The requests read `asked` when they run, so the caller sets it first and then reloads the
 * part it needs; `held` is the exception and takes the selected site from the store. `cars` and
 * `cards` grow day by day through `useDays`, while the others built here come as one answer or as
 * rows.
 */
import type { ShallowRef } from 'vue'
import type { SiteQuery } from '@/api/endpoints/siteBoss'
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
import { isRole, Role } from '@/utils/roles'
import { dayText, sleep } from '@/utils/time'
import { figuresLoading } from './figuresLoading'
import type { SiteDataVariant } from './siteData'
import type { CarDay } from './trucks/CarDays.vue'
import { carRows } from './trucks/carRows'
import { useHeldReleases } from './trucks/useHeldReleases'
import { useDays } from './useDays'

/** What the figures of a site are asked for. */
export interface Question {
  query: SiteQuery
  /** The searched plate, or a part of it. */
  plate: string
}

/**
 * Typed like the wrapped composable, so the type of the reply still reaches the caller. Only `ask`
 * is passed on: other arguments would have no effect.
 */
const useTabAnswer: typeof useAnswer = (ask) => useAnswer(ask, figuresLoading)
const useTabRows: typeof useRows = (ask) => useRows(ask, figuresLoading)

/** All figures of a site, each with its request. */
export function useSiteFigures(variant: SiteDataVariant, asked: ShallowRef<Question>) {
  const admin = useAdminStore()
  const common = useCommonStore()
  const project = useProjectStore()
  const siteBoss = useSiteBossStore()
  const user = useUserStore()

  // An empty string means no limit, as every date text compares as equal or later. `useDays` calls
  // this after each fetch, so a limit that `askLimit` has just stored already counts for the
  // newest day.
  const firstDay = () =>
    variant.limit !== 'none' && project.calendar_min_date ? dayText(project.calendar_min_date) : ''
  // Runs before the newest day is fetched. When it rejects, that day isn't fetched either, so no
  // days are shown under an unknown limit.
  async function askLimit() {
    if (variant.limit !== 'asked') return
    // Kept from before the requests, to be compared with the store's boss after them.
    const { create_user: boss } = project
    const limits = await askBossLimits(boss.id ?? '', { roleId: asked.value.query.roleId })
    // An empty string, for a boss who sets no limit, is stored too; only undefined leaves the
    // store as it is.
    const first = await limits.firstDay()
    // The user may have switched to another boss's site while the request ran.
    if (first !== undefined && boss === project.create_user) project.MU_Calendar_min_date(first)
  }

  const cars = useDays<CarDay>({
    firstDay,
    // `useDays` calls this only while it has no next day, so the pause doesn't slow down the
    // loading of older days.
    async prepare() {
      if (variant.pause) await sleep(variant.pause)
      await askLimit()
    },
    async fetch(dateTime) {
      const { projectId, roleId } = asked.value.query
      // Sent only by variants with `sendsRole`, since spreading a falsy value adds no keys.
      // `driverOutId` stays empty for other roles than the driver.
      const driver = { roleId, driverOutId: isRole(roleId, Role.driver) ? user.info.id : '' }
      const { data } = await admin.AC_carOrderBills({
        projectId,
        dateTime,
        plateNumber: asked.value.plate,
        ...(variant.sendsRole && driver),
      })
      const { date, list, inCount, nextDateTime: next } = data ?? {}
      // All three are needed: an empty object gives `useDays` neither a day nor a next one, which
      // ends the list.
      if (!date || !list || !next) return {}
      const orders = listOf(list)
      // The reply brings the count of those that came in, but those that went out are counted
      // here, by status 4.
      const outCount = orders.filter(({ status }) => is(status, 4)).length
      return { day: { date, inCount: inCount ?? 0, outCount, cars: carRows(orders) }, next }
    },
  })

  const cards = useDays({
    firstDay,
    prepare: askLimit,
    // The newest day is asked for without an argument, so the default applies; later calls get the
    // `nextDate` of the reply before.
    async fetch(startDate = dayText()) {
      const { projectId, workType } = asked.value.query
      const card = { userId: user.info.id, projectId, startDate, workType }
      const { data } = await common.AC_orderStatisticsByProjectId(card)
      if (!data?.date) return {}
      // A day with counts of 0 and 0 is left out, but its `nextDate` is still followed, so a gap
      // doesn't end the list. A missing count is taken as 0: 3 by day and none given for the night
      // make 3.
      const hasOrders = Number(data.day?.dayCount ?? 0) + Number(data.night?.nightCount ?? 0) > 0
      return { day: data, isEmpty: !hasOrders, next: data.nextDate }
    },
  })

  const held = useHeldReleases()
  const hours = useTabAnswer(async () => {
    const { data } = await siteBoss.AC_reportAssign({ ...asked.value.query })
    // Never an empty answer: hours without trucks are still drawn as a chart.
    return { data: { ...data } }
  })
  // The same request serves both lists of places; only `isAssign` tells them apart.
  const placesOf = (isAssign: 0 | 1) =>
    useTabRows(() => admin.Admin_getPlaceTeamCarCount({ ...asked.value.query, isAssign }))
  const places = placesOf(1)
  const ownPlaces = placesOf(0)
  const plates = useTabAnswer(() => common.Ac_groupByCarAndPlace({ ...asked.value.query }))
  const fleets = useTabAnswer(() =>
    admin.AC_groupByGroupAndMucktypeAndPlace({ ...asked.value.query, newApi: 4, more: 1 }),
  )
  // The role is taken out of the query first, so that it goes along only for variants that send
  // it.
  const muckTypes = useTabRows(() => {
    const { roleId, ...site } = asked.value.query
    return common.AC_countByCarPlaceTypeNew({ ...site, ...(variant.sendsRole && { roleId }) })
  })
  const diggers = useTabRows(() => {
    // This request names the two dates differently, so they are renamed instead of spreading the
    // query.
    const { roleId, startDate: startTime, endDate: endTime, projectId, workType } = asked.value.query
    const site = { startTime, endTime, projectId, workType, ...(variant.sendsRole && { roleId }) }
    return useDigMachineStore().AC_diggerCount({ ...site, isDiggerAll: 1 })
  })
  const diggerDays = useTabAnswer(() =>
    useDiggerBossStore().AC_Digger_getCountByDigger({ ...asked.value.query, userId: user.info.id }),
  )

  return {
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
  }
}
