/*
 * Keeps what the car boss's pages share (the photo setting, the open clock-in and the fields of a
 * trip) and gives those pages the requests of carBossApi as actions. Most actions go straight
 * through passThrough, which decides from the reply's status whether to resolve; with ok set to
 * 'any' the caller gets refusals too and must read the status itself. Renaming a group is written
 * out by hand, because one status gets a message of its own.
 */
import { defineStore } from 'pinia'
import { carBossApi, type DriverAttendance, type TripFields } from '@/api/endpoints/carBoss'
import type { Id } from '@/utils/loose'
import { passThrough } from './passThrough'

declare global {
  interface Window {
    show_work?: Id
  }
}

export const useCarBossStore = defineStore('carBoss', {
  state: () => ({
    /** 1: the boss's drivers take a photo when they go to work. */
    show_work: '' as Id,
    /** The clock-in whose details are open. */
    workInfo: {} as DriverAttendance,
    workManagement: {} as TripFields,
  }),

  actions: {
    Mu_set_show_work(withPhoto: Id) {
      // Both copies are set together, so code that reads the window value sees the same setting as
      // the store.
      this.show_work = window.show_work = withPhoto
    },
    Mu_set_details_row(clockIn: DriverAttendance) {
      this.workInfo = clockIn
    },
    Mu_set_workManagement(fields?: TripFields) {
      // A new object is built on each call: fields given replace the old ones, the rest stay, and
      // a call without fields changes no value.
      this.workManagement = { ...this.workManagement, ...fields }
    },

    // Cars and groups
    AC_carTeamList: passThrough(carBossApi.carTeamList),
    AC_addCarGroup: passThrough(carBossApi.addCarGroup),
    async AC_editCarGroup(group: Parameters<typeof carBossApi.editCarGroup>[0]) {
      const reply = await carBossApi.editCarGroup(group)
      // The copy keeps status -3, so callers can still tell this case apart; only errmsg is
      // replaced. It stands before the general check, which would throw the server's own text.
      if (reply.status === -3) throw { ...reply, errmsg: '已存在该车组' }
      if (reply.status !== 0) throw reply
      return reply
    },
    AC_deleteCarGroup: passThrough(carBossApi.deleteCarGroup),
    AC_saveCarCompany: passThrough(carBossApi.saveCarCompany),
    AC_carList: passThrough(carBossApi.carList),
    AC_addCar: passThrough(carBossApi.addCar),
    AC_moveCar: passThrough(carBossApi.moveCar),
    AC_deleteCar: passThrough(carBossApi.deleteCar),
    Ac_carWorkStatus: passThrough(carBossApi.carWorkStatus, { ok: 'any' }),
    Ac_carGroupWorkStatus: passThrough(carBossApi.carGroupWorkStatus, { ok: 'any' }),
    Ac_forceUnbindCar: passThrough(carBossApi.forceUnbindCar),
    Ac_deleteCarNew: passThrough(carBossApi.deleteCarNew),
    Ac_deleteCarGroupNew: passThrough(carBossApi.deleteCarGroupNew),

    // Drivers and their work
    Ac_driverWorkStatus: passThrough(carBossApi.driverWorkStatus, { ok: 'any' }),
    Ac_deletedDriverNew: passThrough(carBossApi.deletedDriverNew),
    Ac_captainWorkConfig: passThrough(carBossApi.captainWorkConfig),
    Ac_addLoadingType: passThrough(carBossApi.addLoadingType),
    Ac_changeLoadingType: passThrough(carBossApi.changeLoadingType),
    Ac_driverWorkAttendance: passThrough(carBossApi.driverWorkAttendance),
    Ac_workAttendance: passThrough(carBossApi.workAttendance),

    // Statistics
    AC_getMyDriverStatistic: passThrough(carBossApi.getMyDriverStatistic),
    AC_get_driverStatistic: passThrough(carBossApi.driverStatistic),
    AC_projectOrderStatistic: passThrough(carBossApi.orderStatistic),
    AC_get_projectCarOrderDetail: passThrough(carBossApi.projectCarOrderDetail),
    AC_projectOrders: passThrough(carBossApi.projectOrders),
    Ac_carBoss_statistics_carCard: passThrough(carBossApi.carCard),
    Ac_carBoss_groupByCarGroup: passThrough(carBossApi.groupByCarGroup),
    Ac_carBoss_orderCountData: passThrough(carBossApi.orderCountData),
  },
})
