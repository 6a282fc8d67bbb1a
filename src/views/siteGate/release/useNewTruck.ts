import { onActivated, onDeactivated, watch } from 'vue'
import { useOrderStore } from '@/store/order'
import type { ReleaseOrder } from '@/store/order/releaseOrder'

/** Calls `look` each time the page is shown, and whenever `source` changes while it is. */
function watchWhileShown(source: () => unknown, look: () => void) {
  let isShown = false
  onActivated(() => {
    isShown = true
    look()
  })
  onDeactivated(() => (isShown = false))
  watch(source, () => isShown && look())
}

/**
 * Runs once for each truck that the form shows, also when a corrected plate restarts the order. It doesn't
 * run on a return to the same truck (from the signature, say), so the user's input stays.
 */
export function useNewTruck(begin: () => void) {
  const order = useOrderStore()
  let begun: ReleaseOrder | undefined

  watchWhileShown(
    () => order.orderInfo,
    () => {
      if (order.orderInfo === begun) return
      begun = order.orderInfo
      begin()
    },
  )
}

/** Runs when a setting changes for the current truck: the form can lead to the site's settings and back. */
export function useChangedSetting(setting: () => unknown, follow: () => unknown) {
  const order = useOrderStore()
  const now = () => ({ truck: order.orderInfo, value: JSON.stringify(setting()) })
  let seen: ReturnType<typeof now> | undefined

  watchWhileShown(now, () => {
    const before = seen
    seen = now()
    if (before?.truck === seen.truck && before.value !== seen.value) follow()
  })
}
