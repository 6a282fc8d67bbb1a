/*
 * Loads the notification lists for a role and works out its tabs and badges. The role picks an
 * entry of roleNotices, and from that follow the sources of the applications, the endpoint for
 * changes and the wording of failures. Every list exists for every role, while tabs and shownLists
 * tell which belong to the current one. The page's role and the selected role can differ, so it
 * matters which of them a request carries.
 */
import { computed, type Ref } from 'vue'
import type { OrderRequest } from '@/api/endpoints/admin'
import type { HailingApplication } from '@/api/endpoints/carHailing'
import type { ChangeRequest, JoinApplication } from '@/api/endpoints/common'
import type { WorkApplication } from '@/api/endpoints/digMachine'
import type { FuelOrderRequest } from '@/api/endpoints/oil'
import { useRows } from '@/composables/useRows'
import { useAdminStore } from '@/store/admin'
import { asker } from '@/store/asker'
import { useCarHailingStore } from '@/store/carHailing'
import { useCommonStore } from '@/store/common'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useDigMachineStore } from '@/store/digMachine'
import { useOilStore } from '@/store/oil'
import { useUserStore } from '@/store/user'
import { is, type Id } from '@/utils/loose'
import { Role } from '@/utils/roles'
import { roleNotices } from './roleNotices'
import { useCountedPages } from './useCountedPages'

/**
 * The times are compared as text, which puts '2026-05-02 08:00:00' before '2026-05-01 08:00:00';
 * an application without a time comes last.
 */
const newestFirst = (a: JoinApplication, b: JoinApplication) =>
  (b.create_time ?? '').localeCompare(a.create_time ?? '')

const countWaiting = (rows: { status?: Id }[]) => rows.filter(({ status }) => is(status, 0)).length

const told = { wording: { lost: '网络信号差!', fallback: '网络信号差' }, toast: true }

/** The servers number the kinds of places; dumping sites have another number for their bosses. */
const placeTypes = { site: 1, fuelStation: 2, dumpingSite: 4 } as const
const ownPlaceTypes = { site: 1, fuelStation: 2, dumpingSite: 3 } as const

/**
 * All that waits for the user in a role, and what he has asked for himself. The role is the page's; some
 * requests carry the one that he has selected.
 */
export function useNotices(role: Ref<number>, query: Ref<Record<string, string>>) {
  const user = useUserStore()
  const common = useCommonStore()
  // A role without an entry sees just its own applications.
  const shown = computed(() => roleNotices[role.value] ?? { joins: 'own', tabs: [] })
  // This also holds for 'both', so a carBoss counts as deciding although he applies as well.
  const decides = computed(() => shown.value.joins !== 'own')

  /** Failure messages for the lists that applicants and approvers load from different endpoints. */
  const toldByRole = {
    wording: {
      ...told.wording,
      // As a getter it follows the role at the moment of reading; a plain value would keep the
      // wording of the first role.
      get lost() {
        return decides.value ? '网络信号差!' : '网络信号差'
      },
    },
    toast: true,
  }

  // These are functions so that each request takes the user, role and query of its own moment.
  const own = () => ({ userId: user.info.id, roleId: role.value, isDispose: 0 }) as const
  const ofPlace = () => ({ ...own(), projectId: query.value.projectId })

  // Applications made by others, for the user to decide about.
  const othersJoins = useRows<JoinApplication>(() => common.Ac_applylist(ofPlace()), told)
  // An applicant's request leaves out the projectId; a deciding role's request keeps it.
  const ownJoins = useRows<JoinApplication>(
    () => common.AC_listByUser(decides.value ? ofPlace() : own()),
    toldByRole,
  )
  const messages = useRows<JoinApplication>(() =>
    // These messages are only an extra, so a failure counts as an empty list.
    common.Ac_getInfoList({ ...ofPlace(), ...asker() }).catch(() => ({ data: [] })),
  )
  const joinSources = computed(
    () =>
      ({ others: [othersJoins], own: [ownJoins], both: [othersJoins, ownJoins, messages] })[
        shown.value.joins
      ],
  )
  // With several failures the first source in the order of joinSources supplies the message and
  // the cause.
  const failedSource = computed(() => joinSources.value.find(({ state }) => state.value === 'failed'))
  const joins = {
    data: computed(() => {
      // The flattened array is new, so sorting it in place leaves the rows of the sources as they
      // were.
      const rows = joinSources.value.flatMap((source) => source.rows.value)
      return shown.value.joins === 'both' ? rows.sort(newestFirst) : rows
    }),
    state: computed(() => {
      // A failure outweighs loading: 'ready', 'loading' and 'failed' together give 'failed'. The
      // list is ready only when no source is in either state.
      const states = joinSources.value.map((source) => source.state.value)
      return (['failed', 'loading'] as const).find((state) => states.includes(state)) ?? 'ready'
    }),
    failure: computed(() => failedSource.value?.failure.value ?? ''),
    cause: computed(() => failedSource.value?.cause.value),
    async reload(how?: { keep?: boolean }) {
      // The sources are asked at the same time, and a single one that does not succeed makes the
      // outcome false.
      const outcomes = await Promise.all(joinSources.value.map((source) => source.reload(how)))
      return outcomes.every(Boolean)
    },
  }

  // The endpoint and the number of the place go together: a placeBoss asks with 4 and a placeAdmin
  // with 3. A role without a place falls back to 'site'.
  const changes = useRows<ChangeRequest>(() => {
    const place = shown.value.place ?? 'site'
    return decides.value
      ? common.Ac_getInfoList({ ...ofPlace(), projectType: placeTypes[place] })
      : common.AC_getInfoListByUser({ ...own(), projectType: ownPlaceTypes[place] })
  }, toldByRole)

  // The key for the user's id follows the page's role, but roleId is the selected one. A siteBoss
  // page opened as siteAdmin thus sends auditorId with the role of siteAdmin.
  const siteOrders = useRows<OrderRequest>(
    () =>
      useAdminStore().AC_applyUpdateOrderList({
        [decides.value ? 'auditorId' : 'userId']: user.info.id,
        status: 4,
        roleId: user.info.selectedRole,
        projectId: query.value.projectId,
      }),
    told,
  )

  const fuelOrders = useRows<FuelOrderRequest>(
    () => useOilStore().AC_oilOrderApprove({ ...asker(), projectId: query.value.projectId }),
    told,
  )

  // The endpoint follows the selected role, not the page's.
  const hailing = useCountedPages<HailingApplication>(async (page) => {
    const { AC_getApplyList, AC_truckgetApplyList } = useCarHailingStore()
    const ofRole: Record<number, typeof AC_getApplyList> = {
      [Role.siteBoss]: AC_getApplyList,
      [Role.carBoss]: AC_truckgetApplyList,
      [Role.siteAdmin]: AC_getApplyList,
    }
    const load = ofRole[user.info.selectedRole]
    // For another role nothing is asked, and the null reply sets the waiting count to 0.
    if (!load) return null
    const { projectId } = query.value
    const { data } = await load({ ...asker(), boss_id_FK: user.info.id, projectId, page, pageSize: 10 })
    return data
  })

  const work = useCountedPages<WorkApplication>(async (page) => {
    // The project of the digger boss narrows the list only when the query has a type; otherwise
    // projectId stays undefined.
    const projectId = query.value.type ? useDiggerBossStore().project.id : undefined
    const { data } = await useDigMachineStore().AC_getWorkApplyList({
      ...asker(),
      isPage: 1,
      projectId,
      page,
      pageSize: 10,
    })
    return data
  })

  const lists = { joins, changes, siteOrders, fuelOrders, hailing, work }

  // The applications count only those of others, since the user's own wait for somebody else. The
  // paged lists take their number from the server's reply, because the rows loaded so far may be
  // just a part.
  const waiting = computed(() => ({
    joins: countWaiting(othersJoins.rows.value),
    changes: countWaiting(changes.rows.value),
    siteOrders: countWaiting(siteOrders.rows.value),
    fuelOrders: countWaiting(fuelOrders.rows.value),
    hailing: hailing.waiting.value,
    work: work.waiting.value,
  }))

  /** The lists that the role has, in the order of their tabs. */
  const tabs = computed(() => {
    // The switch affects the hailing tab alone: without it a siteBoss has joins, changes and
    // siteOrders.
    const { isOnlineCar } = window.AppBaseConfig
    const ofRole = shown.value.tabs.filter((tab) => tab !== 'hailing' || isOnlineCar)
    const all: (keyof typeof lists)[] = query.value.type ? ofRole : ['joins', ...ofRole]
    return all
  })

  // In badge a count of 0 becomes an empty text, so no zero is shown. The work tab is exempt from
  // the test of the role: a diggerDriver, who otherwise only applies, still gets its number.
  return {
    ...lists,
    tabs,
    shownLists: computed(() => tabs.value.map((tab) => lists[tab])),
    place: computed(() => shown.value.place),
    /** The number beside a tab's title; a role that only applies, and never decides, sees none. */
    badge: (tab: keyof typeof lists) => (decides.value || tab === 'work' ? waiting.value[tab] : 0) || '',
  }
}
