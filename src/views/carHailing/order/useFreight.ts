import { itemsOf, tripPricesOf, type TripPrice } from '@/components/prices/tripPrices'
import { useSharedPrices } from '@/components/prices/useSharedPrices'
import { useMuckplaceStore } from '@/store/muckplace'
import type { Id } from '@/utils/loose'

/** An order's freight: the self-dump prices of its site, which the site's price page edits too. */
export function useFreight(site: () => Id) {
  const muckplace = useMuckplaceStore()

  const { table, check, save } = useSharedPrices<TripPrice>({
    site,
    async read(projectId) {
      const { data } = await muckplace.GetPriceList({ projectId, status: 1, isAssign: 0 })
      return tripPricesOf(data, 'mucktype')
    },
    write: (projectId, trips) =>
      muckplace.BatchAddPrice({ projectId, typeArr: itemsOf(trips, 'mucktype'), isAssign: 0 }),
  })

  return {
    table,
    getPriceData: () => table.reload(),

    /** Throws what keeps an order from being sent. */
    check() {
      if (table.state.value === 'failed') void table.reload()
      check()
      if (!table.data.value?.cells.length) throw { errmsg: '请配置运费' }
    },

    /** Saves the rows, unless nothing has changed. */
    listconfirm: save,
  }
}

export type Freight = ReturnType<typeof useFreight>
