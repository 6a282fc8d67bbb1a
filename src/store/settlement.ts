import { defineStore } from 'pinia'
import { computed, ref, watch } from 'vue'
import type { SiteOrder } from '@/api/endpoints/order'
import { siteBossApi } from '@/api/endpoints/siteBoss'
import { fetchOrder } from './fetchOrder'
import { passThrough } from './passThrough'
import { useUserStore } from './user'

interface CollectedOrder {
  id: string
  list: SiteOrder
}

/** The orders that the site boss has collected to settle them together. */
export const useSettlementStore = defineStore('settlement', () => {
  const user = useUserStore()
  const collected = ref<CollectedOrder[]>([])

  // Cleared when the user changes, so that the next user can't settle these orders.
  watch(
    () => String(user.info.id),
    () => (collected.value = []),
  )

  return {
    collected,
    stadmin: computed(() => ({ accountslsitId: collected.value.map(({ id }) => id) })),

    get_scanQrcodeDetails: ({ orderNum }: { orderNum: string }) => fetchOrder(orderNum),
    ac_add_accoounts_list(order: CollectedOrder) {
      collected.value.push(order)
    },
    /** Removes these orders from the collection, or all of them. */
    ac_clear_accoounts_list(ids?: string[]) {
      collected.value = ids ? collected.value.filter(({ id }) => !ids.includes(id)) : []
    },
    ac_batchFinanceDone: passThrough(siteBossApi.batchFinanceDone),
  }
})
