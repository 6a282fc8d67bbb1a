import { computed, shallowRef } from 'vue'
import type { DiggerLoading } from '@/api/endpoints/order'
import { useAnswer } from '@/composables/useAnswer'
import { useDigMachineStore } from '@/store/digMachine'
import type { Filler } from '@/store/order/choices'
import { forThisTruck } from '@/store/order/forThisTruck'
import { useOrderStore } from '@/store/order'
import type { ReleaseOrder } from '@/store/order/releaseOrder'
import { useProjectStore } from '@/store/project'
import { is, listOf, sameId } from '@/utils/loose'
import type { LoadingLink } from '@/components/releaseForm/loadings/loadingLink'
import { useReleaseFields } from '@/components/releaseForm/useReleaseForm'

/** Finds the loading order of the current truck, and links the release to it. */
export function useLoadingLink(): LoadingLink {
  const { family, onShowing } = useReleaseFields()
  const order = useOrderStore()
  const project = useProjectStore()
  /** The loading orders that the release can be linked to. */
  const loadings = shallowRef<DiggerLoading[]>([])
  const linked = shallowRef<DiggerLoading>()

  const isOfTruck = ({ car_plate_number }: DiggerLoading) => car_plate_number === order.orderInfo.plateNumber
  const isInOrder = ({ id }: DiggerLoading) => sameId(id, order.orderInfo.diggerLoadingId)
  /** It is linked to the truck's own loading order, the only one. A corrected plate counts once it is confirmed. */
  const isFixed = computed(() => loadings.value.length === 1 && !!linked.value && isOfTruck(linked.value))
  /** The order from which the user has taken the link away. */
  let unlinked: ReleaseOrder | undefined

  /** Takes over the loading order's muck type, if the site has that type. */
  function takeMuckType({ project_mucktype_id, digger_mucktype }: DiggerLoading, by?: Filler) {
    const { muckTypeList, projectConfig } = project.Selected
    const type = muckTypeList
      .filter(({ id, title }) => sameId(id, project_mucktype_id) || title === digger_mucktype?.title)
      .pop()
    if (!type || !is(projectConfig.in_out.soil_type, 1)) return
    if (!order.MU_set_order_mucktype(type, by)) return
    if (by === 'lookup') order.priceUnlessTyped()
    else order.AC_calcOrderPrice()
  }

  function link(loading?: DiggerLoading, by?: Filler) {
    const isNew = loading && !isInOrder(loading)
    linked.value = loading
    order.setOrderLinkDigger(loading?.id)
    order.setOrderLinkdiggerName(loading?.digger_related?.number || '-')
    order.setOrderLinkDiggerInfo(loading)
    order.MU_SET_LINK_ORDERLINKCARPLATE(loading?.car_plate_number || '')
    if (isNew) takeMuckType(loading, by)
  }

  const lookup = useAnswer(async (isNewest) => {
    const take = forThisTruck((found: DiggerLoading[]) => {
      loadings.value = found
      const own = unlinked === order.orderInfo ? undefined : found.find(isOfTruck)
      link(found.find(isInOrder) ?? own, 'lookup')
      if (found.length) order.setOrderBindType(isFixed.value ? 1 : 0)
    })
    // Don't replace a link that the user chose before he left the form and came back.
    if (!order.orderInfo.diggerLoadingId) link()
    loadings.value = linked.value ? [linked.value] : []

    const { plateNumber: carNumber } = order.orderInfo
    const query = { projectId: project.Selected.id, carNumber, ...family.driverOut() }
    const { data } = await useDigMachineStore().AC_orderLinkDiggerList(query)
    if (isNewest() && data) take(listOf(data))
  })
  onShowing(() => order.awaitAnswer(lookup.reload()))

  return {
    loadings,
    linked,
    offered: { ...lookup, data: loadings },
    isFixed,
    link(loading) {
      unlinked = loading ? undefined : order.orderInfo
      link(loading)
    },
  }
}
