import { reactive, shallowRef } from 'vue'
import type { SiteOrder } from '@/api/endpoints/order'
import { tellFailure } from '@/api/tellFailure'
import type { Segment } from '@/components/sheets/colouredText'
import { askQuestion } from '@/components/sheets/question'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { fetchOrder } from '@/store/fetchOrder'
import { failureText, isLostNetwork } from '@/utils/failure'
import { latestOnly } from '@/utils/latestOnly'
import { is, isOn } from '@/utils/loose'
import { scanTicket } from './ticketCode'

/** What differs between the places to which a site sends its trucks. */
export interface LinkRules {
  /** The title of the dialogs. */
  title: string
  /** The message for a ticket without a number. */
  noNumber: string
  /** The message when the server has no order with that number. */
  noOrder: string
  /** Rejects with `usedStatus` when the order is linked already. */
  checkUnused(sn: string): Promise<unknown>
  usedStatus: number
  /** The message for an order that the site's phone hasn't uploaded yet; by default the server's. */
  notUploaded?: string
  /** Why this order is another truck's. */
  objection?(order: SiteOrder): Segment[] | undefined
  onLinked?(order: SiteOrder): void
}

interface LinkState {
  /** "checking" from a scan until its last request is answered, "lost" if one of them wasn't. */
  step: 'free' | 'checking' | 'lost' | 'refused' | 'linked'
  /** The number on the scanned ticket. */
  sn: string
  order?: SiteOrder
  /** Why it is refused. */
  reason?: Segment[]
}
const free: LinkState = { step: 'free', sn: '' }

const statusOf = (failure: unknown) => (failure as { status?: number } | undefined)?.status

/** Links a truck to the order with which it left its site. Only the latest request counts. */
export function useSiteOrderLink(rules: LinkRules) {
  const page = usePage()
  const newest = latestOnly()
  const { send, endPause } = useSending({ pause: 3000 })
  const state = shallowRef(free)

  function question() {
    const [isNewest, isHere] = [newest(), page.visit()]
    return () => isNewest() && isHere()
  }

  function tipsPop(sn: string, reason: Segment[], confirmText?: string) {
    state.value = { step: 'refused', sn, reason }
    return askQuestion({ title: rules.title, text: reason, confirmText })
  }

  function fail(sn: string, failure: unknown, reason?: Segment[]) {
    if (!isLostNetwork(failure)) return void tipsPop(sn, reason ?? [failureText(failure, '-')])
    state.value = { step: 'lost', sn }
    tellFailure(failure)
  }

  async function take(sn: string, order: SiteOrder | undefined) {
    if (!order) return void tipsPop(sn, [rules.noOrder])
    const objection = rules.objection?.(order)
    if (objection) return void ((await tipsPop(sn, objection, '重新核验')) && scan())
    state.value = { step: 'linked', sn: order.order_sn, order }
    rules.onLinked?.(order)
  }

  /** Shows the order of this number, whether it is linked elsewhere or not. */
  async function getSiteOrderInfo(sn?: string | null) {
    const counts = question()
    if (!sn || !isOn(sn)) return
    try {
      const order = await fetchOrder(sn)
      if (counts()) await take(sn, order)
    } catch (failure) {
      const { notUploaded } = rules
      const isOnPhone = notUploaded && is(statusOf(failure), -4) && sn.includes('LXD')
      if (counts()) fail(sn, failure, isOnPhone ? [notUploaded] : undefined)
    }
  }

  /** Links the order of this number, unless another truck has it. */
  async function getOrderInfo(sn: string) {
    const counts = question()
    if (!isOn(sn)) return void (state.value = { step: 'refused', sn, reason: [rules.noNumber] })
    state.value = { step: 'checking', sn }
    try {
      await rules.checkUnused(sn)
      if (counts()) await getSiteOrderInfo(sn)
    } catch (failure) {
      const used: Segment[] = ['泥头工单号', { text: sn, colour: 'bad' }, '已被关联']
      if (counts()) fail(sn, failure, is(statusOf(failure), rules.usedStatus) ? used : undefined)
    }
  }

  async function scan() {
    const counts = question()
    state.value = { step: 'checking', sn: '' }
    const sn = await scanTicket()
    if (!counts()) return
    if (sn === undefined) state.value = free
    else await getOrderInfo(sn)
  }

  return reactive({
    state,
    getSiteOrderInfo,
    // Not awaited: a scanner that never answers must not lock the button.
    scanQrcode: () => void send(() => void scan()),
    clear() {
      newest()
      endPause()
      state.value = free
    },
  })
}
