/*
 * Holds the muck types and the excavators of a site and forwards the requests about them. The
 * readers are given the name of the action that stores their answer, so renaming such an action
 * means changing that text too.
 */
import { defineStore } from 'pinia'
import { mucktypeApi, type SiteDigger, type SiteMuckType } from '@/api/endpoints/mucktype'
import { sameId, type Id } from '@/utils/loose'
import { passAddition, passNewest, passThrough } from './passThrough'
import { noRows, placeRows, readRows, type MarkedRows } from './usedRows'

const readDiggers = passNewest(mucktypeApi.diggerInfoList, 'MU_set_diggerList')

export const useMucktypeStore = defineStore('mucktype', {
  state: () => ({
    ...noRows<SiteMuckType>(),
    diggerList: [] as SiteDigger[],
    /** Whose excavators these are. */
    diggerSiteId: 0 as Id,
  }),

  actions: {
    GET_MUCK_TYPE_LIST(types?: MarkedRows<SiteMuckType>) {
      Object.assign(this, placeRows(types))
    },
    MU_set_diggerList(diggers: SiteDigger[] | null) {
      // An answer without data becomes an empty list, so pages can loop over it without a null
      // check.
      this.diggerList = diggers ?? []
    },

    GetMuckTypeList: readRows(mucktypeApi.list, 'GET_MUCK_TYPE_LIST'),
    MuckTypeAdd: passAddition(mucktypeApi.add, { added: '添加成功', known: -3 }),
    MuckTypeSelect: passThrough(mucktypeApi.select),
    MuckTypeUnBind: passThrough(mucktypeApi.unbind),
    AC_diggerInfoList(query: Parameters<typeof readDiggers>[0]): ReturnType<typeof readDiggers> {
      // The list is emptied before the request, so that a failed load for site 8 can't leave those
      // of site 7 on show. Compare first, then store the new id: the other way round no change
      // would be noticed.
      if (!sameId(this.diggerSiteId, query.projectId)) this.diggerList = []
      this.diggerSiteId = query.projectId
      return readDiggers.call(this, query)
    },
    AC_addDigger: passThrough(mucktypeApi.addDigger),
    AC_deleteDigger: passThrough(mucktypeApi.deleteDigger),
    ClearMuckType() {
      this.GET_MUCK_TYPE_LIST()
    },
  },
})
