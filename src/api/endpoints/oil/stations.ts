/*
 * Describes the server calls that list, create, change, delete and recover fuel stations, put
 * attendants on or off duty, and read or set a station's prices. Calling `post` with a path only
 * yields a function, which the type arguments then narrow to one body and one answer; a request
 * needs a further call with that body. The answer types mirror the server's field names, while the
 * bodies mostly use camel case, so an answer can't simply be sent back as a change.
 */
import type { ChangeDecision, Contact } from '@/api/endpoints/common'
import type { RecycledGroup } from '@/api/endpoints/siteBoss'
import { post } from '@/api/request'
import type { Id } from '@/utils/loose'
import type { Asker } from './records'

/** The switches of a station's creator. */
export interface StationSwitches {
  /** 1: attendants record the orders; otherwise drivers pay with a card. */
  switch_new_old_oil?: Id
  switch_oil_inventory?: Id
  switch_oil_fee_hike?: Id
}

/**
 * Serves the single lookup, the lookup by mobile and the rows of the station list alike. Only `id`
 * and `title` can be relied on.
 */
export interface FuelStation {
  id: Id
  title: string
  /** 1: attendants see amounts of money. */
  show_price?: Id | null
  all_oil_count?: Id
  old_oil_count?: Id
  /** `config` is JSON text; the store adds it parsed. */
  create_user?: Contact & { config?: string | null; configObj?: StationSwitches }
  area?: string
  city_path?: string
  address?: string
  manage_company?: { id: Id; title: string } | null
}

/**
 * Even `oilproject` is optional, so a row must be checked for its station before the title is
 * read.
 */
export interface OilStationRow {
  /** 3: the attendant is on duty here. */
  work_status?: Id
  /** 3: at work. With card orders; the next two without. */
  project_status?: Id
  project_time?: string
  old_project_status?: Id
  old_project_time?: string
  /** 2: stopped */
  status?: Id
  today_oil_count?: Id
  project_id_FK?: Id
  oilproject?: FuelStation
}

export interface StationFields {
  userId: Id
  title: string
  address: string
  lon: Id
  lat: Id
  province: string
  city: string
  area: string
  manageCompany?: Id
  manageCompanyId?: Id
  showPrice?: Id
}

/**
 * A change carries the full set of station fields, not just the edited ones. `projectId` is
 * optional, so the compiler won't notice when it is left out.
 */
type StationChange = StationFields & { projectId?: Id; cityPath?: string }

export interface FeeHikeSetting {
  id: Id
  title?: string
  fee_hike?: { title?: string; listing_price?: Id; deal_price?: Id; external_price?: Id } | null
}

/**
 * The flat counterpart of `fee_hike` in `FeeHikeSetting`: `deal_price` there becomes `dealPrice`
 * here. That object may be null, yet `dealPrice` and `externalPrice` are required, so a form needs
 * values of its own for them.
 */
export interface FeeHikeChange {
  oilProjectId: Id
  listingPrice?: Id
  externalPrice: Id
  dealPrice: Id
  /** The product's name. */
  title: string
}

type Duty = Asker & { projectId?: Id }

/**
 * `oilApi` spreads this object last, so a key that another group also uses would silently replace
 * that group's call.
 */
export const stationsApi = {
  getOilProjectList: post('/oilapi/oilorder/oilProjectList')<Asker, OilStationRow[] | null>,
  getOilProjectInfo: post('/oilapi/OilProject/getOilProjectInfo')<{ id?: Id }, FuelStation | null>,
  getOilProjectListByOwnMobile: post('/oilapi/OilProject/getOilProjectListByOwnMobile')<
    { mobile: string; userId: Id },
    { username?: string; oilproject?: FuelStation[] | null } | null
  >,
  oilWhiteMembers: post('/oilapi/OilProject/checkOilUserWhite')<
    { roleId: Id },
    { isOilUserWhite?: Id | boolean } | null
  >,
  createOilProject: post('/oilapi/OilProject/createOilProject')<
    StationFields & { status: Id; stockNumber: Id }
  >,
  modifyOilProject: post('/oilapi/OilProject/modifyOilProject')<StationChange>,
  managerModifyOilProject: post('/oilapi/OilProject/managerModifyOilProject')<StationChange & Asker>,
  deleteOilProject: post('/oilapi/OilProject/deleteOilProject')<{ userId: Id; id?: Id }>,
  recoverOilProject: post('/oilapi/OilProject/recoverOilProject')<{ id: Id }>,
  oilAdminWork: post('/oilapi/OilProject/managerGoToWork')<Duty>,
  oilAdminOffWork: post('/oilapi/OilProject/managerGoOffWork')<Duty>,
  /** `work_status` 3: on duty */
  getRoleListByProjectId: post('/oilapi/OilProject/getRoleListByProjectId')<
    { userId: Id; projectId?: Id; checkRoleId: Id },
    (Contact & { id: Id; work_status?: Id })[] | null
  >,
  addUserToOilProject: post('/api/user/addUserToOilProject')<{
    mobile: string
    name: string
    roleId: string
    projectId: Id
  }>,
  deleteOilList: post('/oilapi/OilProject/deleteList')<{ userId: Id }, RecycledGroup[] | null>,
  /** `ids` are joined by ",". */
  batchRecoverOilProject: post('/oilapi/OilProject/batchRecoverOilProject', { isCancelToken: true })<{
    /**
     * Ids 4 and 9 go as "4,9", not as an array.
     */
    ids: string
  }>,
  delOilprojectMap: post('/oilapi/OilProject/delOilprojectMap')<{ manager_id: Id; oilproject_id_FK: Id }>,
  auditModifyOilProject: post('/oilapi/OilProject/auditModifyOilProject')<
    ChangeDecision & { lon?: Id; manageCompany?: Id }
  >,

  getSettingFeeHikeLists: post('/oilapi/oilorder/getSettingFeeHikeLists')<Asker, FeeHikeSetting[] | null>,
  setFeeHike: post('/oilapi/oilorder/setFeeHike')<Asker & { data: FeeHikeChange[] }>,
  updateUser: post('/api/user/updateUser')<{ mobile: string; config: StationSwitches | string }>,
}
