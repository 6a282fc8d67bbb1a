import { sanitizeDecimalInput } from '@/utils/text'

/** What a field keeps of an amount while it is typed: two decimals, and no more than `max`. */
export function filterData(text: string, max: number) {
  const amount = sanitizeDecimalInput(text)
  return Number(amount) > max ? String(max) : amount
}

/** "007" → "7"; "0" and "0.5" stay. */
export const withoutLeadingZeros = (text: string) => text.replace(/^0+(?=\d)/, '')
