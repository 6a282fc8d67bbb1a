/*
 * Turns stock records into the title, amount and lines shown in a list. The two order models have
 * different record fields and opposite codes for the direction, so each has its own function, but
 * both return the same shape. Missing quantities read as 0 and a missing time as "-".
 */
import dayjs from 'dayjs'
import type { OilStockRecord, StockHistoryEntry } from '@/api/endpoints/oil'
import { is, isOn } from '@/utils/loose'

const timeLine = (time?: string) => `时间：${time ? dayjs(time).format('MM-DD HH:mm') : '-'}`

/** A stock change of a station with card orders, as a `StockRecord` shows it. */
export function entryTexts({ type, volume, stock, create_time, remark }: StockHistoryEntry) {
  // Here 2 means out, while in `recordTexts` 1 does. Any other type counts as in.
  const [word, sign] = is(type, 2) ? ['出库', '-'] : ['入库', '+']
  return {
    title: `${word}油量：`,
    amount: `${sign}${volume ?? 0}L`,
    lines: [
      timeLine(create_time),
      `油量库存：${stock ?? 0}L`,
      `${word}类型：库存手动${word}`,
      `备注：${remark ?? ''}`,
    ],
  }
}

/**
 * Codes not listed fall back to a changed order for outgoing stock, and to a booking by hand for
 * incoming stock.
 */
const outKinds: Record<string, string> = { 0: '车辆出库', 1: '库存手动出库', 2: '补录出库' }
const inKinds: Record<string, string> = { 1: '修改工单入库', 2: '删除工单入库' }

/** Like `entryTexts`, for a station whose attendants record the orders. */
export function recordTexts(record: OilStockRecord) {
  const [quantity, stock, unit] = is(record.material_type, 1)
    ? ['尿素量', '尿素', 'kg']
    : ['油量', '油量', 'L']
  const [word, sign, kind] = is(record.change_type, 1)
    ? ['出库', '-', outKinds[String(record.out_type)] ?? '修改工单出库']
    : ['入库', '+', inKinds[String(record.in_type)] ?? '库存手动入库']
  // Applies to both directions, since `in_type` is 0 on bookings by hand out of the stock too. A
  // record with an order shows no remark line.
  const isByHand = !isOn(record.oilorder_id_FK) && is(record.in_type, 0)
  return {
    title: `${word}${quantity}： `,
    amount: `${sign}${record.stock_cost ?? 0}${unit}`,
    lines: [
      timeLine(record.create_time),
      `${stock}库存：${record.stock_balance ?? 0}${unit}`,
      `${word}类型：${kind}`,
      ...(isByHand ? [`库存备注：${record.remarks ?? ''}`] : []),
    ],
  }
}
