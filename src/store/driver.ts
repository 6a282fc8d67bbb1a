import { defineStore } from 'pinia'
import { driverApi } from '@/api/driver'
import { passThrough } from './passThrough'

/** A truck as its driver sees it. */
export interface DriverCarCard {
  car?: { car_plate_number?: string }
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

    AC_muck_unloading: passThrough(driverApi.unloading),
    AC_pushnotify: passThrough(driverApi.pushnotify),
  },
})
