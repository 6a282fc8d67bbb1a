import { defineStore } from 'pinia'
import { carHailingApi } from '@/api/endpoints/carHailing'
import { passThrough } from './passThrough'

export const useCarHailingStore = defineStore('carHailing', {
  actions: {
    AC_carHailing_getInfoByMobile: passThrough(carHailingApi.getInfoByMobile),
    AC_carbossstatus: passThrough(carHailingApi.carbossstatus),
    AC_getCarNumberInfo: passThrough(carHailingApi.getCarNumberInfo),
    AC_getApplyList: passThrough(carHailingApi.getApplyList),
    AC_truckAddCar: passThrough(carHailingApi.truckAddCar),
    AC_truckMoveCar: passThrough(carHailingApi.truckMoveCar),
    AC_truckAddCarGroup: passThrough(carHailingApi.truckAddCarGroup),
    AC_carhailingSaveCarCompany: passThrough(carHailingApi.carhailingSaveCarCompany),
    AC_truckgetApplyList: passThrough(carHailingApi.truckgetApplyList),
  },
})
