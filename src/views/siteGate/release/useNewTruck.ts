import { onActivated, onDeactivated, watch } from 'vue'
import { useOrderStore } from '@/store/order'
import type { ReleaseOrder } from '@/store/order/releaseOrder'

/**
 * Runs once for each truck that the form shows, also when a corrected plate begins the order again. Who comes back
 * to a truck, from the signature for example, finds what he has filled in.
 */
export function useNewTruck(begin: () => void) {
  const order = useOrderStore()
  let isShown = false
  let begun: ReleaseOrder | undefined

  function look() {
    if (!isShown || order.orderInfo === begun) return
    begun = order.orderInfo
    begin()
  }
  onActivated(() => {
    isShown = true
    look()
  })
  onDeactivated(() => (isShown = false))
  watch(() => order.orderInfo, look)
}
