import type { ReleaseTemplate } from '@/api/endpoints/admin'
import type { SiteConfig } from '@/utils/config'
import { is, isOn, sameId, toNumber, type Id } from '@/utils/loose'
import type { ChoiceKey, ReleaseOrder } from './releaseOrder'

/** The fields of the exit form that a site can switch off: the setting, and what it fills in. */
const switchedFields = {
  car_company: { id: 'carCompanyId', title: 'carCompanyTitle' },
  diyContentSwitch: { id: 'customizedId', title: 'customizedTitle' },
  soil_type: { id: 'mucktypeId', title: 'mucktype' },
  slag_type: { id: 'muckplaceId', title: 'muckplace' },
  isDigger: { id: 'diggerId', title: 'diggerName' },
} as const

type SwitchedField = keyof typeof switchedFields

function fill(record: ReleaseOrder, field: SwitchedField, choice?: { id?: Id; title?: string } | null) {
  const { id, title } = switchedFields[field]
  record[id] = choice?.id
  record[title] = choice?.title
}

/** Without a dumping place the driver unloads where he likes. */
const assignPlace = (record: ReleaseOrder) => {
  record.isAssign = toNumber(record.muckplaceId, 0) ? 1 : 0
}

/** Neither a dumping place nor "自倒" holds for the truck. */
export const lacksPlace = ({ isAssign, hasLostPlace, muckplace }: ReleaseOrder) =>
  is(isAssign, -1) || Boolean(hasLostPlace && !muckplace)

export function blankSwitchedOff(record: ReleaseOrder, settings: SiteConfig['in_out']) {
  for (const field of Object.keys(switchedFields) as SwitchedField[]) {
    if (is(settings[field], 0)) fill(record, field)
  }
  assignPlace(record)
}

/** Whether the field differs from what the last release or a template has filled in. */
function isChosen(record: ReleaseOrder, key: ChoiceKey) {
  // "自倒" is a choice without an id.
  if (key === 'muckplaceId' && !isOn(record[key])) return Boolean(record.muckplace)
  return isOn(record[key]) && !sameId(record[key], record.remembered?.[key])
}

export function applyTemplate(
  record: ReleaseOrder,
  { car_company, mucktype, muckplace, digger_list, carhopper }: Partial<ReleaseTemplate>,
  settings: SiteConfig['in_out'],
  { keepsChosen = false } = {},
) {
  const choices = {
    car_company: car_company && { id: String(car_company.id), title: car_company.title },
    soil_type: mucktype,
    slag_type: muckplace,
    isDigger: digger_list && { id: digger_list.id, title: digger_list.digger_name },
  }
  const isOpen = (key: ChoiceKey) => !keepsChosen || !isChosen(record, key)
  const fields = (Object.keys(choices) as (keyof typeof choices)[]).filter(
    (field) => is(settings[field], 1) && isOpen(switchedFields[field].id),
  )
  for (const field of fields) fill(record, field, choices[field])
  const filled: ChoiceKey[] = fields.map((field) => switchedFields[field].id)
  if (isOpen('carhopper')) {
    record.carhopper = carhopper ?? 0
    filled.unshift('carhopper')
  }
  record.setByTemplate = filled
  record.remembered = { ...record.remembered, ...Object.fromEntries(filled.map((key) => [key, record[key]])) }
  assignPlace(record)
}

/** Copies an earlier release's settings, but only into the fields that are unchanged since the scan. */
export function applyRemembered(record: ReleaseOrder, earlier: Partial<ReleaseOrder>) {
  const remembered = { ...record.remembered }
  const isFree = (key: ChoiceKey) => !isOn(record[key]) && !record.setByTemplate?.includes(key)

  for (const field of ['car_company', 'soil_type', 'slag_type'] as const) {
    const { id, title } = switchedFields[field]
    // "自倒" is a choice without an id.
    if (!isFree(id) || record[title]) continue
    fill(record, field, { id: earlier[id], title: earlier[title] })
    remembered[id] = earlier[id]
  }
  if (isFree('carhopper')) record.carhopper = remembered.carhopper = earlier.carhopper ?? 0
  record.remembered = remembered
  assignPlace(record)
}
