import type { Id } from '@/utils/loose'
import type { StaffRecord } from './common'
import { get, post } from '@/api/request'

const yardServer = { urlType: 'ware_API' } as const

export const wareApi = {
  /** `type`: 1 what came in, 2 what went out. */
  materialCalendarOrderCount: get('/api/count/materialCalendarOrderCount', yardServer)<
    { projectId: Id; captainId: Id; startDate: string; endDate: string; roleId: Id; type: number },
    { date: string; orderAmount: Id }[]
  >,
  userList: post('/api/user/userList', yardServer)<{ roleId: string; projectId: Id }, StaffRecord[]>,
  addUserToProject: post('/api/user/addUserToProject', yardServer)<{
    mobile: string
    name: string
    roleId: string
    projectId: Id
  }>,
  deleteUserFromProject: post('/api/user/deleteUserFromProject', yardServer)<{
    deleteUserId: Id
    projectId: Id
    roleId: Id
  }>,
}
