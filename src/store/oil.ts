import { defineStore } from 'pinia'
import { oilApi, type FuelStation } from '@/api/oil'
import { parseJson } from '@/utils/json'
import { passData, passThrough } from './passThrough'

export const useOilStore = defineStore('oil', {
  state: () => ({
    /** The fuel station that the user works on; empty before he has chosen one. */
    selectedOil: parseJson<Partial<FuelStation>>(localStorage.getItem('selectedOil'), {}),
  }),

  actions: {
    async AC_addUserToOilProject(person: Parameters<typeof oilApi.addUserToOilProject>[0]) {
      const reply = await oilApi.addUserToOilProject(person)
      if (reply.status === 0) return reply
      throw { ...reply, errmsg: '已经存在，不需要重复添加' }
    },
    AC_delOilprojectMap: passThrough(oilApi.delOilprojectMap, { ok: 'any' }),
    AC_auditModifyOilProject: passThrough(oilApi.auditModifyOilProject),
    AC_oilOrderApprove: passThrough(oilApi.oilOrderApprove, { ok: 'any' }),
    AC_cancelConfirm: passData(oilApi.cancelConfirm),
    AC_updateConfirm: passThrough(oilApi.updateConfirm, { ok: 'any' }),
  },
})
