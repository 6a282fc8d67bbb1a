import type { Switch } from './config'

/** Ids arrive as numbers or texts: compare them with `sameId`. */
export type Id = number | string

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

/** The names and members of a record that may be absent or hold gaps. */
export const entriesOf = <Member>(record: Record<string, Member> | null | undefined) =>
  Object.entries(record ?? {}).filter((entry): entry is [string, NonNullable<Member>] => Boolean(entry[1]))

/** The rows of a list that may be absent, hold gaps, or arrive as a record of rows. */
export function listOf<Row>(list: readonly Row[] | null | undefined): NonNullable<Row>[] {
  if (!list || typeof list !== 'object') return []
  const rows: Row[] = Array.isArray(list) ? list : Object.values(list)
  return rows.filter((row): row is NonNullable<Row> => row !== null && row !== undefined)
}
