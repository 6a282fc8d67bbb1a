import type { Id } from '@/utils/loose'
import { post } from './request'

interface NewSite {
  title: string
  lng: Id
  lat: Id
  address: string
  province: string
  city: string
  area: string
  dumperCompanyId: Id
  /** The boss for whom an administrator creates it. */
  userId?: string
  isManager?: 1
}

/** Of a site, in a period. */
export interface SiteQuery {
  projectId: Id
  roleId: Id
  /** The id of the shift filter. */
  workType: string
  /** "YYYY-MM-DD" */
  startDate: string
  endDate: string
}

/** Releases by hour ("YYYY-MM-DD HH"): to the site's dumping places, and where the drivers liked. */
export interface HourlyReleases {
  assignCount?: HourCount[]
  noAssignCount?: HourCount[]
  /** The administrators on duty. */
  workManager?: { user?: { username?: string } }[]
}

export interface HourCount {
  finish_time: string
  total: Id
}

/** The user's own releases. */
export interface ReleaseTotals {
  allCount?: Id
  noAssignCount?: Id
  assignCount?: Id
  /** Cubic metres. */
  cubeCount?: Id
  /** Tons. */
  carWeightCount?: Id
}

export const siteBossApi = {
  reportAssign: post('/api/report/assign')<SiteQuery, HourlyReleases | null>,
  getProjectStatistics: post('/api/report/getProjectStatistics')<
    SiteQuery & { userId: Id; driverOutId: Id },
    ReleaseTotals | null
  >,
  createBuildingProject: post('/api/project/createBuildingProject')<NewSite, { projecId: Id }>,
  /** `config` is the whole configuration as JSON text. */
  setProjectConfig: post('/api/projectConfig/set')<{ projectId: Id; config: string }>,
}
