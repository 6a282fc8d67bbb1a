import type { ReleaseTemplate } from '@/api/endpoints/admin'
import type { SiteConfig } from '@/utils/config'
import { is, toNumber, type Id } from '@/utils/loose'
import { isReleased, type ReleaseOrder } from './releaseOrder'

/**
 * Who fills in the choices of a new order, the weakest first: the last release, the register of all cars, a
 * quick-release template, the site's own binding of the truck, the guard. Nobody replaces a stronger one's choice.
 */
const fillers = ['memory', 'register', 'template', 'lookup', 'guard'] as const
export type Filler = (typeof fillers)[number]

/** Where the order keeps each choice. All but the hopper can be switched off by the setting of that name. */
const places = {
  carhopper: { id: 'carhopper', title: undefined },
  car_company: { id: 'carCompanyId', title: 'carCompanyTitle' },
  diyContentSwitch: { id: 'customizedId', title: 'customizedTitle' },
  soil_type: { id: 'mucktypeId', title: 'mucktype' },
  slag_type: { id: 'muckplaceId', title: 'muckplace' },
  isDigger: { id: 'diggerId', title: 'diggerName' },
} as const

export type ChoiceName = keyof typeof places
type Settings = SiteConfig['in_out']
type Choice = { id?: Id; title?: string } | null

const isSwitchedOff = (name: ChoiceName, settings: Settings) => name !== 'carhopper' && is(settings[name], 0)

function write(record: ReleaseOrder, name: ChoiceName, choice?: Choice) {
  const { id, title } = places[name]
  Object.assign(record, { [id]: choice?.id, ...(title && { [title]: choice?.title }) })
  // Without a dumping place the driver unloads where he likes.
  if (name === 'slag_type') record.isAssign = toNumber(record.muckplaceId, 0) ? 1 : 0
}

/** Makes a choice, and tells whether that was possible. */
export function fillIn(record: ReleaseOrder, name: ChoiceName, by: Filler, choice?: Choice) {
  // What has been released changes only by hand.
  const holder = isReleased(record) ? 'guard' : record.filledBy?.[name]
  if (holder && fillers.indexOf(holder) > fillers.indexOf(by)) return false
  write(record, name, choice)
  // What is emptied is open to everybody again.
  record.filledBy = { ...record.filledBy, [name]: choice?.title === '' ? undefined : by }
  return true
}

/** Empties what the site doesn't ask for. Only for a new record: later it may hold what was found or chosen. */
export function blankSwitchedOff(record: ReleaseOrder, settings: Settings) {
  for (const name of Object.keys(places) as ChoiceName[])
    if (isSwitchedOff(name, settings)) write(record, name)
}

/** What a template leaves open replaces only what the last release or an earlier template has filled in. */
export function applyTemplate(record: ReleaseOrder, template: Partial<ReleaseTemplate>, settings: Settings) {
  for (const name of Object.keys(places) as ChoiceName[])
    if (record.filledBy?.[name] === 'template') record.filledBy[name] = 'memory'
  const { car_company, mucktype, muckplace, digger_list, carhopper } = template
  const choices = {
    car_company: car_company && { id: String(car_company.id), title: car_company.title },
    soil_type: mucktype,
    slag_type: muckplace,
    isDigger: digger_list && { id: digger_list.id, title: digger_list.digger_name },
  }
  const size = toNumber(carhopper, 0)
  fillIn(record, 'carhopper', size ? 'template' : 'memory', { id: size && carhopper })
  for (const name of Object.keys(choices) as (keyof typeof choices)[])
    if (is(settings[name], 1)) fillIn(record, name, choices[name] ? 'template' : 'memory', choices[name])
}

/** Takes over from an earlier release what it holds, the site asks for and nobody has filled in yet. */
export function applyRemembered(record: ReleaseOrder, earlier: Partial<ReleaseOrder>, settings: Settings) {
  for (const name of ['carhopper', 'car_company', 'soil_type', 'slag_type'] as const) {
    const { id, title } = places[name]
    if (isSwitchedOff(name, settings) || record.filledBy?.[name] || earlier[id] === undefined) continue
    fillIn(record, name, 'memory', { id: earlier[id], title: title && earlier[title] })
  }
}

/** Neither a dumping place nor "自倒" holds for the truck. */
export const lacksPlace = ({ isAssign, hasLostPlace, muckplace }: ReleaseOrder) =>
  is(isAssign, -1) || Boolean(hasLostPlace && !muckplace)
