import type { ReleaseTemplate } from '@/api/endpoints/admin'
import { filterData, withoutLeadingZeros } from '@/components/form/amount'
import type { SiteConfig } from '@/utils/config'
import { is, sameId, type Id } from '@/utils/loose'

type Settings = SiteConfig['in_out']

/** A hopper size is its own id and title. */
export interface Choice {
  id: Id
  title: string
}

/** What a template sets: the site's switch that asks for it, and its name in the request. */
export const kinds = {
  place: { title: '渣土场', setting: 'slag_type', sentAs: 'muckPlaceId' },
  muck: { title: '土类型', setting: 'soil_type', sentAs: 'muckTypeId' },
  carTeam: { title: '车队', setting: 'car_company', sentAs: 'carCompanyId' },
  carhopper: { title: '方数', setting: undefined, sentAs: 'carhopper' },
  digger: { title: '挖机', setting: 'isDigger', sentAs: 'diggerId' },
} as const

export type Kind = keyof typeof kinds
const allKinds = Object.keys(kinds) as Kind[]

/** A template in the editor. */
export type Draft = { id?: Id; title: string } & Partial<Record<Kind, Choice | null>>

export const kindsAsked = (settings: Settings) =>
  allKinds.filter((kind) => {
    const { setting } = kinds[kind]
    return !setting || is(settings[setting], 1)
  })

export const volumeChoice = (size: Id): Choice => ({ id: size, title: String(size) })
export const diggerChoice = ({ id, digger_name: title }: { id: Id; digger_name: string }) => ({ id, title })

export const MAX_VOLUME = 100
export const typedVolume = (text: string) => withoutLeadingZeros(filterData(text, MAX_VOLUME))

export const draftOf = (template?: ReleaseTemplate): Draft => ({
  id: template?.id,
  title: template?.title ?? '',
  place: template?.muckplace,
  muck: template?.mucktype,
  carTeam: template?.car_company,
  carhopper: template?.carhopper ? volumeChoice(template.carhopper) : null,
  digger: template?.digger_list && diggerChoice(template.digger_list),
})

/** A saved draft as the server will list it. */
export const templateOf = ({
  id = 0,
  title,
  place,
  muck,
  carTeam,
  carhopper,
  digger,
}: Draft): ReleaseTemplate => ({
  id,
  title,
  muckplace: place,
  mucktype: muck,
  car_company: carTeam,
  carhopper: carhopper?.id ?? '',
  digger_list: digger && { id: digger.id, digger_name: digger.title },
  isOpening: 1,
})

export const isComplete = (draft: Draft, settings: Settings) =>
  draft.title.trim() !== '' && kindsAsked(settings).every((kind) => draft[kind]?.id)

export function findFault(draft: Draft, templates: ReleaseTemplate[]) {
  if (!allKinds.some((kind) => draft[kind]?.id)) return '至少需要一个配置项'
  const isTaken = templates.some(({ id, title }) => title === draft.title.trim() && !sameId(id, draft.id))
  if (isTaken) return '自动放行配置名称重复!'
}

/** Saving a template puts it in use. */
export const requestOf = (draft: Draft, settings: Settings) => ({
  id: draft.id,
  title: draft.title.trim(),
  carhopper: '',
  isOpening: 1 as const,
  ...Object.fromEntries(
    kindsAsked(settings).flatMap((kind) => (draft[kind] ? [[kinds[kind].sentAs, draft[kind].id]] : [])),
  ),
})

export const isInUse = ({ isOpening }: ReleaseTemplate) => is(isOpening, 1)

/** If several are in use, the server's last one applies, so it is listed first. */
export const inUseFirst = (templates: ReleaseTemplate[]) => [
  ...templates.filter(isInUse).reverse(),
  ...templates.filter((template) => !isInUse(template)),
]
