import { sanitizeDecimalInput } from '@/utils/text'

const MAX = 999.99

/** What an order keeps of typed tons or cubic metres: the leading number, cut to three digits when too large. */
export function cleanMeasure(text: string) {
  const measure = sanitizeDecimalInput(parseFloat(text))
  return Number(measure) > MAX ? measure.slice(0, 3) : measure
}

/** What the field shows while typing: "12." and "12.0" stay, so that 12.05 can be typed. */
export const whileTyped = (text: string) =>
  /^\d*\.?\d{0,2}$/.test(text) && !(Number(text) > MAX) ? text : cleanMeasure(text)
