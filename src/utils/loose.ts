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

/** Values added up; one that holds no number counts as 0. */
export const sum = (values: readonly Loose[]) =>
  values.reduce<number>((all, one) => all + toNumber(one, 0), 0)

/** Like `sum`, for one field of some rows. */
export const sumOf = <Field extends string>(rows: readonly { [key in Field]?: Loose }[], field: Field) =>
  sum(rows.map((row) => row[field]))

/** Whether a value equals n. An absent one equals nothing, not even 0. */
export const is = (value: Loose, n: number) => toNumber(value, NaN) === n

/** Whether a switch is on, whatever its value for "on" is. */
export const isOn = (value: Loose) => !OFF.has(value)

/** Whether two ids are the same one. Absent ids never are. */
export const sameId = (a: Loose, b: Loose) => (a ?? '') !== '' && String(a) === String(b)

/** The entries of a record that may be absent; null members are left out. */
export const entriesOf = <Member>(record: Record<string, Member> | null | undefined) =>
  Object.entries(record ?? {}).filter((entry): entry is [string, NonNullable<Member>] => Boolean(entry[1]))

/** A list as an array without null rows, even when it is absent or arrives as a record of rows. */
export function listOf<Row>(list: readonly Row[] | null | undefined): NonNullable<Row>[] {
  if (!list || typeof list !== 'object') return []
  const rows: Row[] = Array.isArray(list) ? list : Object.values(list)
  return rows.filter((row): row is NonNullable<Row> => row !== null && row !== undefined)
}

/** Each row once, by its id: rows that are added while pages are read move others to the next page. */
export function eachOnce<Row>(rows: Row[]): Row[] {
  const idOf = (row: Row) => (row as { id?: Id }).id
  return [...new Map(rows.map((row) => [isOn(idOf(row)) ? String(idOf(row)) : row, row])).values()]
}
