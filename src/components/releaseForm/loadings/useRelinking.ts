import { computed, shallowRef } from 'vue'
import type { DiggerLoading } from '@/api/endpoints/order'
import { useAnswer } from '@/composables/useAnswer'
import { useDigMachineStore } from '@/store/digMachine'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { listOf } from '@/utils/loose'

/** Links a released order to another loading order than its `own`, or to none. The form sends the decision. */
export function useRelinking(own?: DiggerLoading) {
  const order = useOrderStore()
  const loadings = shallowRef<DiggerLoading[]>(own ? [own] : [])
  const linked = shallowRef(own)

  const isFixed = computed(
    () => loadings.value.length === 1 && loadings.value[0].car_plate_number === order.orderInfo.plateNumber,
  )
  // Keyed by number, because an order's own loading order may come without its id.
  const keyOf = (loading?: DiggerLoading) => loading?.digger_loading_number
  const isOwn = (loading?: DiggerLoading) => keyOf(loading) === keyOf(own)

  const lookup = useAnswer(async () => {
    if (isFixed.value) return
    const query = {
      projectId: useProjectStore().Selected.id,
      dateTime: order.orderInfo.modify_order_finishTime,
    }
    const { data } = await useDigMachineStore().AC_orderLinkDiggerList(query)
    loadings.value = [...loadings.value, ...listOf(data)]
  })
  void lookup.reload()

  function link(loading?: DiggerLoading) {
    linked.value = loading
    if (isOwn(loading)) order.Mu_del_loadingSn()
    else order.Mu_set_loadingSn(keyOf(loading) ?? '')
  }

  return {
    loadings,
    linked,
    /** For `AnswerFrame`: the list, or why there is none. */
    offered: { ...lookup, data: loadings },
    isFixed,
    keyOf,
    link,
  }
}
