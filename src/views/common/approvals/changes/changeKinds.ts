/*
 * Gives each kind of place its wording, its deciding roles and its calls to the server. Values
 * pass through two renamings: read turns the server's record into PlaceValues, which can be
 * combined with a request, and send turns such values into the parameter names of the audit call.
 * A new kind therefore needs both directions to agree on the names between them.
 */
import type { ChangeDecision, ChangeRequest, PlaceValues } from '@/api/endpoints/common'
import { oilApi } from '@/api/endpoints/oil'
import { placeApi } from '@/api/endpoints/place'
import { projectApi, type SiteDetails } from '@/api/endpoints/project'
import { useCommonStore } from '@/store/common'
import { useMuckplaceStore } from '@/store/muckplace'
import { useOilStore } from '@/store/oil'
import { passData } from '@/store/passThrough'
import { useUserStore } from '@/store/user'
import { listOf, sameId, type Id } from '@/utils/loose'
import { Role } from '@/utils/roles'

export type PlaceKind = 'site' | 'fuelStation' | 'dumpingSite'

interface ChangeKind {
  /** The last words of the card's heading. */
  subject: string
  link: string
  /**
   * Gives undefined when the request carries no such place, except for a site, whose id comes from
   * the request itself.
   */
  place: (request: ChangeRequest) => { id?: Id; title?: string } | undefined
  /** The place's record as the server has it now. */
  read: (id: Id) => Promise<PlaceValues>
  /** The roles that decide. */
  deciders: number[]
  /** The answer carries the values that were asked for, whose names differ. */
  send: (decision: ChangeDecision & { projectId: Id }, values: PlaceValues) => Promise<unknown>
  /** Whether the pending requests are counted again after an answer. */
  counted: boolean
}

const readSite = passData(projectApi.getProjectInfo)
const readStation = passData(oilApi.getOilProjectInfo)
const readDumpingSites = passData(placeApi.projectList)

/** Changes of a site's, a fuel station's or a dumping site's information. */
export const changeKinds: Record<PlaceKind, ChangeKind> = {
  site: {
    subject: '工地信息',
    link: '查看工地修改详情>',
    place: ({ project_id_FK, buildingproject }) => ({ id: project_id_FK, title: buildingproject?.title }),
    // A site without a record gives an object whose fields are undefined, so mergeChange fills
    // them from the request.
    async read(projectId) {
      const record: Partial<SiteDetails> = (await readSite({ projectId })) ?? {}
      // The company object and city_path are taken out of the rest, so they go on only as
      // dumperCompanyId and cityPath.
      const { dumper_company: company, city_path: cityPath, ...site } = record
      return { ...site, cityPath, dumperCompanyId: company?.id }
    },
    deciders: [Role.siteBoss, Role.oilBoss, Role.wareBoss],
    // The store is fetched inside the function, since Pinia must be active by then. Fields written
    // after the spread win over those of the decision.
    send: (decision, { lng, dumperCompanyId }) =>
      useCommonStore().Ac_auditModifyProject({ ...decision, lng, dumperCompany: dumperCompanyId }),
    counted: true,
  },
  fuelStation: {
    subject: '油站信息',
    link: '修改详情 >',
    place: ({ oilproject }) => oilproject,
    // Spreading a missing station adds nothing, and the optional chaining leaves both renamed
    // fields undefined.
    async read(id) {
      const station = await readStation({ id })
      return { ...station, cityPath: station?.city_path, manageCompany: station?.manage_company?.id }
    },
    deciders: [Role.oilBoss],
    // The longitude is called lng among the values but lon in this call, unlike the site's.
    send: (decision, { lng, manageCompany }) =>
      useOilStore().AC_auditModifyOilProject({ ...decision, lon: lng, manageCompany }),
    counted: false,
  },
  dumpingSite: {
    subject: '渣土场信息',
    link: '修改详情 >',
    place: ({ muck_place_project }) => muck_place_project,
    // The record is searched for in the user's list, asked for as placeBoss whatever role is
    // selected. An id that is not in it gives a record with an undefined cityPath.
    async read(id) {
      const sites = await readDumpingSites({ userId: useUserStore().info.id, roleId: Role.placeBoss })
      const site = listOf(sites).find((one) => sameId(one.id, id))
      return { ...site, cityPath: site?.city_path }
    },
    deciders: [Role.placeBoss],
    // Here manageCompany is filled from dumper_company, whereas a fuel station fills it from the
    // value of the same name.
    send: (decision, { lng, dumper_company, dumper_company_id_FK }) =>
      useMuckplaceStore().AuditModifyMuckPlace({
        ...decision,
        lon: lng,
        manageCompany: dumper_company,
        dumper_company_id_FK,
      }),
    counted: false,
  },
}
