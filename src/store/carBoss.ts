import { defineStore } from 'pinia'
import { carBossApi } from '@/api/carBoss'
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
  }),

  actions: {
    Mu_set_show_work(withPhoto: Id) {
      this.show_work = window.show_work = withPhoto
    },
    AC_projectOrders: passThrough(carBossApi.projectOrders),
    AC_carTeamList: passThrough(carBossApi.carTeamList),
    Ac_driverWorkStatus: passThrough(carBossApi.driverWorkStatus, { ok: 'any' }),
    Ac_deletedDriverNew: passThrough(carBossApi.deletedDriverNew),
  },
})
