/*
 * Carries the order and the finished check from one AI page to the next, and offers the site
 * boss's server calls as store actions. The two halves are separate: the calls are wrapped by
 * `passThrough` without naming a state field, so a page that wants to keep an order or a task
 * hands it to one of the setters itself.
 */
import { defineStore } from 'pinia'
import type { SiteOrder } from '@/api/endpoints/order'
import type { CheckTask } from '@/api/endpoints/orderCheck'
import { siteBossApi } from '@/api/endpoints/siteBoss'
import { passThrough } from './passThrough'

export const useSiteBossStore = defineStore('siteBoss', {
  state: () => ({
    /** The order that the AI pages check. */
    orderInfo: {} as Partial<SiteOrder>,
    /** The check that has just finished. */
    taskInfo: {} as CheckTask,
  }),

  actions: {
    // Replaces the order whole instead of merging it: fields that the new order lacks are gone,
    // and an empty object clears it. The caller's object is stored as it is, not copied first.
    siteboss_set_orderinfo(order: Partial<SiteOrder>) {
      this.orderInfo = order
    },
    // Until this is first called, `taskInfo` is an empty object, so its fields read as undefined.
    siteboss_set_taskInfo(task: CheckTask) {
      this.taskInfo = task
    },
    AC_orderGetTarget: passThrough(siteBossApi.orderGetTarget),
    AC_orderCheckStart: passThrough(siteBossApi.orderCheckStart),
    AC_orderCheckGetTaskDetail: passThrough(siteBossApi.orderCheckGetTaskDetail),
    AC_getTaskList: passThrough(siteBossApi.getTaskList),
    AC_createBuildingProject: passThrough(siteBossApi.createBuildingProject),
    AC_deleteProject: passThrough(siteBossApi.deleteProject),
    AC_recoverProject: passThrough(siteBossApi.recoverProject),
    AC_deleteProjectList: passThrough(siteBossApi.deleteProjectList),
    AC_batchRecover: passThrough(siteBossApi.batchRecover),
    AC_setProjectConfig: passThrough(siteBossApi.setProjectConfig),
    AC_bossOrderCount: passThrough(siteBossApi.bossOrderCount),
    AC_bossAllCount: passThrough(siteBossApi.bossAllCount),
    AC_bossBarChart: passThrough(siteBossApi.bossBarChart),
    AC_bossOrderStatistic: passThrough(siteBossApi.orderStatistic),
    AC_reportAllCount: passThrough(siteBossApi.reportAllCount),
    AC_reportAssign: passThrough(siteBossApi.reportAssign),
    AC_reportOrderList: passThrough(siteBossApi.reportOrderList),
    AC_siteBossCarCompanyCount: passThrough(siteBossApi.carCompanyCount),
    AC_getDiggerStatistics: passThrough(siteBossApi.getDiggerStatistics),
    AC_getDiggerStatisticsByManager: passThrough(siteBossApi.getDiggerStatisticsByManager),
    AC_getProjectStatistics: passThrough(siteBossApi.getProjectStatistics),
  },
})
