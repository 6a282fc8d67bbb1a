/*
 * Turns a fuel card order into what the pages show: its status with a colour, its photos and a
 * list of labelled facts. The facts depend on whether isInternal holds for the order and whether
 * prices may be seen, and an entry ruled out by either is false in the list or absent. Statuses
 * are compared through is or looked up as text, so they may come as numbers or as text.
 */
import dayjs from 'dayjs'
import type { FuelCardOrder } from '@/api/endpoints/oil'
import type { Facts } from '@/components/orders/card/fact'
import { pathsOf } from '@/components/orders/pictures/pictures'
import { isInternal, momentText, payTypeText, unitPriceText } from '@/print/otherTickets/cardTicket'
import { parseJson } from '@/utils/json'
import { is, toNumber } from '@/utils/loose'

export const CardStatus = { deleted: -1, pending: 0, completed: 1, refunded: 2, sentBack: 3 } as const

const statuses: Record<string, { text: string; colour: 'good' | 'warn' | 'bad' }> = {
  [CardStatus.deleted]: { text: '删除', colour: 'bad' },
  [CardStatus.pending]: { text: '待确认', colour: 'warn' },
  [CardStatus.completed]: { text: '已完成', colour: 'good' },
  [CardStatus.refunded]: { text: '已退款', colour: 'bad' },
  [CardStatus.sentBack]: { text: '已打回', colour: 'warn' },
}

/** An unknown status reads as `otherwise`. */
export const statusOf = ({ status }: FuelCardOrder, otherwise: number) =>
  statuses[String(status)] ?? statuses[otherwise]

export function photosOf(order?: FuelCardOrder) {
  // The img field is JSON text; without an order or with broken text the empty object gives no
  // photos.
  const { carPlateImg, sceneIng } = parseJson<{ carPlateImg?: string; sceneIng?: string[] }>(order?.img, {})
  return { plate: pathsOf(carPlateImg), scene: pathsOf(sceneIng) }
}

/** A fleet's card has paid for a truck that isn't the fleet's. */
export const needsPlateCheck = (order: FuelCardOrder) =>
  is(order.status, CardStatus.pending) && is(order.checkPlateSetting, 2) && isInternal(order)

function lastRefuelling({
  before_volume,
  before_count,
  before_time,
  create_time,
  machine_number,
}: FuelCardOrder) {
  // The day of the last refuelling counts from midnight: from 2026-03-03 23:00 to 2026-03-05 08:00
  // is 33 hours, yet gives 2 days. A missing create_time becomes null, which dayjs makes invalid,
  // so the result is NaN and the text empty; undefined would mean now. Without before_time it's 0
  // days.
  const days = before_time ? dayjs(create_time || null).diff(dayjs(before_time).startOf('day'), 'day') : 0
  return [
    { label: '上次加油', value: before_volume ? `${before_volume}升` : '' },
    { label: '上次加油产值', value: before_count && !machine_number ? `${before_count}车` : '' },
    { label: '上次加油时间', value: Number.isNaN(days) ? '' : `${days}天前` },
  ]
}

export function cardFacts(order: FuelCardOrder, withPrices: boolean): Facts {
  const byCard = isInternal(order)
  // Number drops trailing zeros, so "80.00" reads 80升.
  const volume = order.volume ? `${Number(order.volume)}升` : '-'
  return [
    { label: '订单状态', value: [statusOf(order, CardStatus.refunded)] },
    { label: '订单类型', value: byCard ? '内部订单' : '外部订单' },
    { label: '支付时间', value: momentText(order.create_time) },
    withPrices && { label: '支付金额', value: `${order.price || 0}元` },
    { label: '支付商品', value: `${order.fee_hike?.title ?? ''}（${volume}）` },
    withPrices && { label: '油品单价', value: unitPriceText(order) },
    { label: '支付方式', value: payTypeText(order) },
    byCard && { label: '油卡名称', value: order.card?.title },
    { label: '加油站', value: order.project?.title },
    { label: '加油员', value: is(order.status, CardStatus.pending) ? '' : order.manager?.username },
    { label: '车牌号', value: order.car_plate_number },
    { label: '机械编号', value: order.machine_number },
    { label: '所在工地', value: order.card_project_related?.title },
    { label: '行驶里程', value: `${Number(toNumber(order.kilogram, 0).toFixed(2))}km` },
    ...(byCard ? lastRefuelling(order) : []),
    { label: '备注', value: order.remark },
  ]
}
