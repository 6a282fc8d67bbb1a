import { defineStore } from 'pinia'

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
  },
})
