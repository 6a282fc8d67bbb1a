import { onActivated, onDeactivated, watch } from 'vue'
import { useOrderStore } from '@/store/order'
import type { ReleaseOrder } from '@/store/order/releaseOrder'

/** Looks at each showing, and at each change while the page is shown. */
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
 * Runs once for each truck that the form shows, also when a corrected plate begins the order again. Who comes back
 * to a truck, from the signature for example, finds what he has filled in.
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

/** Runs when a setting has changed for the truck in hand: its form may lead to the site's settings and back. */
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
