/*
 * Keeps a project list and a phone number, and exposes the calls of wareBossApi as store actions.
 * The wrappers are built once, when the module loads, so the store itself has to reach them as
 * `this` at the call. Loading the project list goes through loadYards, which knows by name the
 * action that stores a list, and the calling component gets the list from the reply as well. The
 * two queries by day take their parameters and an optional cancel holder in one object, which
 * passDay splits into the endpoint's two arguments.
 */
import { defineStore } from 'pinia'
import {
  wareBossApi,
  type Asker,
  type DayQuery,
  type MaterialProject,
  type YardDay,
} from '@/api/endpoints/wareBoss'
import type { ApiReply, CallOptions } from '@/api/request'
import { listOf } from '@/utils/loose'
import { passData, passNewest, passThrough } from './passThrough'

/** `that` receives a `cancel` function that aborts the request. */
const passDay = (endpoint: (query: DayQuery, more: CallOptions) => Promise<ApiReply<YardDay | null>>) =>
  passThrough(({ params, that }: { params: DayQuery; that?: CallOptions['holder'] }) =>
    endpoint(params, { holder: that }),
  )

/**
 * The string has to match the name of the action below: the compiler may not notice when just one
 * of them is renamed.
 */
const loadYards = passNewest(wareBossApi.materialProjectlist, 'MU_Ware_Boss_set_project_list')

export const useWareBossStore = defineStore('wareBoss', {
  state: () => ({
    projectList: [] as MaterialProject[],
    bossPhone: '',
  }),

  actions: {
    // Replaces the whole list instead of merging, so projects absent from the new list disappear
    // from the state.
    MU_Ware_Boss_set_project_list(list: MaterialProject[]) {
      this.projectList = listOf(list)
    },
    Get_WREA_Boss_Phone(mobile: string) {
      this.bossPhone = mobile
    },

    // loadYards lives outside the store, so `call` lends it this store. Callers receive the bare
    // list, not the reply around it.
    async AC_Ware_Boss_materialProjectlist(asker: Asker): Promise<MaterialProject[]> {
      return (await loadYards.call(this, asker)).data
    },
    AC_Ware_addMaterialProject: passData(wareBossApi.addMaterialProject),
    AC_Ware_materialProjectEdit: passThrough(wareBossApi.materialProjectEdit),
    AC_Ware_wareProjectDelete: passThrough(wareBossApi.wareProjectDelete),
    AC_Ware_wareProjectDeleteList: passThrough(wareBossApi.wareProjectDeleteList),
    AC_Ware_wareProjectResume: passThrough(wareBossApi.wareProjectResume),

    AC_Ware_inOrderGetOrderByday: passDay(wareBossApi.inOrderGetOrderByday),
    AC_Ware_outOrderGetOrderByday: passDay(wareBossApi.outOrderGetOrderByday),
    AC_Ware_materialGetProjectCountList: passThrough(wareBossApi.materialGetProjectCountList),
    AC_Ware_inOrderGetDetailCountByDate: passThrough(wareBossApi.inOrderGetDetailCountByDate),
    AC_Ware_outOrderGetDetailCountByDate: passThrough(wareBossApi.outOrderGetDetailCountByDate),
    AC_Ware_getInOrderBySn: passThrough(wareBossApi.getInOrderBySn),
    AC_Ware_getOutOrderBySn: passThrough(wareBossApi.getOutOrderBySn),

    AC_Ware_materialStockAdd: passThrough(wareBossApi.materialStockAdd),
    AC_Ware_wareMaterialUnbind: passThrough(wareBossApi.wareMaterialUnbind),
    AC_Ware_getInOutList: passThrough(wareBossApi.getInOutList, { ok: 'any' }),
    AC_Ware_setStock: passThrough(wareBossApi.setStock),
    AC_Ware_updateDetail: passThrough(wareBossApi.updateDetail),
  },
})
