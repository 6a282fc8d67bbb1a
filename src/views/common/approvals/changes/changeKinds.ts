import type { ChangeDecision, ChangeRequest, PlaceValues } from '@/api/endpoints/common'
import { useCommonStore } from '@/store/common'
import { useMuckplaceStore } from '@/store/muckplace'
import { useOilStore } from '@/store/oil'
import type { Id } from '@/utils/loose'
import { Role } from '@/utils/roles'

export type PlaceKind = 'site' | 'fuelStation' | 'dumpingSite'

interface ChangeKind {
  /** The last words of the card's heading. */
  subject: string
  link: string
  place: (request: ChangeRequest) => { id?: Id; title?: string } | undefined
  /** The roles that decide. */
  deciders: number[]
  /** The answer carries the values that were asked for, whose names differ. */
  send: (decision: ChangeDecision & { projectId: Id }, values: PlaceValues) => Promise<unknown>
  /** These requests count towards the badge on the home page. */
  counted: boolean
}

/** Changes of a site's, a fuel station's or a dumping site's information. */
export const changeKinds: Record<PlaceKind, ChangeKind> = {
  site: {
    subject: '工地信息',
    link: '查看工地修改详情>',
    place: ({ project_id_FK, buildingproject }) => ({ id: project_id_FK, title: buildingproject?.title }),
    deciders: [Role.siteBoss, Role.oilBoss, Role.wareBoss],
    send: (decision, { lng, dumperCompanyId }) =>
      useCommonStore().Ac_auditModifyProject({ ...decision, lng, dumperCompany: dumperCompanyId }),
    counted: true,
  },
  fuelStation: {
    subject: '油站信息',
    link: '修改详情 >',
    place: ({ oilproject }) => oilproject,
    deciders: [Role.oilBoss],
    send: (decision, { lng, manageCompany }) =>
      useOilStore().AC_auditModifyOilProject({ ...decision, lon: lng, manageCompany }),
    counted: false,
  },
  dumpingSite: {
    subject: '渣土场信息',
    link: '修改详情 >',
    place: ({ muck_place_project }) => muck_place_project,
    deciders: [Role.placeBoss],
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
