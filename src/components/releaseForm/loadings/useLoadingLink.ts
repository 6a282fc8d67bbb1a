import { computed, shallowRef } from 'vue'
import type { DiggerLoading } from '@/api/endpoints/order'
import { useAnswer } from '@/composables/useAnswer'
import { useDigMachineStore } from '@/store/digMachine'
import { forThisTruck, unlessChosen } from '@/store/order/forThisTruck'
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
  function takeMuckType({ project_mucktype_id, digger_mucktype }: DiggerLoading) {
    const { muckTypeList, projectConfig } = project.Selected
    const type = muckTypeList
      .filter(({ id, title }) => sameId(id, project_mucktype_id) || title === digger_mucktype?.title)
      .pop()
    if (!type || !is(projectConfig.in_out.soil_type, 1)) return
    order.MU_set_order_mucktype(type)
    order.AC_calcOrderPrice()
  }

  function link(loading?: DiggerLoading, takeType = takeMuckType) {
    const isNew = loading && !isInOrder(loading)
    linked.value = loading
    order.setOrderLinkDigger(loading?.id)
    order.setOrderLinkdiggerName(loading?.digger_related?.number || '-')
    order.setOrderLinkDiggerInfo(loading)
    order.MU_SET_LINK_ORDERLINKCARPLATE(loading?.car_plate_number || '')
    if (isNew) takeType(loading)
  }

  const lookup = useAnswer(async (isNewest) => {
    const takeType = unlessChosen('mucktypeId', takeMuckType)
    const take = forThisTruck((found: DiggerLoading[]) => {
      loadings.value = found
      if (found.length) order.setOrderBindType(isOnly() ? 1 : 0)
      link(found.find(isInOrder) ?? found.find(isOfTruck), takeType)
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
    isLoading: computed(() => lookup.state.value === 'loading'),
    /** The only loading order is the truck's own: there is nothing to choose. */
    isFixed: computed(() => Boolean(linked.value) && isOnly()),
    keyOf: (loading?: DiggerLoading) => loading?.id,
    link,
  }
}
