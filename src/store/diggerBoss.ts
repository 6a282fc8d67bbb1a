import { defineStore } from 'pinia'
import { diggerBossApi, type DiggerBossConfig, type DiggerCountQuery } from '@/api/endpoints/diggerBoss'
import { projectApi, type BuildingProject, type SiteBoss } from '@/api/endpoints/project'
import { parseJson } from '@/utils/json'
import { latestOnly } from '@/utils/latestOnly'
import type { Id } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'
import { storedDiggerConfig } from './diggerConfig'
import { passThrough } from './passThrough'
import { useProjectStore } from './project'

/** The sites of the person whom a staff page shows; "-" stands for none. */
interface StaffSites {
  /** Joined by ";". */
  projectName?: string
  /** Joined by ",". */
  projectId?: Id
}

interface SiteSearch {
  userId: Id
  roleId: Id
  isCount?: 0 | 1
  title?: string
}

const newestList = latestOnly()

export const useDiggerBossStore = defineStore('diggerBoss', {
  state: () => ({
    /** The excavator boss's rules for his drivers. */
    config: storedDiggerConfig(),
    /** The selected site; empty before one is chosen. */
    project: parseJson<Partial<BuildingProject>>(localStorage.getItem('selected.DiggerProjectInfo'), {}),
    /** The machine that was opened from the list. */
    diggerInfo: parseJson<{ id?: Id }>(localStorage.getItem('selected.DiggerInfo'), {}),
    projectList: [] as BuildingProject[],
    /** The boss for whom an excavator administrator acts. */
    adminForBoss: {} as Partial<SiteBoss>,
    staffmanageInfo: {} as StaffSites,
  }),

  actions: {
    SET_config(config: DiggerBossConfig) {
      localStorage.setItem('digger_config', JSON.stringify(config))
      window.effectiveTime = config.effectiveTime || false
      this.config = config
    },
    SET_PROJECT(sites: BuildingProject[]) {
      this.projectList = sites
    },
    SET_adminForBoss(boss: Partial<SiteBoss>) {
      this.adminForBoss = boss
    },
    MU_Digger_setStaffmanageInfo(sites: StaffSites) {
      this.staffmanageInfo = sites
    },

    async AC_Digger_config(query: { userId: number; roleId: number }) {
      const reply = await diggerBossApi.diggergetConfig(query).catch(() => null)
      if (reply?.status === 0) this.SET_config(reply.data ?? {})
    },
    async AC_Digger_getProjectList(query: SiteSearch) {
      const isNewest = newestList()
      const reply = await projectApi.projectList(query)
      if (reply.status !== 0) throw reply
      const sites = Array.isArray(reply.data) ? reply.data : reply.data.data
      if (isNewest()) this.SET_PROJECT(sites)
      useProjectStore()
        .AC_getCountByProject(sites.map(({ id }) => id))
        .catch(() => {})
      return { ...reply, data: sites }
    },
    AC_Digger_getCountByDigger: passThrough((query: DiggerCountQuery) =>
      diggerBossApi.getCountByDigger(
        isRole(query.roleId, Role.diggerDriver) ? { ...query, getMaxOrder: 1 } : query,
      ),
    ),
    AC_addDriverRole: passThrough(diggerBossApi.addDriverRole),
    AC_addRoleProject: passThrough(diggerBossApi.addRoleProject),
    AC_getUserAttendanceStatus: passThrough(diggerBossApi.getUserAttendanceStatus),
    AC_AuditWork: passThrough(diggerBossApi.auditWork),
  },
})
