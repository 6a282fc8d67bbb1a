import { defineStore } from 'pinia'
import { carHailingApi } from '@/api/carHailing'
import { passThrough } from './passThrough'

export const useCarHailingStore = defineStore('carHailing', {
  actions: {
    AC_carHailing_getInfoByMobile: passThrough(carHailingApi.getInfoByMobile),
    AC_carbossstatus: passThrough(carHailingApi.carbossstatus),
    AC_getCarNumberInfo: passThrough(carHailingApi.getCarNumberInfo),
    AC_getApplyList: passThrough(carHailingApi.getApplyList),
    AC_truckgetApplyList: passThrough(carHailingApi.truckgetApplyList),
  },
})
