/*
 * Keeps the dump sites of a building site as marked rows and passes the requests about them and
 * their prices on to the server. The list request names GET_MUCK_PLACE_LIST, the one action here
 * that writes the rows.
 */
import { defineStore } from 'pinia'
import { muckplaceApi, type SiteMuckPlace } from '@/api/endpoints/muckplace'
import { passAddition, passThrough } from './passThrough'
import { noRows, placeRows, readRows, type MarkedRows } from './usedRows'

export const useMuckplaceStore = defineStore('muckplace', {
  state: () => noRows<SiteMuckPlace>(),

  actions: {
    GET_MUCK_PLACE_LIST(places?: MarkedRows<SiteMuckPlace>) {
      // Merges into the store's state, so a field that placeRows() doesn't return keeps its old
      // value.
      Object.assign(this, placeRows(places))
    },

    GetMuckPlaceList: readRows(muckplaceApi.list, 'GET_MUCK_PLACE_LIST'),
    MuckPlaceAdd: passAddition(muckplaceApi.add, { added: '添加成功', known: -3 }),
    MuckPlaceSelect: passThrough(muckplaceApi.select),
    MuckPlaceUnBind: passThrough(muckplaceApi.unbind),
    GetPriceList: passThrough(muckplaceApi.getPriceList),
    GetPriceListAction: passThrough(muckplaceApi.getUnitPriceList),
    setPriceListAction: passThrough(muckplaceApi.setPriceListByMuck),
    BatchAddPrice: passThrough(muckplaceApi.batchAddPrice),
    getBossMuckPlaceList: passThrough(muckplaceApi.getBossMuckPlaceList),
    addBossMuckPlace: passThrough(muckplaceApi.addBossMuckPlace),
    AuditModifyMuckPlace: passThrough(muckplaceApi.auditModifyMuckPlace),
    ClearMuckPlace() {
      // Without an argument the rows are placed from nothing, which empties the list.
      this.GET_MUCK_PLACE_LIST()
    },
  },
})
