import type { SiteConfig } from '@/utils/config'
import type { Id } from '@/utils/loose'
import type { ReleaseTemplate } from './admin'
import type { DiggerLoading } from './order'
import { post, type PagedList } from '@/api/request'
import type { InSource, SiteDigger, SiteMuckType } from './mucktype'
import type { SiteMuckPlace } from './muckplace'

/** The parts of a site's configuration that have defaults. */
type ConfigGroup = 'printTemplate' | 'bucket' | 'camera' | 'print' | 'in_out' | 'switch' | 'work'

/** A site's configuration as the server keeps it, with whatever its boss has set. */
export type StoredSiteConfig = Omit<Partial<SiteConfig>, ConfigGroup> & {
  [Group in ConfigGroup]?: Partial<SiteConfig[Group]>
}

export interface SiteBoss {
  id: Id
  username?: string
  mobile?: string
  /** JSON text of his settings, among them `authority` and `order_type`. */
  config?: string
}

/** A construction site. */
export interface BuildingProject {
  id: Id
  title: string
  /** An empty list, or nothing, while nobody has configured the site. */
  projectConfig?: StoredSiteConfig | unknown[] | null
  create_user?: SiteBoss
  create_user_id_FK?: Id
  dumper_company?: { id?: Id; title?: string } | null
  count?: { finish?: Id } | null
  startTime?: Id | null
  lat?: Id
  lng?: Id
  /** Path of a picture. */
  logo?: string
  muckPlaceList?: SiteMuckPlace[]
  muckTypeList?: SiteMuckType[]
  inMuckPlaceList?: InSource[]
  managerDiggerList?: SiteDigger[]
  /** What automatic releases fill in. */
  quickSelect?: ReleaseTemplate[]
}

/** The site with its address, for the form that changes it. */
export interface SiteDetails extends BuildingProject {
  address?: string
  /** Province, city, area. */
  addressArr?: string[]
  city_path?: string
}

export interface Fleet {
  id: Id
  title: string
  /** 1: known to the whole system. */
  isSys?: Id
}

/** The fleets that the site has added, and those of its trucks. */
export interface FleetLists {
  car_company?: Fleet[]
  car_group?: Fleet[]
}

/** A choice of the free field that a site can add to its exit form. */
export interface CustomContent {
  id: Id
  title: string
}

/** What a home page shows of a site. */
export interface SiteCount {
  /** Released today. */
  finish?: Id
  /** Entered today. */
  in?: Id
  /** Released since the start. */
  all?: Id
  /** Hours since the start. */
  start?: Id
  place?: Id
  zidao?: Id
  /** Excavators at work and stopped, and their loadings of today. */
  onDigger?: Id
  offDigger?: Id
  today?: Id
}

/** What is known of a truck's hopper. */
export interface CarHopper {
  /** Cubic metres. */
  hopper?: Id
  /** Tons of the empty truck. */
  weight?: Id
  /** Title of the truck's fleet. */
  team?: string
}

export interface SiteInOrder {
  id: Id
  order_sn: string
  project_id_FK?: Id
  project_title?: string
  car_plate_number: string
  create_time?: string
  manage_in_name?: string
  /** Where the truck came from. */
  muckplace?: string
  mucktype?: string
  /** Tons. */
  in_weight?: Id
  /** 1 empty, 2 with residue */
  in_hopper_status?: Id
  ext_related?: { in_hopper_status?: Id }
  in_img_path?: string
  extra_img_paths?: string[]
  out_img_path?: string
  /** JSON text of an object that holds lists of picture paths. */
  img?: string
  driver_name?: string
  driver?: { username?: string }
  driver_user?: { mobile?: string }
  car_company?: string
  /** 0: still on the site. */
  is_out?: Id
  /** -1 deleted */
  status?: Id
  /** Not empty while the boss has to agree to its deletion. */
  apply_related?: unknown
  operator_history?: {
    /** 1 deleted, 2 restored */
    type?: Id
    remark?: string
    create_time?: string
    operator_user?: { username?: string }
  }[]
  digger_loading?: DiggerLoading
  jsonstr?: string
}

/** Entries from one source, or of one muck type. */
export interface InCountGroup {
  key: string
  orderCount: number
  list: { car_plate_number: string; count: number }[]
}

interface SiteListQuery {
  roleId: Id
  userId?: Id
  title?: string
  /** 0: the server may not answer from its cache. */
  isCache?: 0
  isPage?: 0 | 1
  page?: number
  pageSize?: number
  isCount?: 0 | 1
  isProjectConfig?: 1
  isMuckPlace?: 1
  isMuckType?: 1
  isInMuckPlace?: 1
  isManagerDigger?: 1
  isQuickSelect?: 1
}

interface SiteChange {
  userId: Id
  id: Id
  title: string
  lng?: Id
  lat?: Id
  address?: string
  province?: string
  city?: string
  area?: string
  cityPath?: string
  dumperCompanyId?: Id
  dumperCompanyName?: string
}

interface SitePeriod {
  projectId: Id
  startDate: string
  endDate: string
}

type InOrderQuery = Partial<SitePeriod> & {
  id?: Id
  plateNumber?: string
  status?: 1 | -1
  muckplace?: string
  mucktype?: string
  page?: number
  pageSize?: number
}

export const projectApi = {
  projectList: post('/api/project/list')<SiteListQuery, BuildingProject[] | PagedList<BuildingProject>>,
  getCarTeamList: post('/api/manager/getCarTeamList')<
    { projectId: Id; status?: 1; driverOutId?: Id },
    FleetLists
  >,
  getProjectInfo: post('/api/project/getProjectInfo')<{ projectId: Id }, SiteDetails>,
  applyUpdateProject: post('/api/project/applyUpdateProject')<SiteChange & { roleId: Id }>,
  modifyBuildingProject: post('/api/project/modifyBuildingProject')<
    SiteChange & { projectId: Id; status: 1 }
  >,
  send: post('/api/sms/send')<{ mobile: string; type: Id }>,
  verify: post('/api/sms/verify')<{ mobile: string; type: Id; code: string; getData?: 0 }>,
  /** `config` is the whole configuration as JSON text. */
  setprojectConfig: post('/api/projectConfig/set')<{ projectId: Id; config: string; driverOutId?: Id }>,
  getprojectConfig: post('/api/projectConfig/get')<{ projectId: Id }, StoredSiteConfig | null>,
  getCountByProject: post('/api/count/getCountByProject')<
    { ids: Id[]; roleId: Id; userId: Id },
    Record<Id, SiteCount>
  >,
  /** The plates that a site may release; `config` is JSON text. */
  getPassPlateNumber: post('/api/projectConfig/getPassPlateNumber')<
    { roleId: Id; userId: Id; projectId: Id },
    { config?: string | null; plate?: string[] | null }
  >,
  /** A truck waits for the answer, though nothing depends on it. */
  getCarPlateLoading: post('/api/muckplace/getCarPlateLoading', { timeout: 3000 })<{
    userId: Id
    roleId: Id
    carPlate: string
    projectId: Id
  }>,
  getCarHopper: post('/api/car/getCarHopper')<
    { bossId: Id; carPlate?: string; driverOutId?: Id },
    CarHopper[]
  >,
  getcustomizedList: post('/api/project/getCustomizedList')<{ projectId: Id }, CustomContent[]>,
  addcustomized: post('/api/project/addCustomized')<{ projectId: Id; title: string; driverOutId?: Id }>,
  /** Status -1 removes the choice. */
  editcustomized: post('/api/project/editCustomized')<{ id: Id; title?: string; status?: -1 }>,
  getCustomizedByPro: post('/api/project/getCustomizedByPro')<
    { roleId: Id; userId: Id },
    Record<Id, CustomContent[]>
  >,
  getInSourceCount: post('/api/inOrder/getInSourceCount')<SitePeriod, InCountGroup[]>,
  getInMuckTypeCount: post('/api/inOrder/getInMuckTypeCount')<SitePeriod, InCountGroup[]>,
  calendarInOrderCount: post('/api/inOrder/calendarOrderCount')<
    SitePeriod,
    { date: string; orderAmount: Id }[]
  >,
  /** One day of entries per request: pass the last reply's `nextDateTime` as `date`. */
  getInCarCountList: post('/api/inOrder/getInCarCountList')<
    { projectId: Id; date?: string; plateNumber?: string },
    { date: string; list: SiteInOrder[]; nextDateTime?: string }
  >,
  getInCarDetailsList: post('/api/inOrder/getInCarDetailsList')<InOrderQuery, SiteInOrder[]>,
  orderCount: post('/api/project/orderCount', { timeout: 3000 })<
    { projectId: Id },
    { count?: number } | null
  >,
}
