import { ref } from 'vue'
import { jsbridge } from '@/api/jsbridge'
import type { NativeSiteOrder } from '@/api/order'
import { sitePrinting } from '@/composables/sitePrinting'
import { reprintOrderTicket } from '@/print/printTicket'
import { is } from '@/utils/loose'
import { hasExit } from './siteOrder'

const LOCKED_FOR = 10_000

/** An administrator reprints every release; everybody else only what the phone has not yet sent. */
export const mayReprint = (order: NativeSiteOrder, isAdmin: boolean) =>
  (isAdmin && hasExit(order) && is(order.status, 4)) || (is(order.index, 1) && !is(order.uploaded, 1))

/** Prints tickets again, at most one in ten seconds. `reload` shows the new print in the order's history. */
export function useReprint(reload: () => unknown) {
  const printStatus = ref(false)

  function reprintOrder(order: NativeSiteOrder & { projectId?: number }) {
    if (printStatus.value) return
    printStatus.value = true
    setTimeout(() => (printStatus.value = false), LOCKED_FOR)

    const site = sitePrinting()
    if (!is(order.isupload, 0)) return void reprintOrderTicket(order, site, reload)
    jsbridge.rePrintBySn({ sn: order.order_sn, config: site.siteConfig, type: 1 }, () => {})
    reload()
  }

  return { printStatus, reprintOrder }
}
