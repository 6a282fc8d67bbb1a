import { is, toNumber, type Id } from './loose.ts'

/** Whether a truck brings material to a yard or takes some away. */
export type Direction = 'in' | 'out'

/** How requests, queries and tickets name the directions. */
export const directionCodes = { in: 1, out: 2 } as const

export const directionOf = (code?: Id): Direction => (is(code, 1) ? 'in' : 'out')

export const directionNames = { in: '入料', out: '出料' }

/** What a yard's order is measured in. */
export const Unit = { tonnes: 1, cubicMetres: 2, none: 3 } as const

export const unitNames: Record<Id, string> = { 1: '吨', 2: '方', 3: '无计量' }

/** Tonnes with two decimals, in both directions; nothing before both weighings are made. */
export function netWeight(loaded?: Id | null, empty?: Id | null) {
  const [gross, tare] = [toNumber(loaded, 0), toNumber(empty, 0)]
  return gross > 0 && tare > 0 ? (gross - tare).toFixed(2) : undefined
}
