import { computed, shallowRef } from 'vue'
import type { DiggerLoading } from '@/api/endpoints/order'
import { keyOf, type LoadingLink } from '@/components/releaseForm/loadings/loadingLink'
import { useAnswer } from '@/composables/useAnswer'
import { useDigMachineStore } from '@/store/digMachine'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { listOf } from '@/utils/loose'

/** Links a released order to another loading order than its `own`, or to none. The form sends the decision. */
export function useRelinking(own?: DiggerLoading): LoadingLink {
  const order = useOrderStore()
  const loadings = shallowRef<DiggerLoading[]>(own ? [own] : [])
  const linked = shallowRef(own)

  /** The order still has the loading order of its own truck, and there is no other. */
  const isFixed = computed(() => {
    const [first, ...others] = loadings.value
    const isOwnLinked = Boolean(own) && keyOf(linked.value) === keyOf(own)
    return isOwnLinked && !others.length && first.car_plate_number === order.orderInfo.plateNumber
  })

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
    if (keyOf(loading) === keyOf(own)) order.Mu_del_loadingSn()
    else order.Mu_set_loadingSn(loading?.digger_loading_number ?? '')
  }

  return { loadings, linked, offered: { ...lookup, data: loadings }, isFixed, own, link }
}
