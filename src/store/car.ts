import { defineStore } from 'pinia'
import { carApi } from '@/api/endpoints/car'
import { passThrough } from './passThrough'

export const useCarStore = defineStore('car', {
  actions: {
    /** No status is a failure here: -3 says that the truck is not on the site. */
    GetCarStatus: passThrough(carApi.carStatusByOrder, { ok: 'any' }),
    GetCarInfoByPlant: passThrough(carApi.carInfo),
  },
})
