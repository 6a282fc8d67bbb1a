/*
 * Describes, for each role, the groups of people it manages: their texts, where they work, and how
 * they are listed and added. peopleAt builds the groups that belong to a site or dumping site,
 * diggerStaff those of an excavator boss, and the fleet, fuel and yard groups are written out
 * because their requests differ. Stores are read inside the functions, at the moment of a request,
 * so a group follows the current user and selection. staffKinds ties the groups to the roles, and
 * the same group may serve two of them.
 */
import type { Contact } from '@/api/endpoints/common'
import type { DiggerStaff, DiggerStaffRole } from '@/api/endpoints/digMachine'
import { useCommonStore } from '@/store/common'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useDigMachineStore } from '@/store/digMachine'
import { useOilStore } from '@/store/oil'
import { usePlaceStore } from '@/store/place'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { useWareStore } from '@/store/ware'
import { useWareAdminStore } from '@/store/wareAdmin'
import { listOf, sameId, type Id } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'
import { actingBoss } from '@/store/diggerBoss/actingBoss'

/**
 * The part that sites, dumping sites, fuel stations and yards have in common here. An invitation
 * takes the title and the creator's mobile from it.
 */
interface Place {
  id?: Id
  title?: string
  create_user?: Contact
}

export interface DriverSearch {
  keyword: string
  /** "1" at work, "2" off duty, empty for all. */
  workType: '' | '1' | '2'
}

export interface DriverCount {
  total?: Id
  working?: Id
}

/**
 * The count is optional because not every group delivers it: diggerStaff, for one, passes on
 * nothing but data.
 */
interface Found {
  data: DiggerStaff[] | null
  count?: DriverCount
}

interface About {
  topName: string
  /** The role of these people. */
  showRoleId: string
  toptip: string
  note?: string
  /** Truck drivers of a fleet boss, who wants to know who is at work. */
  isFleet?: true
}

/** One kind of people whom the user manages. */
export interface StaffKind extends About {
  /** Where they work; missing when they are the boss's own staff. */
  place?: () => Place
  /**
   * Only the truck drivers of a fleet boss use the search; the other groups ignore it and ask for
   * their whole list.
   */
  find: (search: DriverSearch) => Promise<Found>
  /**
   * The name is dropped for truck drivers and excavator staff, who are added by mobile alone.
   */
  add: (person: { mobile: string; name: string }) => Promise<unknown>
}

/** People of a site or a dumping site. */
const peopleAt = (place: () => Place, about: About): StaffKind => {
  // A function, so that listing and adding both use the place selected at that moment. Without a
  // selection the project id is an empty string.
  const where = () => ({ roleId: about.showRoleId, projectId: place().id ?? '' })
  return {
    ...about,
    place,
    find: () => useCommonStore().AC_getuserList(where()),
    add: (person) => useCommonStore().AC_addUserToProject({ ...person, ...where() }),
  }
}

/**
 * These are getters and not values because this module is loaded before anything is selected; a
 * value read here would stay at its first state.
 */
const selectedSite = () => useProjectStore().Selected
const dumpingSite = () => usePlaceStore().project
const fuelStation = () => useOilStore().selectedOil
const yard = () => useWareAdminStore().project

/**
 * Shared by the site boss and the site administrator.
 */
const fleetBosses = peopleAt(selectedSite, {
  topName: '泥头车老板',
  showRoleId: `${Role.carBoss}`,
  toptip: '负责提供拉土车辆的老板',
})

const fleetDrivers: StaffKind = {
  topName: '泥头车司机',
  showRoleId: `${Role.driver}`,
  toptip: '泥头车老板下的泥头车司机',
  isFleet: true,
  // Keyword and work type go into the request, so the platform does the filtering.
  find: (search) => useCommonStore().AC_captainDriverList({ userId: useUserStore().info.id, ...search }),
  // The role sent here is that of the fleet boss, who adds the driver to his own staff, whereas
  // peopleAt sends the role of the person added.
  add: ({ mobile }) =>
    useCommonStore().AC_operatedDriver({ userId: useUserStore().info.id, roleId: Role.carBoss, mobile }),
}

const fuelAdministrators: StaffKind = {
  topName: '油站管理员',
  showRoleId: `${Role.oilAdmin}`,
  toptip: '登记车辆加油记录',
  place: fuelStation,
  find: () =>
    useCommonStore().AC_getOilUserList({
      userId: useUserStore().info.id,
      projectId: fuelStation().id ?? '',
      checkRoleId: `${Role.oilAdmin}`,
    }),
  add: (person) =>
    useOilStore().AC_addUserToOilProject({
      ...person,
      roleId: `${Role.oilAdmin}`,
      projectId: fuelStation().id ?? '',
    }),
}

const yardAdministrators: StaffKind = {
  topName: '料场管理员',
  showRoleId: `${Role.wareBoss}`,
  toptip: '负责管理车辆的进料、出料信息',
  place: yard,
  // Requests about a yard take project_id_FK and not its id. A yard with id 71 and project_id_FK
  // 72 is asked for with 72. The role is the yard boss's, though the list is headed as
  // administrators; invitationTo swaps it for their own.
  find: () =>
    useWareStore().AC_getWareUserList({ roleId: `${Role.wareBoss}`, projectId: yard().project_id_FK ?? '' }),
  add: (person) =>
    useWareStore().AC_ware_addUserToProject({
      ...person,
      roleId: `${Role.wareBoss}`,
      projectId: yard().project_id_FK ?? '',
    }),
}

/** The staff of an excavator boss. */
const diggerStaff = (type: DiggerStaffRole, about: About): StaffKind => ({
  ...about,
  // Asks for the staff of one type. An administrator looks at the list in his boss's name, so the
  // boss's id is sent; a boss sends no user id.
  async find() {
    const { id, selectedRole } = useUserStore().info
    const isAdministrator = isRole(selectedRole, Role.diggerAdmin)
    const userId = isAdministrator ? (await actingBoss()).userId : undefined
    const { data } = await useDigMachineStore().AC_getUserByRoleList({
      roleId: `${Role.diggerBoss}`,
      type,
      userId,
    })
    // An administrator would find himself among the administrators of his boss. His own record is
    // filtered out, by user id and not by record id, so that he is not offered as his own staff.
    // Lists of drivers need no such step.
    if (!isAdministrator || type !== Role.diggerAdmin) return { data }
    return { data: listOf(data).filter(({ driver }) => !sameId(driver?.id, id)) }
  },
  // The role and user are those of the boss in whose name this happens, and type says what the new
  // person becomes. When an administrator with id 14 adds another for boss 13, userId is 13 and
  // type is 14.
  add: async ({ mobile }) => useDiggerBossStore().AC_addDriverRole({ mobile, ...(await actingBoss()), type }),
})

/**
 * One array for both the boss and his administrators, so the two see the same groups in the same
 * order: drivers first, then administrators.
 */
const diggerKinds = [
  diggerStaff(Role.diggerDriver, {
    topName: '挖机司机',
    showRoleId: `${Role.diggerDriver}`,
    toptip: '挖机老板名下的挖机司机',
  }),
  diggerStaff(Role.diggerAdmin, {
    topName: '挖机管理员',
    showRoleId: `${Role.diggerAdmin}`,
    toptip: '负责管理挖机和挖机司机的人',
  }),
]

/** Whom each role manages, in the order of the page. */
export const staffKinds: Record<number, StaffKind[]> = {
  [Role.siteBoss]: [
    peopleAt(selectedSite, {
      topName: '工地管理员',
      showRoleId: `${Role.siteAdmin}`,
      toptip: '负责登记泥头车进出工地',
    }),
    peopleAt(selectedSite, {
      topName: '泥头车司机',
      showRoleId: `${Role.driver}`,
      toptip: '负责登记泥头车进出工地',
      note: '注：添加司机后，司机可代替或协助工地管理员进行签卡放行',
    }),
    fleetBosses,
    peopleAt(selectedSite, {
      topName: '挖机老板',
      showRoleId: `${Role.diggerBoss}`,
      toptip: '负责提供挖机的老板',
    }),
  ],
  [Role.carBoss]: [fleetDrivers],
  [Role.siteAdmin]: [fleetBosses],
  [Role.oilBoss]: [fuelAdministrators],
  [Role.placeBoss]: [
    peopleAt(dumpingSite, {
      topName: '渣土场管理员',
      showRoleId: `${Role.placeAdmin}`,
      toptip: '负责渣土场放行车辆的管理员',
    }),
  ],
  [Role.wareBoss]: [yardAdministrators],
  [Role.diggerBoss]: diggerKinds,
  [Role.diggerAdmin]: diggerKinds,
}
