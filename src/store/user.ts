/*
 * Keeps the signed-in user with his chosen role, duty and settings, and mirrors them in
 * localStorage so that a reload starts from the last known state. Login, the phone's answers and
 * the browser's stored record all pass through `SET_INFO`, which fills in defaults, persists the
 * user and loads the duty and settings of a different one. `GetInfo` lets the phone confirm or
 * replace the stored user; two counters outside the store settle which of several overlapping
 * answers counts.
 */
import { defineStore } from 'pinia'
import { ask, insist, isUnanswered, jsbridge, succeeded, type BridgeReply } from '@/api/jsbridge'
import { goToLogin, loginExpired } from '@/api/session'
import { userApi, type AccountConfig, type ServerUser } from '@/api/endpoints/user'
import { parseJson } from '@/utils/json'
import { USER_CONFIG } from '@/utils/local_key'
import { sameId, toNumber, type Id } from '@/utils/loose'
import { roleValue, userValue } from '@/utils/ownValue'
import { isRole, Role, roleInfo } from '@/utils/roles'
import { passThrough } from './passThrough'

export interface UserInfo {
  token: string
  id: number
  mobile: string
  name: string
  avatar: string
  roles: number[]
  selectedRole: number
  trail_switch?: number | string
}

export interface Working {
  projectId?: Id
  worktime?: string
}

const storedInteger = (key: string) => Math.trunc(toNumber(localStorage.getItem(key), 0))

/**
 * Accepts a list or its JSON text; anything that doesn't end up as a list gives an empty one.
 */
function roleList(roles: ServerUser['roles']): number[] {
  const list = typeof roles === 'string' ? parseJson<unknown>(roles, []) : roles
  return Array.isArray(list) ? list : []
}

type StoredUser = ServerUser & { name?: string }

const storedUser = () => parseJson<StoredUser | null>(localStorage.getItem('userinfo'), null)

/**
 * The separate keys step in where the record has no token or id. `selectedRole` comes from its own
 * key alone, since the record is written without it.
 */
function getPersistedUserInfo(): UserInfo {
  const stored = storedUser() ?? {}
  return {
    token: stored.token || localStorage.getItem('TOKEN') || '',
    id: stored.id || storedInteger('USER_ID'),
    mobile: stored.mobile ?? '',
    name: stored.username || stored.name || '',
    avatar: stored.avatar ?? '',
    roles: roleList(stored.roles),
    selectedRole: storedInteger('selectedRole'),
    trail_switch: stored.trail_switch,
  }
}

/** Keeps members of the stored record that this version doesn't know. */
function persistUserInfo({ token, id, mobile, name, roles, trail_switch, avatar }: UserInfo) {
  const stored = storedUser() ?? {}
  const username = name || stored.username || ''
  // The name is stored as `username`, the server's key, because `GetInfo` hands this record back
  // to `SET_INFO` as if the server had sent it.
  const record = { ...stored, token, id, mobile, username, roles, trail_switch, avatar }
  localStorage.setItem('userinfo', JSON.stringify(record))
}

function persistTrackSwitch(value: ServerUser['trail_switch']) {
  // 0 is a known value and is stored; -1 stands for a missing or unreadable one, which removes
  // both keys. `hasTrailSwitch` is thus present exactly when `trail_switch` is.
  const known = toNumber(value, -1) >= 0
  if (known) {
    localStorage.setItem('trail_switch', String(value))
    localStorage.setItem('hasTrailSwitch', '1')
  } else {
    localStorage.removeItem('trail_switch')
    localStorage.removeItem('hasTrailSwitch')
  }
}

/**
 * The user's id is part of the key: user 7 has `work7`, so users of one phone don't share a duty.
 */
const dutyOf = (userId: Id) => roleValue(`work${userId}`)
const storedDuty = (userId: Id) => parseJson<Working>(dutyOf(userId).get(), { projectId: 0, worktime: '' })

const config = userValue(USER_CONFIG)
const storedConfig = () => parseJson<AccountConfig>(config.get(), {})

/** The phone is asked for its user again and again. An answer counts unless a later one, or a sign-out, has. */
let lastQuestion = 0
let lastAnswered = 0

export const useUserStore = defineStore('user', {
  state: () => ({
    info: getPersistedUserInfo(),
    /** The phone has confirmed the user since the page loaded; until then the stored one may be outdated. */
    isConfirmed: false,
    roleInfo,
    /** The site where the user has gone to work in his role, and since when. */
    working: storedDuty(getPersistedUserInfo().id),
    config: storedConfig(),
    /** "carDriver" while a truck driver acts for a site. */
    pageFromType: localStorage.getItem('pageFromType') ?? '',
    /** Order lists hide the modify button of orders older than `limitModifyTime` days. */
    hiddentModifyBtn: false,
    limitModifyTime: 0,
  }),

  getters: {
    /** Whether the user has chosen one of these roles. */
    actsAs:
      ({ info }) =>
      (...roles: Role[]) =>
        isRole(info.selectedRole, ...roles),
  },

  actions: {
    SET_INFO(user: ServerUser) {
      // Compared before `info` is replaced below; afterwards the ids would be equal.
      const isAnother = !sameId(user.id, this.info.id)
      if (user.token !== this.info.token) loginExpired.value = false
      // The server's record replaces everything except `selectedRole`, which is chosen on this
      // device and carried over.
      this.info = {
        id: user.id ?? 0,
        mobile: user.mobile ?? '',
        token: user.token ?? '',
        name: user.username ?? '',
        avatar: user.avatar || '',
        trail_switch: user.trail_switch,
        roles: roleList(user.roles),
        selectedRole: this.info.selectedRole,
      }
      persistTrackSwitch(user.trail_switch)
      if (user.token) localStorage.setItem('TOKEN', user.token)
      if (user.id) localStorage.setItem('USER_ID', String(user.id))
      persistUserInfo(this.info)
      // Comes last because `storedDuty` needs the new id. For the same user nothing is reloaded,
      // so his current duty and settings stay.
      if (isAnother) Object.assign(this, { working: storedDuty(this.info.id), config: storedConfig() })
    },
    // Empty values count as not given, so a patch can change a field but not blank it. `name` wins
    // over `username`.
    PATCH_INFO(patch: { avatar?: string; username?: string; name?: string; mobile?: string }) {
      this.info.avatar = patch.avatar || this.info.avatar
      this.info.name = patch.name || patch.username || this.info.name
      this.info.mobile = patch.mobile || this.info.mobile
      persistUserInfo(this.info)
    },
    CLEAR_INFO() {
      for (const key of ['TOKEN', 'USER_ID', 'userinfo']) localStorage.removeItem(key)
      // Read again once the keys are gone, which gives a blank user who still has the stored role.
      this.info = getPersistedUserInfo()
      this.isConfirmed = false
      // Takes a number that no question has. If 3 was the last question, both counters become 4:
      // answers to 1 to 3 are ignored, and the next question is 5.
      lastAnswered = ++lastQuestion
    },
    // Changes the state only; `ToWork` also stores the duty. `SET_SELECTED_ROLE` and
    // `SetSelectRole` divide the work in the same way.
    TO_WORK({ projectId, worktime }: Working) {
      this.working = { projectId, worktime }
    },
    SET_SELECTED_ROLE(role: number) {
      this.info.selectedRole = role
    },
    set_fromPageType(type: string) {
      this.pageFromType = type
    },
    SET_MODIFY_BTN({ bool, limitModifyTime }: { bool: boolean; limitModifyTime: number }) {
      this.hiddentModifyBtn = bool
      this.limitModifyTime = limitModifyTime
    },
    mu_set_user_config(settings: AccountConfig) {
      this.config = settings
      config.set(JSON.stringify(settings))
    },

    async login(credentials: { mobile: string; password: string }) {
      const reply = await userApi.Login(credentials)
      // Thrown before anything is cleared, so a failed login leaves the stored data untouched.
      if (reply.status !== 0) throw reply
      // Removes all of the previous user's data.
      localStorage.clear()
      // Must follow the clearing, which would otherwise delete the new user's keys, and which also
      // keeps the old record from being merged into his.
      this.SET_INFO(reply.data)
      return reply
    },
    /** The native app knows who is signed in; a browser only what it stored itself. */
    async GetInfo({ silent = false } = {}): Promise<ServerUser> {
      if (!window.trv_app) {
        const stored = storedUser()
        if (!stored) throw new Error('登陆失败')
        this.SET_INFO(stored)
        return stored
      }
      const question = ++lastQuestion
      const take = (reply: BridgeReply<ServerUser> | null) => {
        // If question 2 is answered before question 1, the answer to 1 is dropped. Equal numbers
        // pass, so one question may be answered more than once.
        if (question < lastAnswered) return
        lastAnswered = question
        // A refusal counts as an answer too: it withdraws the confirmation but leaves `info` as it
        // is.
        this.isConfirmed = succeeded(reply)
        if (reply && this.isConfirmed) this.SET_INFO(reply.data)
      }
      const reply = await (this.isConfirmed ? ask : insist)(jsbridge.GetApplyTokenInfo, {}, take)
      // Silence is no answer: it neither moves `lastAnswered` nor withdraws an earlier
      // confirmation.
      if (!isUnanswered(reply)) take(reply)
      // Returns the stored record instead of this reply, which may have been passed over for a
      // newer one. After silence, a user confirmed earlier still serves.
      const known = this.isConfirmed && storedUser()
      if (known) return known
      // Only a call that was answered goes on to the login page; silence rejects with the reply
      // itself.
      if (isUnanswered(reply)) throw reply
      if (!silent) goToLogin()
      throw new Error('获取用户信息失败')
    },
    async AC_getUserConfig(query: { mobile: string; roleId: string }) {
      const reply = await userApi.userConfig(query)
      if (reply.status !== 0) throw reply
      // An answer without settings replaces the old ones with an empty object, in the state and in
      // storage.
      this.mu_set_user_config(reply.data?.config ?? {})
      return reply
    },
    async ToWork(working: Working) {
      dutyOf(this.info.id).set(JSON.stringify(working))
      this.TO_WORK(working)
      return working
    },
    async SetSelectRole(role: number) {
      const pageFromType = role === Role.driver ? 'carDriver' : ''
      localStorage.setItem('selectedRole', String(role))
      localStorage.setItem('pageFromType', pageFromType)
      this.set_fromPageType(pageFromType)
      this.SET_SELECTED_ROLE(role)
      // The duty belongs to the role, so it is read again once the new role is stored and set.
      this.working = storedDuty(this.info.id)
    },
    AC_getConfig: passThrough(userApi.getConfig),
    AC_setConfig: passThrough(userApi.setConfig),
    AC_userList: passThrough(userApi.userList),
    AC_setSpecialUser: passThrough(userApi.setSpecialUser),
    AC_getSpecialUser: passThrough(userApi.getSpecialUser),
    AC_logOffUser: passThrough(userApi.logOffUser),
  },
})
