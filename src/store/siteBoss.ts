import { defineStore } from 'pinia'
import type { SiteOrder } from '@/api/order'
import { siteBossApi } from '@/api/siteBoss'
import { passThrough } from './passThrough'

export const useSiteBossStore = defineStore('siteBoss', {
  state: () => ({
    /** The order that the AI pages check. */
    orderInfo: {} as Partial<SiteOrder>,
  }),

  actions: {
    siteboss_set_orderinfo(order: Partial<SiteOrder>) {
      this.orderInfo = order
    },
    AC_createBuildingProject: passThrough(siteBossApi.createBuildingProject),
    AC_setProjectConfig: passThrough(siteBossApi.setProjectConfig),
    AC_reportAssign: passThrough(siteBossApi.reportAssign),
    AC_getProjectStatistics: passThrough(siteBossApi.getProjectStatistics),
  },
})
