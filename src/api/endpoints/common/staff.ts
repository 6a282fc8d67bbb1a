/*
 * Lists, adds and removes the people of sites, fuel stations, fleets and excavator bosses. The
 * lists share one record type whose optional members cover their differences, so which members are
 * filled depends on the call.
 */
import { post } from '@/api/request'
import type { Id } from '@/utils/loose'
import type { Contact } from './records'

/** Somebody in a staff list. In some lists the person is a record of his own. */
export interface StaffRecord extends Contact {
  /**
   * Makes the optional `id` of `Contact` required. It may differ from `user_id`, so check which
   * one a request expects.
   */
  id: Id
  user_id?: Id
  /**
   * Null as well as absent, like the next two; test it before reading a name or number.
   */
  driver_user?: Contact | null
  captain_user?: Contact | null
  driver?: Contact | null
  /** 4: not registered yet */
  status?: Id
  /** The truck that he is working with. */
  working_plate?: string
}

/**
 * Only `userList` is typed as possibly null; the other typed lists promise an array.
 */
export const staffApi = {
  userList: post('/api/user/userList')<{ projectId: Id; roleId: Id; getDriverId?: 1 }, StaffRecord[] | null>,
  oilUserList: post('/oilapi/OilProject/getRoleListByProjectId')<
    { userId: Id; projectId: Id; checkRoleId: string },
    StaffRecord[]
  >,
  addUserToProject: post('/api/user/addUserToProject')<{
    mobile: string
    name: string
    roleId: string
    projectId: Id
  }>,
  deleteUserFromProject: post('/api/user/deleteUserFromProject')<{
    /**
     * The person is named by id here, whereas adding takes a mobile number and a name.
     */
    deleteUserId: Id
    projectId: Id
    roleId: Id
  }>,
  operatedDriver: post('/api/driver/operatedDriver')<{ userId: Id; roleId: Id; mobile: string }>,
  captainDriverList: post('/api/driver/captainDriverList')<
    { userId: Id; keyword?: string; workType?: '' | '1' | '2' },
    StaffRecord[],
    { count?: { total?: Id; working?: Id } }
  >,
  addDiggerPersonnel: post('/diggerapi/digger/addDriver')<{ userId: Id; roleId: Id; mobile: string }>,
  operatedDiggerItem: post('/diggerapi/digger/deletedDriver')<{ id: Id; userId: Id; roleId: Id; status: -1 }>,
  diggerPersonnelList: post('/diggerapi/digger/driverList')<object>,
}
