/*
 * Turns a stock movement into the texts of its list entry, the facts of its detail and the route
 * to open. The list takes the direction from the sign of the quantity, the detail from in_out.
 * Both hand the resulting word to kindOf, which names the type.
 */
import dayjs from 'dayjs'
import type { StockMovement } from '@/api/endpoints/wareBoss'
import type { Facts } from '@/components/orders/card/fact'
import { directionWords } from '@/components/stock/booking'
import { is, toNumber } from '@/utils/loose'
import { directionOf } from '@/utils/yard'

/** The key under which a movement travels to its page. */
export const OrderManual = 'OrderManual'

const isByHand = ({ in_out_type }: StockMovement) => is(in_out_type, 2)

/**
 * Code 2 with 出库 gives 库存手动出库. A code other than 1 and 2 gives 删除入库, whatever the word is.
 */
function kindOf(movement: StockMovement, word: string) {
  if (is(movement.in_out_type, 1)) return `车辆${word}`
  return isByHand(movement) ? `库存手动${word}` : '删除入库'
}

/** As a `StockRecord` shows it. */
export function movementTexts(movement: StockMovement) {
  const { quantity, create_time, stock, remark } = movement
  // A negative quantity brings its own sign, so only the plus is added below: '2.5' becomes +2.5吨
  // and -3 becomes -3吨.
  const isIn = toNumber(quantity, 0) > 0
  const word = directionWords[isIn ? 'in' : 'out']
  return {
    title: `${word}：`,
    amount: `${isIn ? '+' : ''}${quantity ?? 0}吨`,
    lines: [
      `${word}时间：${create_time ? dayjs(create_time).format('MM-DD HH:mm') : '-'}`,
      `库存重量：${stock ?? 0}吨`,
      `${word}类型：${kindOf(movement, word)}`,
      ...(isByHand(movement) ? [`库存备注：${remark ?? ''}`] : []),
    ],
  }
}

/** A truck's movement is shown as its order. */
export const pageOf = ({ order_sn: sn, in_out: type, car_plate_number }: StockMovement) =>
  sn && car_plate_number
    ? { path: '/common/wareOrderDetail', query: { sn, type, car_plate_number } }
    : '/warehouseBoss/wareOrderInfo'

export const wordOf = ({ in_out }: StockMovement) => directionWords[directionOf(in_out)]

/**
 * A fact that doesn't apply is left as false in the array, so whoever shows them must skip it.
 */
export function movementFacts(movement: StockMovement): Facts {
  const { create_time, status, quantity, stock } = movement
  const word = wordOf(movement)
  const kind = kindOf(movement, word)
  return [
    { label: `${word}日期`, value: create_time },
    { label: '工单状态', value: is(status, 1) ? [{ text: kind, colour: 'main' }] : kind },
    toNumber(quantity, 0) !== 0 && { label: `${word}量`, value: `${quantity}吨` },
    (stock ?? '') !== '' && { label: '库存重量', value: `${stock}吨` },
  ]
}
