/*
 * Compares two versions of a record by the text of their values. The display functions run over
 * fixed field lists, whose order is the order of the result, while mergeChange goes through the
 * keys of the request. Both use textOf, so they agree on what counts as a change.
 */
import type { PlaceValues } from '@/api/endpoints/common'
import type { FuelOrderValues } from '@/api/endpoints/oil'

/** A field that somebody wants to change, as both sides of the page show it. */
export interface Change {
  label?: string
  before: string
  after: string
}

type Value = number | string | undefined

interface Field<Key> {
  key: Key
  label?: string
  unit?: string
}

/**
 * Null and undefined equal an empty text, but 0 becomes '0' and stays a value.
 */
const textOf = (value: Value) => String(value ?? '')

function changed<Key extends string>(
  fields: Field<Key>[],
  before: { [key in Key]?: Value },
  after: { [key in Key]?: Value },
): Change[] {
  // An empty value becomes '-' without a unit, while 0 with ' km' gives '0 km'.
  const shown = (value: Value, unit = '') => (textOf(value) ? textOf(value) + unit : '-')
  return fields
    .filter(({ key }) => textOf(before[key]) !== textOf(after[key]))
    .map(({ key, label, unit }) => ({
      label,
      before: shown(before[key], unit),
      after: shown(after[key], unit),
    }))
}

/**
 * A field outside this list, such as lat, gets no row but is still carried by mergeChange.
 */
const placeFields: Field<keyof PlaceValues>[] = [
  { key: 'title' },
  { key: 'area' },
  { key: 'address' },
  { key: 'dumperCompanyName' },
  { key: 'dumper_company' },
  { key: 'manageCompanyName' },
]

const fuelOrderFields: Field<keyof FuelOrderValues>[] = [
  { key: 'mileage', label: '行驶里程', unit: ' km' },
  { key: 'oil_amount', label: '加油数量', unit: ' L' },
  { key: 'oil_price', label: '加油单价', unit: ' 元/L' },
  { key: 'oil_total', label: '加油合计', unit: ' 元' },
  { key: 'oilcar_sn', label: '车辆编号' },
  { key: 'urea_amount', label: '尿素数量', unit: ' kg' },
  { key: 'urea_price', label: '尿素单价', unit: ' 元/kg' },
  { key: 'urea_total', label: '尿素合计', unit: ' 元' },
  { key: 'work_time', label: '运行时间', unit: ' 小时' },
  { key: 'replenish_reason', label: '补单原因' },
  { key: 'oilcar_plate_number', label: '车牌号' },
  { key: 'remarks', label: '备注' },
]

export const placeChanges = (before: PlaceValues, after: PlaceValues) => changed(placeFields, before, after)

/** What was asked for, on the record as it is `now`: another request may have been agreed to since. */
export function mergeChange(now: PlaceValues, before: PlaceValues, after: PlaceValues): PlaceValues {
  const fields = Object.keys(after) as (keyof PlaceValues)[]
  // If the request changes only the address, a title that is newer in the record stays. Only
  // undefined counts as missing there: a null stays unless the request changes that field.
  const taken = fields.filter(
    (field) => now[field] === undefined || textOf(before[field]) !== textOf(after[field]),
  )
  return { ...now, ...Object.fromEntries(taken.map((field) => [field, after[field]])) }
}

export const fuelOrderChanges = (before: FuelOrderValues, after: FuelOrderValues) =>
  changed(fuelOrderFields, before, after)
