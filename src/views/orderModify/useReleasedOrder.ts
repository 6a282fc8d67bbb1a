import { onDeactivated, watch, type Ref } from 'vue'
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import type { NativeSiteOrder } from '@/api/endpoints/order'
import { driverOut } from '@/store/asker'
import { fetchOrder } from '@/store/fetchOrder'
import { isSettled, withLoading } from '@/components/orders/siteOrder'
import { useAnswer } from '@/composables/useAnswer'
import { usePage } from '@/composables/usePage'
import { useOrderStore } from '@/store/order'
import type { ReleaseOrder } from '@/store/order/releaseOrder'
import { useProjectStore } from '@/store/project'
import { is } from '@/utils/loose'
import { sleep } from '@/utils/time'

async function readHeld(sn: string): Promise<NativeSiteOrder | undefined> {
  const reply = await ask(jsbridge.carCountInfoFromSn, { sn })
  if (!succeeded(reply)) throw reply
  return reply?.data && { ...reply.data, type_system: 1 }
}

async function readOrder({ sn, type }: Record<string, string>) {
  const found = sn ? await (is(type, 1) ? readHeld(sn) : fetchOrder(sn)) : undefined
  if (!found?.order_sn) throw { errmsg: '未找到该工单' }
  if (isSettled(found)) throw { errmsg: '已结算工单不可修改' }
  return withLoading(found)
}

/** Reads what otherwise only the gate reads: a corrected field must find its price at once. */
async function readSite() {
  const order = useOrderStore()
  const project = useProjectStore()
  const site = { projectId: project.Selected.id, ...driverOut() }
  order.AC_Site_getPriceList(site).catch(() => {})
  // The configuration decides which fleets there are.
  if (!project.isConfigLoaded) await project.getProjectList().catch(() => {})
  project.AC_getCarTeamList(site).catch(() => {})
  await order.pricesAwaited
}

/**
 * Loads the order that the page's query names. The form shares the store's `orderInfo` with the gate: it
 * takes that over while the page is shown, and restores the gate's truck afterwards.
 */
export function useReleasedOrder(isShown: Ref<boolean>) {
  const page = usePage()
  const order = useOrderStore()
  let loan: { truck: ReleaseOrder; form: ReleaseOrder } | undefined

  const released = useAnswer<NativeSiteOrder>(async (isNewest) => {
    giveBack()
    const isHere = page.visit()
    // The phone has copies of the site's lists, so nobody waits long for the server.
    const [data] = await Promise.all([readOrder(page.query.value), Promise.race([readSite(), sleep(8000)])])
    if (!isNewest() || !isHere()) return
    const truck = order.orderInfo
    order.MU_set_order_update(data)
    loan = { truck, form: order.orderInfo }
    return { data }
  })

  function giveBack() {
    if (loan?.form === order.orderInfo) order.orderInfo = loan.truck
    loan = undefined
    released.data.value = undefined
  }
  onDeactivated(giveBack)

  watch([isShown, page.query], () => isShown.value && released.reload())

  // A scan can replace the store's record meanwhile, and that truck must not be sent as this order.
  watch(
    () => order.orderInfo,
    (record) => {
      if (!loan || record === loan.form) return
      giveBack()
      released.failure.value = '请重新加载工单'
      released.state.value = 'failed'
    },
  )

  return released
}
