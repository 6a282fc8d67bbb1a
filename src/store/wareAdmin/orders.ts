/*
 * Carries a weighing from the store to the phone. A first weighing takes an order number, builds
 * the record, gives it to the phone and then prints the ticket; a second one completes the order
 * that findOpenOrder has found and the store keeps in inOrderInfo. The state in orderInfo lets
 * each record through once, and a refusal reopens it. The store's module imports this one in turn,
 * so the store is fetched inside the functions, not while loading.
 */
import { wareAdminApi } from '@/api/endpoints/wareAdmin'
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { printYardTicket } from '@/print/otherTickets/yardTicket'
import { useUserStore } from '@/store/user'
import type { Id } from '@/utils/loose'
import { makeLocalOrderSn } from '@/utils/orderNumber'
import { directionCodes, directionOf, type Direction } from '@/utils/yard'
import { useWareAdminStore } from '.'
import { buildWareInOrder, buildWareInSupply, buildWareOutOrder, buildWareOutSupply } from './weighing'

const sides = {
  in: { first: 'sgInOrder', second: 'sgInSupplyInfo', number: 'inGenSn', open: 'inOrderInfo' },
  out: { first: 'sgOutOrder', second: 'sgOutSupplyInfo', number: 'outGenSn', open: 'outOrderInfo' },
} as const

const builders = {
  in: { first: buildWareInOrder, second: buildWareInSupply },
  out: { first: buildWareOutOrder, second: buildWareOutSupply },
}

export async function fetchNumber(type: Direction, projectId: Id): Promise<string | undefined> {
  const ware = useWareAdminStore()
  // While a number is waiting no request is made, and the caller gets undefined.
  if (ware.sn[type][projectId]) return
  const reply = await wareAdminApi[sides[type].number]({ projectId })
  if (reply.status !== 0) throw reply
  const orderSn = reply.data ?? ''
  ware.MU_Ware_setGenSn({ type, projectId, orderSn })
  return orderSn
}

/** A number for one order, out of the next truck's reach. A refused order gives it back. */
function takeNumber(type: Direction, projectId: Id) {
  const ware = useWareAdminStore()
  const fetched = ware.sn[type][projectId]
  // Removed before the phone is asked, so a truck scanned during that wait can't get the same
  // number.
  ware.MU_Ware_delSn({ type, projectId, orderSn: fetched })
  return {
    sn: fetched || makeLocalOrderSn(projectId),
    giveBack() {
      // A locally made number isn't kept, and a number fetched in the meantime isn't overwritten.
      if (fetched && !ware.sn[type][projectId]) ware.MU_Ware_setGenSn({ type, projectId, orderSn: fetched })
    },
  }
}

/** Gives the order of this truck to the phone. Only a refused one may be given again. */
async function giveToPhone(method: (typeof sides)[Direction]['first' | 'second'], record: object) {
  // Held across the wait: after another scan, the marks below still go to this truck's record.
  const { orderInfo } = useWareAdminStore()
  if (orderInfo.state !== 'ready') throw { errmsg: '该工单已提交，请重新扫描车牌' }
  // Set before the first await, so a second tap is refused at once.
  orderInfo.state = 'busy'
  const reply = await ask(jsbridge[method], record)
  if (reply && succeeded(reply)) {
    orderInfo.state = 'done'
    return reply.data
  }
  orderInfo.state = 'ready'
  throw reply ?? { errmsg: '请在APP内操作' }
}

export async function sendFirstWeighing(type: Direction): Promise<Record<string, unknown>> {
  const ware = useWareAdminStore()
  const { sn, giveBack } = takeNumber(type, ware.project.id ?? '')
  const record = builders[type].first(ware.orderInfo, {
    yard: ware.project,
    sn,
    workType: ware.shift(),
    username: useUserStore().info.name,
  })
  const kept = await giveToPhone(sides[type].first, record).catch((refusal) => {
    // Also runs when giveToPhone refuses a repeated order, whose try had already taken the next
    // truck's number.
    giveBack()
    throw refusal
  })
  // Printing isn't awaited. The phone's fields win over those of the record, and a null reply
  // leaves the record as it is.
  void printYardTicket({ orderInfo: { ...record, ...kept, in_out: directionCodes[type] } })
  return kept
}

export async function sendSecondWeighing(type: Direction): Promise<Record<string, unknown>> {
  const { orderInfo, inOrderInfo } = useWareAdminStore()
  if (!inOrderInfo.sn) throw { errmsg: '未找到首次过磅记录，请重新扫描车牌' }
  return giveToPhone(sides[type].second, builders[type].second(orderInfo, inOrderInfo.sn))
}

export interface OpenOrderQuery {
  /** 1 in, 2 out */
  type: Id
  projectId: Id
  plateNumber: string
}

export async function findOpenOrder({ type, ...truck }: OpenOrderQuery) {
  const direction = directionOf(type)
  const reply = await wareAdminApi[sides[direction].open](truck)
  const order = reply.data
  // A reply without an order id counts as a failure, even with status 0.
  if (reply.status !== 0 || !order?.id) throw reply
  // An incoming truck is weighed loaded first, an outgoing one empty; a missing weight gives 0.
  return { order, firstWeight: (direction === 'in' ? order.weight_load : order.weight_empty) || 0 }
}
