import { defineStore } from 'pinia'
import { siteBossApi } from '@/api/siteBoss'
import { passThrough } from './passThrough'

export const useSiteBossStore = defineStore('siteBoss', {
  actions: {
    AC_createBuildingProject: passThrough(siteBossApi.createBuildingProject),
    AC_setProjectConfig: passThrough(siteBossApi.setProjectConfig),
    AC_reportAssign: passThrough(siteBossApi.reportAssign),
    AC_getProjectStatistics: passThrough(siteBossApi.getProjectStatistics),
  },
})
