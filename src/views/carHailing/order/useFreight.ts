import { reactive } from 'vue'
import { checkLoaded, endTyping } from '@/components/prices/savingPrices'
import { fingerprint, itemsOf, tripPricesOf } from '@/components/prices/tripPrices'
import { useAnswer } from '@/composables/useAnswer'
import { useMuckplaceStore } from '@/store/muckplace'
import type { Id } from '@/utils/loose'

/** An order's freight: the self-dump prices of its site, which the site's price page edits too. */
export function useFreight(site: () => Id) {
  const muckplace = useMuckplaceStore()
  let saving: Promise<unknown> | undefined

  const table = useAnswer(async () => {
    const projectId = site()
    // Wait for a running save: prices read during it may be stale, and the next save would restore them.
    await saving?.catch(() => {})
    const { data } = await muckplace.GetPriceList({ projectId, status: 1, isAssign: 0 })
    const fallSelf = tripPricesOf(data, 'mucktype')
    /** `stored` is the fingerprint of the server's prices; it is cleared when a row is added or removed. */
    return {
      data: reactive({ projectId, fallSelf, stored: fingerprint(fallSelf), addedSizes: [] as string[] }),
    }
  })

  return {
    table,
    getPriceData: () => table.reload(),

    /** Throws what keeps an order from being sent. */
    check() {
      if (table.state.value === 'failed') void table.reload()
      checkLoaded(table)
      endTyping()
      if (!table.data.value?.fallSelf.length) throw { errmsg: '请配置运费' }
    },

    /** Saves the rows, unless nothing has changed. */
    async listconfirm() {
      checkLoaded(table)
      const prices = table.data.value!
      const { projectId, fallSelf, stored } = prices
      const sent = fingerprint(fallSelf)
      if (sent === stored) return
      // Cleared first: a save that seems to have failed may still have changed the server's prices.
      prices.stored = ''
      await (saving = muckplace.BatchAddPrice({ projectId, typeArr: itemsOf(fallSelf), isAssign: 0 }))
      prices.stored = sent
    },
  }
}

export type Freight = ReturnType<typeof useFreight>
