/*
 * Keeps what the yard screens share while an order is modified: a draft of the order, the reason
 * for the change, the administrators on duty and the tab to show next. The setters write this
 * state at once and send nothing. The other actions are each built from one wareApi endpoint by
 * passThrough or passData and name none of this state, so an edited draft has to be handed to an
 * update action by the caller.
 */
import { defineStore } from 'pinia'
import { wareApi, type YardCountSummary, type YardServerOrder } from '@/api/endpoints/ware'
import { listOf } from '@/utils/loose'
import { passData, passThrough } from './passThrough'

export const useWareStore = defineStore('ware', {
  state: () => ({
    /** The order that is being modified. */
    orderModify: {} as Partial<YardServerOrder>,
    orderModifyReason: '',
    /** The administrators on duty at the chosen yard. */
    workManager: [] as NonNullable<YardCountSummary['workManager']>,
    /** The tab that the station shows next: "1" or "car" in, "2" or "place" out, "zd" the report. */
    tabBefore: '1',
  }),

  actions: {
    SET_ORDERMODIFY(order: Partial<YardServerOrder>) {
      // Keeps the given object itself, not a copy, so later edits of single fields also show in
      // the caller's order.
      this.orderModify = order
    },
    SET_EDIT_ORDERMODIFY<Field extends keyof YardServerOrder>(change: {
      type: Field
      info: YardServerOrder[Field]
    }) {
      this.orderModify[change.type] = change.info
    },
    SET_EDIT_ORDERMODIFYREASON(reason: string) {
      this.orderModifyReason = reason
    },
    SET_EDIT_WORKMANAGER(list: YardCountSummary['workManager']) {
      // A summary may come without its list, which listOf turns into an empty one.
      this.workManager = listOf(list)
    },
    SET_TABBEFORE(tab: string) {
      this.tabBefore = tab
    },

    Ac_inOrderGetOrderById: passThrough(wareApi.inOrderGetOrderById),
    Ac_outOrderGetOrderById: passThrough(wareApi.outOrderGetOrderById),
    Ac_getMuckOrderById: passThrough(wareApi.getMuckOrderBySn),
    Ac_inOrderWareUpdateOrder: passThrough(wareApi.inOrderUpdateOrder),
    Ac_outOrderWareUpdateOrder: passThrough(wareApi.outOrderUpdateOrder),
    AC_getCountByDate: passData(wareApi.getCountByDate),
    AC_inOrderWareCarCountList_api: passThrough(wareApi.inOrderCarCountList),
    AC_outOrderWareCarCountList_api: passThrough(wareApi.outOrderCarCountList),
    Ac_inOrderList: passThrough(wareApi.inOrderList),
    Ac_outOrderList: passThrough(wareApi.outOrderList),
    Ac_getManagers: passThrough(wareApi.getManagers),
    AC_getWareUserList: passThrough(wareApi.userList),
    AC_ware_addUserToProject: passThrough(wareApi.addUserToProject),
    AC_ware_deleteUserFromProject: passThrough(wareApi.deleteUserFromProject),
    AC_ware_wareCountMaterialCalendarOrderCount: passThrough(wareApi.materialCalendarOrderCount),
  },
})
