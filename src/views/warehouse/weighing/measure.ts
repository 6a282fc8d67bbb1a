import { sanitizeDecimalInput } from '@/utils/text'

const MAX = 999.99

/** What an order keeps of typed tons or cubic metres: the leading number, cut to three digits when too large. */
export function cleanMeasure(text: string) {
  const measure = sanitizeDecimalInput(parseFloat(text))
  return Number(measure) > MAX ? measure.slice(0, 3) : measure
}

/** What the field shows meanwhile: "12." and "12.0" stay, since they are on their way to 12.05. */
export const whileTyped = (text: string) =>
  /^\d*\.?\d{0,2}$/.test(text) && !(Number(text) > MAX) ? text : cleanMeasure(text)
