/*
 * Checks a request to print part of a batch, fetches the tickets in that range and prints them.
 * `printFault` returns the first fault as text, or nothing when the order can go on to
 * `printData`. That one compares the size of the range with what came back, and asks before it
 * prints fewer.
 */
import type { SoilTicketBatch } from '@/api/endpoints/place'
import { askQuestion } from '@/components/sheets/question'
import { printControl } from '@/print/otherTickets/soilTicket'
import { usePlaceStore } from '@/store/place'
import { usePlaceBossStore } from '@/store/placeBoss'
import { listOf, toNumber } from '@/utils/loose'
import { hasNoEmoji } from '@/utils/text'

/** What the boss wants printed of a batch. */
export interface PrintOrder {
  start: string
  end: string
  copies: '1' | '2'
  remark: string
}

export function printFault({ start, end, remark }: PrintOrder, { count }: SoilTicketBatch) {
  // Converted first, because as text "9" would come after "100". The last number equal to the
  // batch's count is still inside.
  const isOutside = (number: string) => Number(number) <= 0 || Number(number) > toNumber(count, 0)
  if (!start || !end) return '打印的起始或结束票码不能为空'
  if (isOutside(start) || isOutside(end)) return '打印的票码范围不在该批次的票码范围内'
  if (!hasNoEmoji(remark)) return '打印备注不能存在特殊符号或者表情，请正确填写'
}

const warn = (text: string) => askQuestion({ title: '打印提示', text: [{ text, colour: 'bad' }] })

/** Resolves once the range's unused tickets are fetched; they are printed afterwards. */
export async function printData({ start, end, copies, remark }: PrintOrder, batch: SoilTicketBatch) {
  const site = usePlaceStore().project
  const query = { printRemark: remark, batchNumber: batch.batch_number }
  const tickets = listOf(
    await usePlaceBossStore().AC_Place_getByBatchNumber({ ...query, ticketNumber: [start, end] }),
  )
  // Both ends count: 5 to 10 is six tickets, so four fetched means two are skipped.
  const skipped = Number(end) - Number(start) + 1 - tickets.length
  const print = () => printControl(tickets, site, copies === '2')

  if (!tickets.length) void warn('该票码范围的土票已全部被使用，无法打印')
  else if (skipped <= 0) print()
  else
    void warn(`该票码范围的土票已有${skipped}张被使用，\n将不再打印，是否继续？`).then(
      (goesOn) => goesOn && print(),
    )
}
