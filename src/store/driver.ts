import { defineStore } from 'pinia'
import { driverApi } from '@/api/endpoints/driver'
import type { Id } from '@/utils/loose'
import { passThrough } from './passThrough'

/** A truck as its driver sees it. */
export interface DriverCarCard {
  car?: { car_plate_number?: string; car_group_map_global?: { car_group_id_FK?: Id } | null }
  /** Empty for a truck without a fleet. */
  boss_info?: { id?: Id }
}

export const useDriverStore = defineStore('driver', {
  state: () => ({
    /** The truck that the driver opened last. */
    selected: {} as DriverCarCard,
  }),

  actions: {
    MU_set_selectedData(card: DriverCarCard) {
      this.selected = card
    },
    AC_transferOrder: passThrough(driverApi.transferOrder, { ok: 'any' }),

    AC_overLoading: passThrough(driverApi.overLoading),
    AC_driverLoadingCount: passThrough(driverApi.driverLoadingCount),
    AC_driverLoadingPlateCount: passThrough(driverApi.driverLoadingPlateCount),

    AC_muck_unloading: passThrough(driverApi.unloading),
    AC_pushnotify: passThrough(driverApi.pushnotify),
  },
})
