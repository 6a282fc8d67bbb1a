import type { Id } from '@/utils/loose'
import { post } from '@/api/request'

/** The signed-in user as the server and the native app send it. */
export interface ServerUser {
  token?: string
  id?: number
  mobile?: string
  username?: string
  avatar?: string | null
  /** A list of role ids, or its JSON text. */
  roles?: number[] | string | null
  trail_switch?: number | string
}

/** The user's own settings. */
export interface AccountConfig {
  show_project_switch?: Id
  switch_oil_fee_hike?: unknown
  switch_oil_inventory?: unknown
  [setting: string]: unknown
}

/** What a boss allows the people who work for him. */
export interface Authority {
  approve?: boolean
  createProject?: boolean
  limitExportData?: boolean
  modifyNeedImg?: boolean
  allowReleaseConfig?: boolean
  limitSeeData?: boolean
  /** In days, like `limitModifyTime`. */
  limitTime?: Id
  /** -1: whoever is limited sees nothing at all. */
  not_data?: Id
  limitModify?: boolean
  limitModifyTime?: Id
  [setting: string]: unknown
}

export interface BossConfig {
  authority?: Authority
  [setting: string]: unknown
}

export interface StaffUser {
  id: number
  username?: string
  mobile?: string
  avatar?: string
}

/** Rights that a boss grants, or limits, for some of his administrators. */
export const specialRight = {
  approveAndCreate: 1,
  limitDataRange: 2,
  exportData: 3,
  dumpingSiteAdmins: 4,
  limitModifyRange: 5,
  modifyNeedsPhoto: 7,
  backOfficeRelease: 8,
} as const

export const userApi = {
  Login: post('/api/user/login')<{ mobile: string; password: string }, ServerUser>,
  userConfig: post('/api/user/getInfoByMobile')<
    { mobile: string; roleId: string },
    { config?: AccountConfig; driverSign?: unknown[] } | null
  >,
  getConfig: post('/api/user/getConfig')<
    { userId: Id; type: 'muck' | 'other'; roleId?: Id; driverOutId?: Id },
    BossConfig
  >,
  setConfig: post('/api/user/setConfig', { isCancelToken: true })<{ userId: Id; muck: object }>,
  userList: post('/api/user/userList')<{ bossId?: Id; muckPlaceId?: Id; roleId: string }, StaffUser[]>,
  setSpecialUser: post('/api/user/setSpecialUser')<{
    userId: Id
    roleId: Id
    type: number
    childIds: Id[]
  }>,
  getSpecialUser: post('/api/user/getSpecialUser')<
    { userId: Id; roleId?: Id; type?: number },
    { ids?: Id[]; users?: StaffUser[] }
  >,
  logOffUser: post('/api/user/logOffUser')<{ mobile: string }>,
}
