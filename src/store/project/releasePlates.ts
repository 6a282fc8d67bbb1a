import { dualRead } from '@/api/dualRead'
import { projectApi } from '@/api/endpoints/project'
import { parseJson } from '@/utils/json'
import { isOn, sameId, type Id } from '@/utils/loose'
import { whileSelected } from './siteConfig'
import { useUserStore } from '@/store/user'

/** Which trucks a site may release. */
interface ReleasePlateRule {
  plateSwitch: boolean
  /** The site if the rule names it, -1 if it names others; "isKey" when it holds for every site. */
  plateProjectId: Id
  plateList: string[]
  /** The hopper size that is known of a plate goes into the release form. */
  plateNumberBind: boolean
}

const noPlateRule = (): ReleasePlateRule => ({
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

/** Part of the site store: the plate rule of the selected site. */
export const releasePlatesState = () => ({
  releaseplateConfig: noPlateRule(),
  /** The rule is in force here. */
  confirmSwitch: false,
  checkedPlate: '',
})

type Plates = ReturnType<typeof releasePlatesState> & { Selected: { id: Id } }

function setRule(this: Plates, rule?: ReleasePlateRule) {
  this.releaseplateConfig = { ...noPlateRule(), ...rule }
  this.confirmSwitch = isInForce(this.releaseplateConfig)
}

export const releasePlatesActions = {
  SET_PROJECT_PLATELIST: setRule,
  DEL_PROJECT_PLATELIST(this: Plates) {
    setRule.call(this)
  },
  Mu_Similar_License_Plate(this: Plates, plate: string) {
    this.checkedPlate = plate
  },
  getProjectReleasePlate(this: Plates, { id: projectId }: { id: Id }) {
    const { id: userId, selectedRole: roleId } = useUserStore().info
    return dualRead({
      key: `PROJECT_PLATELIST_${projectId}`,
      server: async () => {
        const reply = await projectApi.getPassPlateNumber({ roleId, userId, projectId })
        return { ...reply, data: releasePlateRule(reply.data, projectId) }
      },
      apply: (rule) => setRule.call(this, rule),
      isWanted: whileSelected(this),
    })
  },
}
