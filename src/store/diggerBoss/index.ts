import { defineStore } from 'pinia'
import type { Contact } from '@/api/endpoints/common'
import { diggerBossApi, type DiggerMachine, type MachinePoint } from '@/api/endpoints/diggerBoss'
import { staffApi, type WorkItem } from '@/api/endpoints/digMachine/staff'
import { projectApi, type BuildingProject } from '@/api/endpoints/project'
import type { ApiReply, PagedList } from '@/api/request'
import { passNewest, passThrough } from '@/store/passThrough'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { withMaxOrder } from '@/store/withMaxOrder'
import { parseJson } from '@/utils/json'
import { latestOnly } from '@/utils/latestOnly'
import { listOf, type Id } from '@/utils/loose'
import { userValue } from '@/utils/ownValue'
import { Role } from '@/utils/roles'
import { configActions, configState } from './config'

type Site = Partial<BuildingProject>
type Machine = Partial<DiggerMachine>

/** A machine with the address and token of its cloud camera. */
export type MonitoredMachine = Machine & { play_url?: string; accessToken?: string }

/** The sites of the person whom a staff page shows; "-" stands for none. */
interface StaffSites {
  /** Joined by ";". */
  projectName?: string
  /** Joined by ",". */
  projectId?: Id
}

/** What the live map, the track and the work times open with. */
interface DiggerRecords {
  project?: DiggerMachine['project']
  digger?: Machine
}

type SiteSearch = Parameters<typeof projectApi.projectList>[0]
type SiteOwner = Pick<SiteSearch, 'userId' | 'roleId'>
type MachineSearch = Parameters<typeof diggerBossApi.diggerList>[0]

/** A page of rows to `isPage` 1, else all of them. */
type ListReply<Query, Row> = ApiReply<Query extends { isPage: 1 } ? PagedList<Row> : Row[]>

const SITE_KEY = 'selected.DiggerProjectInfo'
const MACHINE_KEY = 'selected.DiggerInfo'
const RECORDS_KEY = 'selected.DiggerRecords'
const keptBossId = userValue('selected.DiggerBossId')

const ownerOf = ({ userId, roleId }: SiteOwner) => [userId, roleId].join()

const newestSites = latestOnly()
const askSites = passThrough(projectApi.projectList)
const askMachines = passThrough(diggerBossApi.diggerList)
const askOwnBoss = passThrough(staffApi.getUserByRoleList)

export const useDiggerBossStore = defineStore('diggerBoss', {
  state: () => ({
    ...configState(),
    /** The selected site; empty before one is chosen. */
    project: parseJson<Site>(localStorage.getItem(SITE_KEY), {}),
    /** Centres the live map when the machine has no position. */
    mapProject: {} as Site,
    projectList: [] as BuildingProject[],
    /** Whose sites `projectList` holds. Pages take them from `knownSites`. */
    projectListOwner: '',
    mapPointsData: [] as MachinePoint[],
    /** The machine that was opened from the list. */
    diggerInfo: parseJson<Machine>(localStorage.getItem(MACHINE_KEY), {}),
    editInfo: {} as Machine,
    videoMonitoringInfo: {} as MonitoredMachine,
    diggerRecords: parseJson<DiggerRecords>(localStorage.getItem(RECORDS_KEY), {}),
    /** Work items, despite the name. */
    diggerList: [] as WorkItem[],
    staffmanageInfo: {} as StaffSites,
    /** The boss whose configuration an administrator has opened. */
    bossId: (keptBossId.get() || undefined) as Id | undefined,
    /** The boss for whom an administrator acts. Requests take him from `actingBoss()`, which waits for him. */
    adminForBoss: {} as Contact,
    /** The user that `bossId` and `adminForBoss` belong to. */
    followedUser: useUserStore().info.id,
  }),

  actions: {
    MU_Dig_setSelectedProject(site: Site) {
      this.project = site
      this.mapProject = site
      localStorage.setItem(SITE_KEY, JSON.stringify(site))
    },
    MU_Dig_setSelectedMapProject(site: Site) {
      this.mapProject = site
    },
    SET_PROJECT(sites: BuildingProject[], owner: SiteOwner) {
      this.projectList = sites
      this.projectListOwner = ownerOf(owner)
    },
    /** All sites of a boss or an administrator, as last listed. */
    knownSites(owner: SiteOwner) {
      return this.projectListOwner === ownerOf(owner) ? this.projectList : undefined
    },
    SET_mapPointData(points: MachinePoint[] | null | undefined) {
      this.mapPointsData = listOf(points)
    },
    MU_Digger_setDiggerInfo(machine: Machine) {
      this.diggerInfo = machine
      localStorage.setItem(MACHINE_KEY, JSON.stringify(machine))
    },
    MU_Digger_setDiggerInfoEdit(changed: Machine) {
      this.MU_Digger_setDiggerInfo({ ...this.diggerInfo, ...changed })
    },
    MU_Digger_setEditInfo(machine: Machine) {
      this.editInfo = machine
    },
    MU_Digger_setVideoMonitoringInfo(machine: MonitoredMachine) {
      this.videoMonitoringInfo = machine
    },
    SET_diggerRecords(records: DiggerRecords) {
      this.diggerRecords = records
      localStorage.setItem(RECORDS_KEY, JSON.stringify(records))
    },
    MU_Digger_setDiggerList(items: WorkItem[] | null) {
      this.diggerList = listOf(items)
    },
    MU_Digger_setStaffmanageInfo(sites: StaffSites) {
      this.staffmanageInfo = sites
    },
    MU_SET_BOSSID(id: Id | undefined) {
      this.followUser()
      this.bossId = id
      keptBossId.set(String(id ?? ''))
    },
    SET_adminForBoss(boss: Contact) {
      this.followUser()
      this.adminForBoss = boss
    },
    /** Leaves the previous user's boss when the user has changed. */
    followUser() {
      const { id } = useUserStore().info
      if (id === this.followedUser) return
      this.followedUser = id
      this.adminForBoss = {}
      this.bossId = keptBossId.get() || undefined
    },

    /** Looks an administrator's boss up and resolves with him. An empty answer keeps the known one. */
    async findBoss() {
      this.followUser()
      const asker = this.followedUser
      const { data } = await askOwnBoss({ roleId: Role.diggerAdmin })
      const boss = listOf(data)[0]?.boss
      if (boss && asker === useUserStore().info.id) this.SET_adminForBoss(boss)
      return boss
    },

    async AC_Digger_getProjectList<const Query extends SiteSearch>(query: Query) {
      // Other pages read the list of all sites: neither a page of it nor a search replaces it.
      const isTheList = query.isPage || query.title ? () => false : newestSites()
      const reply = await askSites(query)
      const sites = listOf(Array.isArray(reply.data) ? reply.data : reply.data?.data)
      if (isTheList()) this.SET_PROJECT(sites, query)
      useProjectStore()
        .AC_getCountByProject(sites.map(({ id }) => id))
        .catch(() => {})
      return (query.isPage ? reply : { ...reply, data: sites }) as ListReply<Query, BuildingProject>
    },

    AC_Digger_diggerList: <const Query extends MachineSearch>(query: Query) =>
      askMachines(query) as Promise<ListReply<Query, DiggerMachine>>,
    AC_Digger_addDigger: passThrough(diggerBossApi.addDigger),
    AC_Digger_updateDigger: passThrough(diggerBossApi.updateDigger),
    AC_getDiggerInfo: passThrough(diggerBossApi.getDiggerInfo),
    AC_Digger_deleteDigger: passThrough(diggerBossApi.deleteDigger),
    AC_Digger_reuseDigger: passThrough(diggerBossApi.reuseDigger),
    AC_Digger_batchReuseDigger: passThrough(diggerBossApi.batchReuseDigger),
    AC_Digger_distributionDigger: passThrough(diggerBossApi.distributionDigger),

    AC_Digger_getCountByDigger: passThrough(withMaxOrder(diggerBossApi.getCountByDigger)),
    AC_Digger_getCountByDate: passThrough(diggerBossApi.getCountByDate),
    AC_Digger_loadingList: passThrough(diggerBossApi.loadingList),
    AC_Digger_orderLoadingImgList: passThrough(diggerBossApi.orderLoadingImgList),

    AC_Digger_getAttendanceByShift: passThrough(diggerBossApi.getAttendanceByShift),
    AC_Digger_attedanceList: passThrough(diggerBossApi.attedanceList),
    AC_getUserAttendanceStatus: passThrough(diggerBossApi.getUserAttendanceStatus),
    AC_AuditWork: passThrough(diggerBossApi.auditWork),
    AC_diggerprintAttendance: passThrough(diggerBossApi.diggerprintAttendance),

    AC_Digger_getWorkMatters: passNewest(diggerBossApi.getWorkMatters, 'MU_Digger_setDiggerList'),
    AC_Digger_WorkMatters: passThrough(diggerBossApi.addWorkMatters),
    AC_Digger_deleteWorkMatters: passThrough(diggerBossApi.deleteWorkMatters),
    AC_editDiggerItems: passThrough(diggerBossApi.editDiggerItems),
    AC_Digger_addCompany: passThrough(diggerBossApi.addCompany),
    AC_Digger_editCompany: passThrough(diggerBossApi.editCompany),

    AC_addDriverRole: passThrough(diggerBossApi.addDriverRole),
    AC_addRoleProject: passThrough(diggerBossApi.addRoleProject),
    AC_getPermissions: passThrough(diggerBossApi.getPermissions),
    AC_setPermissions: passThrough(diggerBossApi.setPermissions),
    ...configActions,
  },
})
