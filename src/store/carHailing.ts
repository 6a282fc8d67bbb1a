/*
 * Keeps the unfinished form with which a site boss hires trucks, and offers the requests of
 * carHailingApi as actions. The form belongs to one site: setting the site comes first, as it
 * empties the form if the site differs, and then what has been filled in is stored. The request
 * actions leave this state alone; they hand over to passThrough and return its outcome.
 */
import { defineStore } from 'pinia'
import { carHailingApi } from '@/api/endpoints/carHailing'
import { sameId, type Id } from '@/utils/loose'
import { passThrough } from './passThrough'

/** What a site boss fills in to hire trucks. */
export interface OrderInfo {
  title?: string
  /** "YYYY-MM-DD" */
  endTime?: string
  place?: string
  distance?: string
  volume?: string
  remark?: string
  /**
   * The one required field, so an empty form is { public: true } and not {}.
   */
  public: boolean
}

interface CarHailingState {
  /** The site to which the unfinished form belongs. */
  pid: Id
  orderInfo: OrderInfo
}

export const useCarHailingStore = defineStore('carHailing', {
  state: (): CarHailingState => ({ pid: '', orderInfo: { public: true } }),
  actions: {
    MU_set_carHailing_projectId(id: Id) {
      // Compared before pid is overwritten, or the form of the former site would be kept. Choosing
      // the same site again leaves the form as it is.
      if (!sameId(id, this.pid)) this.orderInfo = { public: true }
      this.pid = id
    },
    MU_set_carHailing_orderInfo(form: OrderInfo) {
      // Replaces the form as a whole, so fields missing from the new one are gone.
      this.orderInfo = form
    },

    AC_carHailing_createCarOrder: passThrough(carHailingApi.createCarOrder),
    AC_carHailing_orderList: passThrough(carHailingApi.orderlist),
    AC_notRead: passThrough(carHailingApi.notRead),
    AC_carHailing_orderDetail: passThrough(carHailingApi.orderDetail),
    AC_carHailing_orderStatus: passThrough(carHailingApi.orderStatus),
    AC_carHailing_getCarBossOrder: passThrough(carHailingApi.getcarbossorder),
    AC_orderDataStatistic: passThrough(carHailingApi.orderDataStatistic),
    AC_orderDataStatisticsCar: passThrough(carHailingApi.orderDataStatisticsCar),

    AC_carHailing_whiteList: passThrough(carHailingApi.whiteList),
    AC_carHailing_whiteSave: passThrough(carHailingApi.whiteSave),
    AC_carHailing_whiteDel: passThrough(carHailingApi.whiteDel),
    AC_carHailing_getInfoByMobile: passThrough(carHailingApi.getInfoByMobile),

    AC_truckApplyTask: passThrough(carHailingApi.truckApplyTask),
    AC_carbossstatus: passThrough(carHailingApi.carbossstatus),
    AC_getApplyList: passThrough(carHailingApi.getApplyList),
    AC_truckgetApplyList: passThrough(carHailingApi.truckgetApplyList),

    AC_getCarNumberInfo: passThrough(carHailingApi.getCarNumberInfo),
    AC_truckAddCar: passThrough(carHailingApi.truckAddCar),
    AC_truckMoveCar: passThrough(carHailingApi.truckMoveCar),
    AC_truckAddCarGroup: passThrough(carHailingApi.truckAddCarGroup),
    AC_carhailingSaveCarCompany: passThrough(carHailingApi.carhailingSaveCarCompany),
    AC_truckDeleteCar: passThrough(carHailingApi.truckDeleteCar),
    AC_truckDeleteCarGroup: passThrough(carHailingApi.truckDeleteCarGroup),
  },
})
