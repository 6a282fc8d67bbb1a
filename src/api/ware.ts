/*
 * Declares the requests that go to the yard's server: daily material totals, and listing, adding
 * and removing a project's staff.
 */
import type { StaffRecord } from './common'
import { get, post } from './request'

type Id = number | string

/**
 * Each request here must pass this as its second argument; `as const` keeps the literal type,
 * which would otherwise widen to `string`.
 */
const yardServer = { urlType: 'ware_API' } as const

export const wareApi = {
  /** `type`: 1 what came in, 2 what went out. */
  materialCalendarOrderCount: get<
    { projectId: Id; captainId: Id; startDate: string; endDate: string; roleId: Id; type: number },
    { date: string; orderAmount: Id }[]
  >('/api/count/materialCalendarOrderCount', yardServer),
  userList: post<{ roleId: '11'; projectId: Id }, StaffRecord[]>('/api/user/userList', yardServer),
  addUserToProject: post<{ mobile: string; name: string; roleId: '11'; projectId: Id }>(
    '/api/user/addUserToProject',
    yardServer,
  ),
  deleteUserFromProject: post<{ deleteUserId: Id; projectId: Id; roleId: Id }>(
    '/api/user/deleteUserFromProject',
    yardServer,
  ),
}
