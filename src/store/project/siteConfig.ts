import type { BuildingProject, StoredSiteConfig } from '@/api/endpoints/project'
import type { SiteConfig, SiteDevice } from '@/utils/config'
import { is, listOf, sameId, toNumber, type Id } from '@/utils/loose'

const mergedGroups = ['bucket', 'camera', 'print', 'in_out', 'work', 'switch', 'printTemplate'] as const

type Group = Record<string, unknown>

const copy = <T>(value: T): T => JSON.parse(JSON.stringify(value))

const defaultSiteConfig = () => copy(window.initProjectConifg)

/** JSON stores NaN as null; such members are dropped, so that the defaults apply. */
const withoutNulls = (group?: Group) =>
  Object.fromEntries(Object.entries(group ?? {}).filter(([, value]) => value !== null))

/** A site's own settings, with the defaults for what it never set. Lists and records are taken whole. */
export function mergeSiteConfig(own: unknown): SiteConfig {
  const defaults = defaultSiteConfig()
  if (!own || typeof own !== 'object' || Array.isArray(own)) return defaults

  const site = copy(own) as Record<string, Group | undefined>
  const groups = mergedGroups.map((name) => [name, { ...defaults[name], ...withoutNulls(site[name]) }])
  const config = { ...site, ...Object.fromEntries(groups) } as SiteConfig
  config.checkedPrintData ??= {}
  if (!config.in_out.priceTonsChecked?.length) {
    config.in_out.priceTonsChecked = defaults.in_out.priceTonsChecked
  }
  if (Array.isArray(config.print.printAllot)) config.print.printAllot = {}
  return config
}

/** A number of copies, 0 included; `fallback` when the value isn't a number. */
export function copyCount<Fallback>(value: number | string | null | undefined, fallback: Fallback) {
  const count = Math.trunc(toNumber(value, -1))
  return count >= 0 ? count : fallback
}

/** How many copies the site itself has set; empty when it leaves that open. */
export const ownPrintCount = (own: unknown) =>
  copyCount((own as StoredSiteConfig | null | undefined)?.print?.printCount, '')

/** An edit for `saveSiteConfig`: the size is offered from now on. */
export const offerHopperSize =
  (size: Id) =>
  ({ in_out }: SiteConfig) => {
    if (in_out.carhopperList.some((offered) => is(offered, Number(size)))) return
    in_out.carhopperList = [...in_out.carhopperList.filter(Boolean), String(size)]
  }

export type DeviceMap = Partial<Record<SiteDevice['mode'], SiteDevice>>

export function devicesByMode({ equipConfig }: SiteConfig): DeviceMap {
  const devices = Array.isArray(equipConfig) ? equipConfig : []
  return Object.fromEntries(devices.map((device) => [device.mode, device]))
}

type SiteList = 'muckPlaceList' | 'muckTypeList' | 'inMuckPlaceList'

/** The selected site. Its configuration is complete: the defaults fill what the site never set. */
export type SelectedSite = Omit<BuildingProject, 'projectConfig'> &
  Required<Pick<BuildingProject, SiteList>> & {
    projectConfig: SiteConfig
    digger_project: unknown[]
    deviceIP: DeviceMap
  }

export const emptySite = (id: Id): SelectedSite => ({
  id,
  title: '',
  projectConfig: defaultSiteConfig(),
  muckPlaceList: [],
  muckTypeList: [],
  inMuckPlaceList: [],
  digger_project: [],
  deviceIP: {},
})

/** The server may send null for a list that is empty. */
export const withLists = (site: SelectedSite): SelectedSite => ({
  ...site,
  muckPlaceList: listOf(site.muckPlaceList),
  muckTypeList: listOf(site.muckTypeList),
  inMuckPlaceList: listOf(site.inMuckPlaceList),
})

/** For answers that must not reach a site that is selected later. */
export function whileSelected(state: { Selected: { id: Id } }) {
  const { id } = state.Selected
  return () => sameId(state.Selected.id, id)
}
