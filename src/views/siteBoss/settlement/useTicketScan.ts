/*
 * Runs a chain of scans: the phone's scanner yields a code, the order number in it fetches the
 * order, and the order joins the settlement list or brings up a notice, after which scan can start
 * again. isLocked spaces out the runs, and isHere drops answers that arrive after the page was
 * left.
 */
import { showToast } from 'vant'
import { scanQrCode } from '@/api/scanQrCode'
import { tellFailure } from '@/api/tellFailure'
import { orderNumberOf } from '@/components/orders/link/ticketCode'
import { showNotice } from '@/components/sheets/question'
import { usePage } from '@/composables/usePage'
import { useSettlementStore } from '@/store/settlement'
import { is } from '@/utils/loose'

/** Collects the orders of tickets: after each one the scanner opens again, until the user closes it. */
export function useTicketScan() {
  const page = usePage()
  const settlement = useSettlementStore()
  let isLocked = false

  async function scan() {
    // A ticket collected after 1000 ms asks for the next scan at 1500 ms and is turned away, which
    // ends the chain; one collected after 3000 ms goes on at 3500 ms.
    setTimeout(() => (isLocked = false), 2000)
    if (isLocked) return
    isLocked = true
    const isHere = page.visit()
    const code = await scanQrCode({ type: '1' })
    if (!code) return
    try {
      await collect(orderNumberOf(code.content ?? '', 'orderNum'), isHere)
    } catch (failure) {
      if (isHere()) tellFailure(failure, '工单查询失败，请重试')
    }
  }

  async function refuse(text: string) {
    if (await showNotice({ text })) void scan()
  }

  async function collect(orderNum: string, isHere: () => boolean) {
    const order = await settlement.get_scanQrcodeDetails({ orderNum })
    if (!isHere()) return
    // Thrown, so that the catch in scan reports it as it does a failed request.
    if (!order) throw { errmsg: '未找到该工单' }
    const id = String(order.id)
    if (settlement.stadmin.accountslsitId.includes(id)) return refuse('请勿重复添加！')
    if (is(order.finance_done, 1)) return refuse('该工单已结算！')
    if (is(order.status, -1)) return refuse('该工单已删除！')
    if (is(order.status, -2)) return refuse('该工单已取消！')
    if (!is(order.finance_done, 0)) return
    settlement.ac_add_accoounts_list({ list: order, id })
    showToast({ message: '添加成功', duration: 500 })
    page.later(500, () => void scan())
  }

  return scan
}
