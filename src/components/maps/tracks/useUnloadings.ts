import { shallowReactive } from 'vue'
import type { DriverUnloading } from '@/api/endpoints/common'
import { useCommonStore } from '@/store/common'
import { turnsOf } from './turnsOf'

/** What the drivers have reported of their unloading, by order number. A failed lookup leaves a gap. */
export function useUnloadings() {
  const common = useCommonStore()
  const loadingList = shallowReactive<Record<string, DriverUnloading | undefined>>({})
  let asked = new Set<string>()
  const inTurn = turnsOf(() => asked)

  function forgetUnloadings() {
    asked = new Set()
    for (const orderSn of Object.keys(loadingList)) delete loadingList[orderSn]
  }

  return {
    loadingList,
    /** Asks once for each order. */
    askUnloading(orderSn: string) {
      if (asked.has(orderSn)) return
      const mine = asked.add(orderSn)
      inTurn(async () => {
        const { data } = await common.AC_unloading({ orderSn })
        if (mine === asked) loadingList[orderSn] = data ?? undefined
      })
    },
    /** Clears the cache, and ignores the requests that are still pending. */
    forgetUnloadings,
  }
}
