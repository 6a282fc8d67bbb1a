/*
 * Keeps the chosen fuel station and the way its orders are recorded, and passes the requests of
 * the pages to the oil endpoints. The station is read from local storage when the state is built.
 * The order model picks one of two endpoints for the calendar; the other actions send the same
 * request under either model.
 */
import { defineStore } from 'pinia'
import { oilApi, type FuelStation, type StationDays } from '@/api/endpoints/oil'
import { parseJson } from '@/utils/json'
import { passData, passThrough } from './passThrough'

export const useOilStore = defineStore('oil', {
  state: () => ({
    /** The fuel station that the user works on; empty before he has chosen one. */
    selectedOil: parseJson<Partial<FuelStation>>(localStorage.getItem('selectedOil'), {}),
    /** 1: attendants record the orders; 0: drivers pay with a card. */
    switch_new_old_oil: 0,
    /** The stock changes that the calendar marks. */
    inoutReper: '2' as string | undefined,
  }),

  actions: {
    AC_oilCountCalendarOrderCount(days: StationDays) {
      // Model 1 asks the first endpoint; another value, such as the initial 0, asks the second.
      return (this.switch_new_old_oil === 1 ? oilApi.oilCountCalendarOrderCount : oilApi.getCalendarOrder)(
        days,
      )
    },
    AC_oilCountCalendarStockCount(days: StationDays) {
      return (this.switch_new_old_oil === 1 ? oilApi.oilCountCalendarStockCount : oilApi.calendarStock)(days)
    },
    async AC_addUserToOilProject(person: Parameters<typeof oilApi.addUserToOilProject>[0]) {
      const reply = await oilApi.addUserToOilProject(person)
      if (reply.status === 0) return reply
      // Any status but 0 is reported as a duplicate. The reply's other fields stay, so callers can
      // still read its status.
      throw { ...reply, errmsg: '已经存在，不需要重复添加' }
    },
    AC_deleteOilList: passThrough(oilApi.deleteOilList, { ok: 'any' }),
    AC_batchRecoverOilProject: passThrough(oilApi.batchRecoverOilProject),
    AC_delOilprojectMap: passThrough(oilApi.delOilprojectMap, { ok: 'any' }),
    AC_auditModifyOilProject: passThrough(oilApi.auditModifyOilProject),
    AC_oilOrderApprove: passThrough(oilApi.oilOrderApprove, { ok: 'any' }),
    AC_cancelConfirm: passData(oilApi.cancelConfirm),
    AC_updateConfirm: passThrough(oilApi.updateConfirm, { ok: 'any' }),
  },
})
