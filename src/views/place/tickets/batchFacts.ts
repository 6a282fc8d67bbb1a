/*
 * Builds the labelled facts for ticket batches, used and unused tickets, and print records. Raw
 * numbers are formatted first and then passed through the masks, so a hidden field shows its mask
 * in place of the finished text. Prices and sums are meant for the boss and are left out for
 * others.
 */
import type { SoilTicket, SoilTicketBatch, SoilTicketPrint } from '@/api/endpoints/place'
import type { Fact, Facts } from '@/components/orders/card/fact'
import { toNumber, type Id } from '@/utils/loose'
import { numberInBatch, orDash } from '../batchTexts'
import { masked } from '../masks'

const blue = (text: string) => ({ text, colour: 'main' as const })

/** "5,000.00" */
export function moneyFormat(amount?: Id, decimals = 2) {
  // Drops separators and currency signs, so "5,000" is read as 5000 and gives "5,000.00". No
  // amount at all gives "0.00".
  const digits = String(amount ?? '').replace(/[^\d.-]/g, '')
  // The grouping looks for a decimal point after the digits, so fewer than one decimal place falls
  // back to two.
  return toNumber(digits, 0)
    .toFixed(decimals >= 1 && decimals <= 20 ? decimals : 2)
    .replace(/\B(?=(\d{3})+\.)/g, ',')
}

/** What a folded card shows of a batch. */
export const batchFacts = (batch: SoilTicketBatch): Facts => [
  { label: '土票批次', value: masked('batchCard', 'batch', batch.batch_number) },
  { label: '土票总计', value: masked('batchCard', 'total', `${orDash(batch.count)}张`) },
  { label: '已使用', value: masked('batchCard', 'used', `${batch.used_count || 0}张`) },
  { label: '车斗大小', value: `${orDash(batch.car_hopper)}方` },
]

export function moreBatchFacts(batch: SoilTicketBatch, isBoss: boolean): Facts {
  const count = toNumber(batch.count, 0)
  // A batch without tickets gets the price 0 instead of a division by zero. 5000 for 200 tickets
  // gives 25.00 each.
  const price = count ? toNumber(batch.money, 0) / count : 0
  // With 200 tickets and 50 used, 150 are waiting. For anyone but the boss, the two money entries
  // are false.
  return [
    { label: '待使用', value: masked('batchCard', 'waiting', `${count - toNumber(batch.used_count, 0)}张`) },
    isBoss && { label: '单价', value: `${price.toFixed(2)}元` },
    { label: '购票人', value: masked('batchCard', 'buyer', batch.purchaser_name) },
    isBoss && { label: '金额总计', value: [blue(moneyFormat(batch.money)), ' 元'] },
    { label: '生成时间', value: batch.create_time },
    { label: '联系电话', value: batch.mobile },
    { label: '土票说明', value: batch.ticket_remark, lines: 1 },
  ]
}

const batchNumber = (number?: string): Fact => ({
  label: '土票批次',
  value: masked('records', 'batch', number),
})

/**
 * The used code hangs on the limit for used tickets, the unused one below on the limit for codes.
 * A mask replaces the whole coloured part, so it appears as plain text.
 */
export const usedFacts = (ticket: SoilTicket, batch?: SoilTicketBatch): Facts => [
  { label: '扫码时间', value: ticket.used_time },
  batchNumber(ticket.batch_number_FK),
  {
    label: '使用票码',
    value: masked('records', 'usedCode', [blue(numberInBatch(ticket.ticket_number, batch))]),
  },
  { label: '进场管理员', value: ticket.order_related?.manage_in_name },
  { label: '土票说明', value: batch?.ticket_remark, lines: 1 },
  { label: '打印备注', value: ticket.print_remark, lines: 1 },
]

export const unusedFacts = (ticket: SoilTicket, batch?: SoilTicketBatch): Facts => [
  batchNumber(ticket.batch_number_FK),
  {
    label: '票码',
    value: masked('records', 'unusedCode', [blue(numberInBatch(ticket.ticket_number, batch))]),
  },
]

export function printFacts(print: SoilTicketPrint): Facts {
  // Both ends are converted against the same batch and joined, so that one mask hides the range as
  // a whole.
  const ends = [print.begin_ticket_id_FK, print.end_ticket_id_FK].map((end) =>
    numberInBatch(end, print.batch_fk),
  )
  return [
    { label: '打印时间', value: print.create_time },
    batchNumber(print.batch_number),
    { label: '打印票码', value: masked('records', 'printRange', ends.join(' ~ ')) },
    { label: '打印张数', value: `${orDash(print.print_count)}张` },
    { label: '打印备注', value: print.print_remark, lines: 1 },
  ]
}
