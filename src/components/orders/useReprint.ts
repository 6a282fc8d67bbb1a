import { jsbridge } from '@/api/jsbridge'
import type { NativeSiteOrder } from '@/api/endpoints/order'
import { sitePrinting } from '@/composables/gate/sitePrinting'
import { usePrintLock } from '@/composables/useLock'
import { printsNothing, reprintOrderTicket } from '@/print/printTicket'
import { is } from '@/utils/loose'
import { hasExit, isHeldOrder } from './siteOrder'

/** An administrator reprints every release; everybody else only what the phone has not yet sent. */
export const mayReprint = (order: NativeSiteOrder, isAdmin: boolean) =>
  (isAdmin && hasExit(order) && is(order.status, 4)) || (is(order.index, 1) && !is(order.uploaded, 1))

/** Prints tickets again, at most one in ten seconds. `reload` shows the new print in the order's history. */
export function useReprint(reload: () => unknown) {
  const { isLocked: printStatus, lock } = usePrintLock()

  function reprintOrder(order: NativeSiteOrder & { projectId?: number }) {
    if (printStatus.value) return
    lock()

    const site = sitePrinting()
    if (!isHeldOrder(order)) return void reprintOrderTicket(order, site, reload)

    if (is(order.isupload, 0))
      jsbridge.rePrintBySn({ sn: order.order_sn, config: site.siteConfig, type: 1 }, () => {})
    else if (printsNothing(site)) return
    else void reprintOrderTicket(order, site)
    // Reload at once: the phone's own history is up to date before the server's.
    reload()
  }

  return { printStatus, reprintOrder }
}
