import { computed, shallowRef } from 'vue'
import type { YardOrderQuery, YardServerOrder } from '@/api/endpoints/ware'
import { usePagedList } from '@/composables/usePagedList'
import { useWareStore } from '@/store/ware'
import { listOf } from '@/utils/loose'
import { requestOf, type OrderFilter, type OrderTab } from './orderFilter'

/** In and out orders can have the same ids, so each row remembers the tab that requested it. */
export type ListedOrder = YardServerOrder & { tab: OrderTab }

const DRAWN_AT_ONCE = 20

/** The server sends all orders in one answer; they are drawn as the user comes near them. */
export function useOrderList(filter: () => OrderFilter, more?: () => Partial<YardOrderQuery>) {
  const ware = useWareStore()
  const all = shallowRef<ListedOrder[]>([])

  const list = usePagedList(async (page, isNewest) => {
    if (page === 1) {
      const { tab } = filter()
      all.value = []
      const { data } = await ware[`Ac_${tab.direction}OrderList`]({ ...requestOf(filter()), ...more?.() })
      if (isNewest()) all.value = listOf(data).map((order) => ({ ...order, tab }))
    }
    return {
      data: all.value.slice((page - 1) * DRAWN_AT_ONCE, page * DRAWN_AT_ONCE),
      total: all.value.length,
    }
  })

  return { list, total: computed(() => all.value.length) }
}
