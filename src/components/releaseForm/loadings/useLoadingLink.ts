import { computed, shallowRef } from 'vue'
import type { DiggerLoading } from '@/api/endpoints/order'
import { useAnswer } from '@/composables/useAnswer'
import { useDigMachineStore } from '@/store/digMachine'
import type { Filler } from '@/store/order/choices'
import { forThisTruck } from '@/store/order/forThisTruck'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { is, listOf, sameId } from '@/utils/loose'
import { useReleaseFields } from '@/components/releaseForm/useReleaseForm'

/** Finds the loading order of the current truck, and links the release to it. */
export function useLoadingLink() {
  const { family, onTruck } = useReleaseFields()
  const order = useOrderStore()
  const project = useProjectStore()
  /** The loading orders that the release can be linked to. */
  const loadings = shallowRef<DiggerLoading[]>([])
  const linked = shallowRef<DiggerLoading>()

  const isOfTruck = ({ car_plate_number }: DiggerLoading) => car_plate_number === order.orderInfo.plateNumber
  const isOnly = () => loadings.value.length === 1 && isOfTruck(loadings.value[0])
  const isInOrder = ({ id }: DiggerLoading) => sameId(id, order.orderInfo.diggerLoadingId)

  /** Takes over the loading order's muck type, if the site has that type. */
  function takeMuckType({ project_mucktype_id, digger_mucktype }: DiggerLoading, by?: Filler) {
    const { muckTypeList, projectConfig } = project.Selected
    const type = muckTypeList
      .filter(({ id, title }) => sameId(id, project_mucktype_id) || title === digger_mucktype?.title)
      .pop()
    if (!type || !is(projectConfig.in_out.soil_type, 1)) return
    if (order.MU_set_order_mucktype(type, by)) order.AC_calcOrderPrice()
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
      if (found.length) order.setOrderBindType(isOnly() ? 1 : 0)
      link(found.find(isInOrder) ?? found.find(isOfTruck), 'lookup')
    })
    // Don't replace a link that the user chose before he left the form and came back.
    if (!order.orderInfo.diggerLoadingId) link()
    loadings.value = linked.value ? [linked.value] : []

    const { plateNumber: carNumber } = order.orderInfo
    const query = { projectId: project.Selected.id, carNumber, ...family.driverOut() }
    const { data } = await useDigMachineStore().AC_orderLinkDiggerList(query)
    if (isNewest() && data) take(listOf(data))
  })
  onTruck(lookup.reload)

  return {
    loadings,
    linked,
    /** For `AnswerFrame`: the list, or why there is none. */
    offered: { ...lookup, data: loadings },
    /** The only loading order is the truck's own: there is nothing to choose. */
    isFixed: computed(() => Boolean(linked.value) && isOnly()),
    keyOf: (loading?: DiggerLoading) => loading?.id,
    link,
  }
}
