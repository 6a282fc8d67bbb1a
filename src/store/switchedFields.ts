/*
 * Fills or blanks the fields of the exit form according to a site's `in_out` settings. One table
 * links each setting to the id and title it governs; both entry points write these pairs through
 * `fill` and finish by deriving `isAssign` from the dumping place that is left.
 */
import type { ReleaseTemplate } from '@/api/admin'
import type { SiteConfig } from '@/utils/config'
import { is, toNumber } from '@/utils/loose'
import type { ReleaseOrder } from './releaseOrder'

type Id = number | string

/** The fields of the exit form that a site can switch off: the setting, and what it fills in. */
const switchedFields = {
  car_company: { id: 'carCompanyId', title: 'carCompanyTitle' },
  diyContentSwitch: { id: 'customizedId', title: 'customizedTitle' },
  soil_type: { id: 'mucktypeId', title: 'mucktype' },
  slag_type: { id: 'muckplaceId', title: 'muckplace' },
  isDigger: { id: 'diggerId', title: 'diggerName' },
} as const

type SwitchedField = keyof typeof switchedFields

/**
 * Writes id and title together so that they can't disagree; without a choice both become
 * undefined.
 */
function fill(record: ReleaseOrder, field: SwitchedField, choice?: { id?: Id; title?: string } | null) {
  const { id, title } = switchedFields[field]
  record[id] = choice?.id
  record[title] = choice?.title
}

/** Without a dumping place the driver unloads where he likes. */
const assignPlace = (record: ReleaseOrder) => {
  record.isAssign = toNumber(record.muckplaceId, 0) ? 1 : 0
}

export function blankSwitchedOff(record: ReleaseOrder, settings: SiteConfig['in_out']) {
  for (const field of Object.keys(switchedFields) as SwitchedField[]) {
    if (is(settings[field], 0)) fill(record, field)
  }
  // Has to follow the loop, which may just have blanked `muckplaceId`: an id of 12 gives 1, a
  // blanked one 0.
  assignPlace(record)
}

export function applyTemplate(
  record: ReleaseOrder,
  { car_company, mucktype, muckplace, digger_list, carhopper }: Partial<ReleaseTemplate>,
  settings: SiteConfig['in_out'],
) {
  // `diyContentSwitch` is not among the choices, so a template leaves the customized content as it
  // was.
  const choices = {
    car_company: car_company && { id: String(car_company.id), title: car_company.title },
    soil_type: mucktype,
    slag_type: muckplace,
    isDigger: digger_list && { id: digger_list.id, title: digger_list.digger_name },
  }
  for (const field of Object.keys(choices) as (keyof typeof choices)[]) {
    // A field that is switched on but absent from the template is blanked, not kept.
    if (is(settings[field], 1)) fill(record, field, choices[field])
  }
  record.carhopper = carhopper ?? 0
  assignPlace(record)
}
