import type { StaffRecord } from './common'
import { post } from './request'

type Id = number | string

const yardServer = { urlType: 'ware_API' } as const

export const wareApi = {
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
