import { defineStore } from 'pinia'
import { placeAdminApi, type PlaceProject, type UnmannedCar } from '@/api/endpoints/placeAdmin'
import type { Switch } from '@/utils/config'
import { parseJson } from '@/utils/json'
import { isOn } from '@/utils/loose'
import { tons } from '@/utils/tons'
import { passThrough } from './passThrough'

export const usePlaceStore = defineStore('place', {
  state: () => ({
    /** The selected dumping site; empty before one is chosen. */
    project: parseJson<Partial<PlaceProject>>(localStorage.getItem('selected.placeProjectInfo'), {}),
    /** The truck that was opened last. */
    unmannedCarInfo: {} as UnmannedCar,
    /** Links of the two weighbridges: 0 connected */
    WagonStatus: 1 as number | string,
    newWagonStatus: 1,
    /** Tons, empty without a reading */
    carWeight: '' as number | '',
    newcarWeight: '' as number | '',
  }),

  actions: {
    MU_Place_unmannedCarInfo(truck: UnmannedCar) {
      this.unmannedCarInfo = truck
    },
    MU_Place_get_WagonStatus(connect: number | string) {
      this.WagonStatus = connect
    },
    /** This scale reports 1 while it is connected. */
    MU_Place_get_new_WagonStatus(connect: Switch) {
      this.newWagonStatus = isOn(connect) ? 0 : 1
    },
    /** Both take kilograms. */
    MU_Place_get_carWeight(weight: unknown) {
      this.carWeight = tons(weight)
    },
    MU_Place_new_get_carWeight(weight: unknown) {
      this.newcarWeight = tons(weight) || ''
    },

    AC_Place_muckplaceCalendarOrderCount: passThrough(placeAdminApi.muckplaceCalendarOrderCount),
  },
})
