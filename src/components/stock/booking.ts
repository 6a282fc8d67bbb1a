import { cleanText } from '@/utils/text'

export type Direction = 'in' | 'out'
export type RecordsTab = 'all' | Direction

export const recordsTabs: { name: RecordsTab; title: string }[] = [
  { name: 'all', title: '全部记录' },
  { name: 'in', title: '入库记录' },
  { name: 'out', title: '出库记录' },
]

export const directionWords = { in: '入库', out: '出库' }

/** Stock that is put in or taken out by hand. */
export interface Booking {
  direction: Direction
  /** As it was typed. */
  amount: string
  remark: string
}

export const cutAmount = (typed: string) => (Number(typed) > 99999999.99 ? typed.slice(0, 8) : typed)

/** `noun` is what the message on decimals calls the amount: "油量". */
export function amountRefusal({ direction, amount }: Booking, noun: string) {
  const word = directionWords[direction]
  if (!amount) return `${word}量不能为空`
  if (!/^\d+(\.\d*)?$/.test(amount)) return `请输入正确的${word}量`
  if (/\.\d{3}/.test(amount)) return `${word}${noun}最多支持两位小数`
  return Number(amount) === 0 ? `${word}不能为0` : undefined
}

export const bookingOf = (direction: Direction, amount: string, remark: string): Booking => ({
  direction,
  amount: amount.trim(),
  remark: cleanText(remark),
})
