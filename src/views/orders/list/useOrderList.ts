import { computed, onDeactivated, watch } from 'vue'
import type { NativeSiteOrder } from '@/api/endpoints/order'
import { mayTrack } from '@/components/maps/tracks/orderTracks'
import { turnsOf } from '@/components/maps/tracks/turnsOf'
import { useUnloadings } from '@/components/maps/tracks/useUnloadings'
import { readHeldOrders } from '@/components/orders/heldOrders'
import { hosts } from '@/components/orders/hosts'
import { useNativePictures } from '@/components/orders/pictures/pictures'
import { withLoading } from '@/components/orders/siteOrder'
import { useReprint } from '@/components/orders/useReprint'
import { useSiteDrivers } from '@/components/orders/useSiteDrivers'
import { askBossLimits } from '@/composables/boss/bossLimits'
import { useAnswer } from '@/composables/useAnswer'
import { usePage } from '@/composables/usePage'
import { useRows } from '@/composables/useRows'
import { useCommonStore } from '@/store/common'
import { useProjectStore } from '@/store/project'
import { useSiteBossStore } from '@/store/siteBoss'
import { useUserStore } from '@/store/user'
import { isLostNetwork } from '@/utils/failure'
import { latestOnly } from '@/utils/latestOnly'
import { FROM_STATISTICS } from '@/utils/local_key'
import { isOn, listOf } from '@/utils/loose'
import { Role } from '@/utils/roles'
import type { Viewer } from './listButtons'
import { listQuery } from './listQuery'

type Source = () => Promise<NativeSiteOrder[]>

/** The server answers "no orders" with an error status, which counts as an empty list here. */
async function serverOrders(query: object) {
  try {
    const { data } = await useCommonStore().AC_carCountList(query)
    return listOf(data).map(withLoading)
  } catch (failure) {
    if (failure instanceof Error) throw failure
    return []
  }
}

async function numberedOrders(numbers: string[]) {
  const found = await Promise.all(numbers.filter(Boolean).map((orderSn) => serverOrders({ orderSn })))
  return found.flatMap((orders) => orders.slice(0, 1))
}

/** The orders that the page's address names, read anew at each visit, and what their cards share. */
export function useOrderList(isDriverList: boolean) {
  const common = useCommonStore()
  const project = useProjectStore()
  const user = useUserStore()
  const { query, later } = usePage()

  /** Not from the store: the gate's calendar clears it at each showing, until the boss has answered again. */
  const limit = useAnswer(
    async () => {
      const { id: bossId } = project.create_user
      const limits = user.actsAs(Role.siteAdmin) && bossId ? await askBossLimits(bossId) : undefined
      const limited = await limits?.modification()
      return { data: { days: limited?.bool ? limited.limitModifyTime : undefined } }
    },
    { subject: () => [user.info.id, project.create_user.id] },
  )

  const newest = latestOnly()
  /** No order can be modified before the limit is known, so a lost request is repeated. */
  async function askLimit() {
    const isNewest = newest()
    const isKnown = await limit.reload()
    if (!isKnown && isLostNetwork(limit.cause.value)) later(3000, () => isNewest() && void askLimit())
  }

  const viewer = computed<Viewer>(() => ({
    role: user.info.selectedRole,
    isAdmin: user.actsAs(Role.siteAdmin) || (!isDriverList && user.actsAs(Role.driver)),
    isHeld: query.value.type === 'nat',
    isScan: query.value.isScan === '1',
    isLimitKnown: !!limit.data.value,
    modifyDays: limit.data.value?.days,
    isTrackPermission: isOn(window.AppBaseConfig.isTrackPermission),
  }))

  /** Captures site, shift and filter for this visit: later changes to them belong to other pages. */
  function ordersOfVisit(): Source {
    const { car_plate_number, digger, ids = '' } = query.value
    const siteId = project.Selected.id
    if (viewer.value.isHeld) return () => readHeldOrders(siteId, car_plate_number || undefined)
    if (digger) return () => numberedOrders(ids.split(','))
    const request = listQuery(query.value, {
      role: viewer.value.role,
      isDriverList,
      siteId,
      shift: common.workType.id,
      saved: localStorage.getItem(FROM_STATISTICS) ? common.statisticsCustomData : undefined,
    })
    return () => serverOrders({ ...request })
  }

  let read: Source
  const orders = useRows(async () => ({ data: await read() }), { toast: true })
  const refresh = () => void orders.reload({ keep: true })

  const { loadingList, askUnloading, forgetUnloadings } = useUnloadings()
  const { imgBox, loadNativePictures, forgetPictures } = useNativePictures()
  const { userList, loadDrivers } = useSiteDrivers()

  /** Begins anew, with nothing of the orders before. */
  function show(source: Source) {
    forgetUnloadings()
    forgetPictures()
    read = source
    void orders.reload()
  }
  // Each visit gives a new query object, before the page renders with it.
  watch(
    query,
    () => {
      useSiteBossStore().siteboss_set_orderinfo({})
      if (!isDriverList) loadDrivers()
      void askLimit()
      show(ordersOfVisit())
    },
    { immediate: true },
  )
  // A hidden list keeps nothing in memory.
  onDeactivated(() => show(async () => []))

  return {
    isDriverList,
    host: isDriverList ? hosts.driverOrderList : hosts.orderList,
    query,
    viewer,
    orders,
    refresh,
    /** For the cards' tracks. */
    inTurn: turnsOf(() => orders.data.value),
    userList,
    loadingList,
    askUnloading(orderSn: string) {
      if (!isDriverList || mayTrack()) askUnloading(orderSn)
    },
    imgBox,
    loadNativePictures,
    ...useReprint(refresh),
  }
}

export type OrderList = ReturnType<typeof useOrderList>
