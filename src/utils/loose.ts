import type { Switch } from './config'

/** Servers, phones and stores send the same switch, id or count as a number, a text or a boolean. */
type Loose = Switch | null | undefined

const OFF = new Set<Loose>([undefined, null, false, 'false', 0, '0', '', NaN])

/** The number in a value, or `fallback` when it is absent or holds none. */
export function toNumber(value: Loose, fallback: number): number {
  if (value === null || value === undefined || String(value).trim() === '') return fallback
  const number = Number(value)
  return Number.isNaN(number) ? fallback : number
}

/** Whether a value equals n. An absent one equals nothing, not even 0. */
export const is = (value: Loose, n: number) => toNumber(value, NaN) === n

/** Whether a switch is on, whatever its value for "on" is. */
export const isOn = (value: Loose) => !OFF.has(value)

/** Whether two ids are the same one. Absent ids never are. */
export const sameId = (a: Loose, b: Loose) => (a ?? '') !== '' && String(a) === String(b)
