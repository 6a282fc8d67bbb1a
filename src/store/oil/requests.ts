/*
 * Collects the oil requests that need no state, so that the store can spread them into its
 * actions. Most are an endpoint wrapped by a helper, which decides what the caller receives; those
 * made with dataOrTold resolve with the data alone and show a failure as a toast. The store
 * spreads this object first, so an action of the same name written there replaces the one from
 * here.
 */
import { oilApi } from '@/api/endpoints/oil'
import { passData, passThrough } from '@/store/passThrough'
import { isOn } from '@/utils/loose'
import { dataOrTold } from './replies'

/**
 * The type of an endpoint's first argument, looked up by the endpoint's name. If the endpoint
 * changes its fields, the actions that use this type are checked against the new ones.
 */
export type Fields<Name extends keyof typeof oilApi> = Parameters<(typeof oilApi)[Name]>[0]

/** The store's actions that touch nothing of its state. */
export const requests = {
  async AC_oilVerifyWhiteUser(asker: Fields<'oilWhiteMembers'>) {
    const reply = await oilApi.oilWhiteMembers(asker)
    // Two conditions must hold: the request succeeded and the user is on the list. A user who
    // isn't on it therefore rejects with a reply whose status is 0, so a caller can't take each
    // rejection for a failed request.
    if (reply.status === 0 && isOn(reply.data?.isOilUserWhite)) return reply
    throw reply
  },
  async AC_addUserToOilProject(person: Fields<'addUserToOilProject'>) {
    const reply = await oilApi.addUserToOilProject(person)
    if (reply.status === 0) return reply
    // The server's own message is replaced for every status but 0. What is thrown is a plain
    // object and not an Error, so callers read errmsg, not message.
    throw { ...reply, errmsg: '已经存在，不需要重复添加' }
  },
  AC_getOilProjectInfo: passThrough(oilApi.getOilProjectInfo),
  AC_getOilProjectListByOwnMobile: passThrough(oilApi.getOilProjectListByOwnMobile, { ok: 'any' }),
  AC_createOilProject: passThrough(oilApi.createOilProject),
  AC_modifyOilProject: passThrough(oilApi.modifyOilProject, { ok: 'any' }),
  AC_managerModifyOilProject: passThrough(oilApi.managerModifyOilProject),
  AC_auditModifyOilProject: passThrough(oilApi.auditModifyOilProject),
  AC_deleteOilProject: passThrough(oilApi.deleteOilProject, { ok: 'any' }),
  AC_deleteOilList: passThrough(oilApi.deleteOilList, { ok: 'any' }),
  AC_recoverOilProject: passThrough(oilApi.recoverOilProject, { ok: 'any' }),
  AC_batchRecoverOilProject: passThrough(oilApi.batchRecoverOilProject),
  AC_getRoleListByProjectId: passThrough(oilApi.getRoleListByProjectId),
  AC_delOilprojectMap: passThrough(oilApi.delOilprojectMap, { ok: 'any' }),

  AC_getOilScanCarList: passThrough(oilApi.getOilScanCarList),
  AC_priceConfig: passThrough(oilApi.priceConfig, { ok: 'any' }),
  AC_delPriceConfig: passThrough(oilApi.delPriceConfig, { ok: 'any' }),
  AC_getOilorderInfo: passThrough(oilApi.getOilorderInfo),
  AC_getOilorderDetails: dataOrTold(oilApi.getOilorderDetails),
  AC_updateOilorder: passData(oilApi.updateOilorder),
  AC_oilOrderCancel: passThrough(oilApi.oilOrderCancel),
  AC_cancelList: dataOrTold(oilApi.cancelList),
  AC_cancelConfirm: passData(oilApi.cancelConfirm),
  AC_updateConfirm: passThrough(oilApi.updateConfirm, { ok: 'any' }),
  AC_oilOrderApprove: passThrough(oilApi.oilOrderApprove, { ok: 'any' }),
  AC_oilOrderApproveStatus: passThrough(oilApi.oilOrderApproveStatus, { ok: 'any' }),

  AC_getCardOrderLists: passThrough(oilApi.getCardOrderLists),
  AC_getOrderDetail: passThrough(oilApi.getOrderDetail),
  AC_confirmCardOrder: passThrough(oilApi.updateCardOrder),
  AC_reprintCardOrder: passThrough(oilApi.addPrintHistory),
  AC_refund: passThrough(oilApi.refund),
  AC_addCheckPlate: passThrough(oilApi.addCheckPlate),
  AC_oilStocktRemark: passThrough(oilApi.oilStocktRemark, { ok: 'any' }),
}
