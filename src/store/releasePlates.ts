import { parseJson } from '@/utils/json'
import { isOn, sameId } from '@/utils/loose'

type Id = number | string

/** Which trucks a site may release. */
export interface ReleasePlateRule {
  plateSwitch: boolean
  /** The site if the rule names it, -1 if it names others; "isKey" when it holds for every site. */
  plateProjectId: Id
  plateList: string[]
  /** The hopper size that is known of a plate goes into the release form. */
  plateNumberBind: boolean
}

export const noPlateRule = (): ReleasePlateRule => ({
  plateSwitch: false,
  plateProjectId: 'all',
  plateList: [],
  plateNumberBind: true,
})

interface PlateConfig {
  releasePlateSwitch?: Id | boolean
  releasePlateProject?: Id[]
  plateNumberBind?: Id | boolean
}

function resolvePlateProject(config: PlateConfig | null, siteId: Id): Id {
  if (!config) return 'all'
  if (!('releasePlateProject' in config)) return 'isKey'
  const sites = config.releasePlateProject
  return (Array.isArray(sites) && sites.find((id) => sameId(id, siteId))) || -1
}

/** The rule for a site, from what the server keeps for all sites of its boss. */
export function releasePlateRule(
  reply: { config?: string | null; plate?: string[] | null } | null,
  siteId: Id,
): ReleasePlateRule {
  const parsed = parseJson<unknown>(reply?.config || '{}', null)
  const config = typeof parsed === 'object' ? (parsed as PlateConfig | null) : null
  return {
    plateSwitch: isOn(config?.releasePlateSwitch),
    plateProjectId: resolvePlateProject(config, siteId),
    plateList: reply?.plate ?? [],
    plateNumberBind: isOn(config?.plateNumberBind ?? true),
  }
}

export const isInForce = ({ plateSwitch, plateProjectId }: ReleasePlateRule) =>
  plateSwitch && plateProjectId !== 'all' && plateProjectId !== -1
