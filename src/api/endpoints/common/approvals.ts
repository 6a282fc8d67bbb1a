import { post } from '@/api/request'
import type { Id } from '@/utils/loose'
import type { Company } from './companies'
import type { Contact, Titled } from './records'

/** What waits for the user's decision at a place; `all` counts everything in a role. */
export interface PendingCount {
  all?: Id
  info?: Id
  approval?: Id
  order_update?: Id
  truckPendingCount?: Id
}

/** All of a role, and by the id of each place. */
export type RolePendingCount = PendingCount & Record<number, PendingCount>

/** Somebody asks for a role under a boss or at a place. */
export interface JoinApplication {
  id: Id
  /** 0 and 1 waiting, 2 agreed, 3 refused, 4 in review, 5 expired */
  status?: Id
  user?: Contact
  user_related?: Contact
  /** The role applied for. */
  user_role?: Titled
  userrole_id_FK?: Id
  /** Who decides, in turn. */
  approval_step?: { user?: Contact }[]
  building_project?: Titled | null
  oil_project?: Titled | null
  material_project?: Titled | null
  muck_place?: (Titled & { user?: Contact }) | null
  building_project_new?: Titled[]
  /** 0 without a site. */
  project_id_FK?: Id
  notes?: string
  create_time?: string
  /** Where it was made: "app", "web", "userback" or the back office. */
  from?: string
}

/** What can be changed about a site, a fuel station or a dumping site. */
export interface PlaceValues {
  title?: string
  area?: string
  address?: string
  cityPath?: string
  lng?: Id
  lat?: Id
  /** Only for a site. */
  dumperCompanyId?: Id
  dumperCompanyName?: string
  /** Only for a fuel station. */
  manageCompany?: Id
  manageCompanyName?: string
  /** Only for a dumping site. */
  dumper_company?: string
  dumper_company_id_FK?: Id
}

/** An administrator asks to change what is known of his place. */
export interface ChangeRequest {
  id: Id
  /** 0 waiting, 2 agreed, 3 refused, 4 expired */
  status?: Id
  user?: Contact
  auditor?: Contact
  create_time?: string
  project_id_FK?: Id
  buildingproject?: Titled
  oilproject?: Titled
  muck_place_project?: Titled
  detail?: { before?: PlaceValues; after?: PlaceValues }
  /** The place as it would be. */
  info?: PlaceValues
}

/** Whom an applicant found by a mobile number, and where he may apply. */
export interface BossWithPlaces {
  username?: string
  buildingproject?: { id: Id; title: string }[]
  /** 0: the applicant chooses the sites. */
  show_project_switch?: Id
}

interface Decision {
  userId: Id
  roleId: Id
  approvalId: Id
  /** 2 agrees, 3 refuses. */
  approvalStatus: 2 | 3
  remark: string
}

/** The boss's answer to a change request, with the values that were asked for. */
export interface ChangeDecision {
  /** 2 agrees, 3 refuses. */
  status: 2 | 3
  /** The id of the request. */
  id: Id
  userId: Id
  projectId?: Id
  title?: string
  lat?: Id
  cityPath?: string
  address?: string
}

interface PendingQuery {
  userId: Id
  roleId: Id
  projectId?: Id
  isDispose: 0
}

export const approvalsApi = {
  /** The sites of the boss with that number; status -1 when nobody has it. */
  getListByOwnMobile: post('/api/project/getListByOwnMobile')<
    { mobile: string; roleId: string },
    BossWithPlaces | null
  >,
  apply: post('/api/approval/apply')<{
    mobile: string
    userId: Id
    remark?: string
    /** Sites joined by ","; empty without any. */
    projectId?: Id
    /** 2 follows an invitation. */
    approvalSource: 1 | 2
    roleId: Id
    driverApplyProject?: 1
  }>,
  applylist: post('/api/approval/list_new')<PendingQuery, JoinApplication[]>,
  listByUser: post('/api/approval/listByUserNew')<PendingQuery, JoinApplication[]>,
  applyaudit: post('/api/approval/audit')<Decision>,
  /** `projectIds` joined by ","; empty on a refusal. */
  bossCheckProjectAudit: post('/api/approval/bossCheckProjectAudit')<Decision & { projectIds: string }>,
  getProjectByApproval: post('/api/approval/getProjectByApproval')<
    { bossId: Id; managerId: Id; title: string; managerRoleId: Id },
    Company[]
  >,
  /** `projectType`: 1 site, 2 fuel station, 4 dumping site. */
  getInfoList: post('/api/approval/getInfoList')<PendingQuery & { projectType?: 1 | 2 | 4 }, ChangeRequest[]>,
  /** `projectType`: 1 site, 2 fuel station, 3 dumping site. */
  getInfoListByUser: post('/api/approval/getInfoListByUser')<
    PendingQuery & { projectType: 1 | 2 | 3 },
    ChangeRequest[]
  >,
  getAuditInfo: post('/api/approval/getAuditInfo')<{ userId: Id; id: Id }, ChangeRequest | null>,
  auditModifyProject: post('/api/project/auditModifyProject')<
    ChangeDecision & { lng?: Id; dumperCompany?: Id }
  >,
  getPendingList: post('/api/approval/getPendingList')<object>,
  /** `detail` is keyed by role and then, for most roles, by place. */
  getPendingCount: post('/api/approval/getPendingCountNew')<
    { userId: Id; roleId: Id },
    { detail?: Record<Id, RolePendingCount> } | null
  >,
}
