import { defineStore } from 'pinia'
import {
  oilApi,
  type CardFigures,
  type CardStockChange,
  type FlowFigures,
  type FlowQuery,
  type FuelOrder,
  type FuelStation,
  type OilPage,
  type OilStationRow,
  type StationDays,
  type StockBalances,
  type StockChange,
  type StockQuery,
} from '@/api/endpoints/oil'
import type { PlateScan } from '@/api/jsbridge'
import type { ApiReply } from '@/api/request'
import { tellFailure } from '@/api/tellFailure'
import { makeUploadPath, uploadNativeImage } from '@/api/upload'
import { printFuelTicket } from '@/print/otherTickets/fuelTicket'
import { serverWordsOr, type Wording } from '@/utils/failure'
import { parseJson } from '@/utils/json'
import { latestOnly } from '@/utils/latestOnly'
import { is, isOn, listOf, sameId, toNumber, type Id } from '@/utils/loose'
import { Role } from '@/utils/roles'
import { useAppStore } from '@/store/app'
import { passData, passThrough } from '@/store/passThrough'
import { useUserStore } from '@/store/user'
import { timeText } from '@/utils/time'
import { inDisplayOrder, stationModel, switchesOf } from './stations'

export interface PhotoItem {
  url: string
  isImage: true
  path: string
}

type Fields<Name extends keyof typeof oilApi> = Parameters<(typeof oilApi)[Name]>[0]

const emptyOrder = (time = '') => ({
  imgPath: '',
  image: '',
  plateNumber: '',
  pic: '',
  time,
  signatureBase64: [] as PhotoItem[],
  gunImgInfo: [] as PhotoItem[],
})

const balance = (stock?: Id, total?: Id) => ({ stock_balance: stock ?? '', total_balance: total ?? '' })

/** Resolves with a successful reply. A failure is shown as a toast, and rejects. */
async function told<Reply extends ApiReply>(asked: Promise<Reply>, wording?: Wording) {
  try {
    const reply = await asked
    if (reply.status !== 0) throw reply
    return reply
  } catch (failure) {
    throw tellFailure(failure, wording)
  }
}

const dataOrTold =
  <Req, Data>(endpoint: (record: Req) => Promise<ApiReply<Data>>) =>
  async (record = {} as Req) =>
    (await told(endpoint(record))).data

function pageResult<Row>(page: OilPage<Row> | null) {
  const { data, current_page, last_page, to, total } = page ?? {}
  return { data: listOf(data), page: current_page, lastPage: last_page, to, total }
}

const newestStations = latestOnly()

export const useOilStore = defineStore('oil', {
  state: () => ({
    projectList: [] as OilStationRow[],
    /** The fuel station that the user works on; empty before he has chosen one. */
    selectedOil: parseJson<Partial<FuelStation>>(localStorage.getItem('selectedOil'), {}),
    /** 1: attendants see amounts of money. */
    showPrice: toNumber(localStorage.getItem('showPrice'), 1),
    /** The order that is being entered; a new record for each vehicle. */
    oilOrder: emptyOrder(),
    reperOil: balance(),
    reperUrea: balance(),
    /** The stock pages' last tab. */
    inventoryTypeSelection: 0,
    /** The stock changes that the calendar marks. */
    inoutReper: '2' as string | undefined,
    /** 1: attendants record the orders; 0: drivers pay with a card. */
    switch_new_old_oil: 0,
  }),

  getters: {
    isOldModel: ({ switch_new_old_oil }) => switch_new_old_oil === 1,
  },

  actions: {
    MU_set_oilOrderInit() {
      this.oilOrder = emptyOrder(timeText())
    },
    MU_set_oilOrderInfo({ image = '', plateNumber, pic = '' }: PlateScan) {
      Object.assign(this.oilOrder, { imgPath: makeUploadPath(), image, plateNumber, pic, time: timeText() })
    },
    MU_set_signatureBase64(signature: PhotoItem) {
      this.oilOrder.signatureBase64.push(signature)
    },
    MU_set_gunImgInfo(photo: PhotoItem) {
      this.oilOrder.gunImgInfo.push(photo)
    },
    MU_selectedOilpro(station: Partial<FuelStation> = {}) {
      if (!sameId(station.id, this.selectedOil.id)) [this.reperOil, this.reperUrea] = [balance(), balance()]
      const configObj = switchesOf(station)
      this.selectedOil = {
        ...station,
        ...(configObj && { create_user: { ...station.create_user, configObj } }),
      }
      this.MU_setShowPrice(station.show_price || 0)
      localStorage.setItem('selectedOil', JSON.stringify(this.selectedOil))
    },
    MU_setChangeOilSwitch(model: number) {
      this.switch_new_old_oil = model
    },
    MU_setShowPrice(value: Id) {
      this.showPrice = toNumber(value, 0)
      localStorage.setItem('showPrice', String(value))
    },
    MU_setSelectedOilTiTle(title: string) {
      this.selectedOil.title = title
    },
    MU_changeReperOil({ stock, total }: { stock?: Id; total?: Id }) {
      this.reperOil = balance(stock, total)
    },
    MU_changeReperUrea({ urea_stock, urea_total_in }: StockBalances) {
      this.reperUrea = balance(urea_stock, urea_total_in)
    },
    MU_clear_oli_list() {
      this.projectList = []
    },
    MU_inventory_type_selection(tab: number) {
      this.inventoryTypeSelection = tab
    },
    MU_inout_reper(direction?: string) {
      this.inoutReper = direction
    },

    async AC_getOilProjectList(asker: Fields<'getOilProjectList'>) {
      const isNewest = newestStations()
      const station = this.selectedOil
      const reply = await oilApi.getOilProjectList(asker)
      const rows = reply.status === 0 ? listOf(reply.data) : []
      if (isNewest()) {
        const user = useUserStore()
        this.projectList = inDisplayOrder(rows, user.info.selectedRole)
        // Skipped if another station was opened during the request: that one keeps its own model.
        if (rows.length && user.actsAs(Role.oilBoss) && station === this.selectedOil)
          this.MU_setChangeOilSwitch(stationModel(rows[0]))
      }
      if (reply.status !== 0) throw reply
      return reply
    },

    async AC_oilOrderCreate(order: Fields<'oilorderCreate'>) {
      // Read before the request: by the time it is answered, the form may hold the next truck.
      const { pic, imgPath } = this.oilOrder
      const [signature] = this.oilOrder.signatureBase64
      const userId = useUserStore().info.id
      const reply = await passThrough(oilApi.oilorderCreate)(order)
      if (pic) uploadNativeImage(userId, pic, imgPath)
      if (signature) uploadNativeImage(userId, signature.url, signature.path)
      void printFuelTicket({ id: reply.data?.id, printNum: useAppStore().oilPrintNum })
      return reply
    },

    /** The old model answers with orders and their figures, the other with figures alone. */
    AC_getOilOrderList(
      query: FlowQuery | StationDays,
    ): Promise<ApiReply<(OilPage<FuelOrder> & FlowFigures & CardFigures) | null>> {
      return this.isOldModel
        ? passThrough(oilApi.oilorderList)(query as FlowQuery)
        : passThrough(oilApi.getCardOrderCount)(query as StationDays)
    },
    AC_oilCountCalendarOrderCount(days: StationDays) {
      return (this.isOldModel ? oilApi.oilCountCalendarOrderCount : oilApi.getCalendarOrder)(days)
    },
    AC_oilCountCalendarStockCount(days: StationDays) {
      return (this.isOldModel ? oilApi.oilCountCalendarStockCount : oilApi.calendarStock)(days)
    },

    /** Call it before a request. The returned function stores the balance, unless the station has changed. */
    balanceTaker(material: Id) {
      const { id } = this.selectedOil
      return (balances: StockBalances | null) => {
        if (id !== this.selectedOil.id) return
        if (is(material, 0))
          this.MU_changeReperOil({ stock: balances?.stock_number, total: balances?.total_in })
        else this.MU_changeReperUrea(balances ?? {})
      }
    },
    async readStock(list: 'getStocktList' | 'getInOilStocktList' | 'getOutOilStocktList', query: StockQuery) {
      const take = this.balanceTaker(query.material_type)
      const { data } = await told(oilApi[list](query))
      take(data)
      return pageResult(data)
    },
    AC_getStocktList(query: StockQuery) {
      return this.readStock('getStocktList', query)
    },
    AC_getInOilStocktList(query: StockQuery) {
      return this.readStock('getInOilStocktList', query)
    },
    AC_getOutOilStocktList(query: StockQuery) {
      return this.readStock('getOutOilStocktList', query)
    },
    async AC_getStockHistory(query: Fields<'getStockHistory'>) {
      const take = this.balanceTaker(0)
      const { data } = await told(oilApi.getStockHistory(query))
      take({ stock_number: data?.count?.stock || '0', total_in: data?.count?.totalIn || '0' })
      return pageResult(data)
    },
    async AC_changeStork(change: StockChange | CardStockChange) {
      const wording = serverWordsOr('网络异常')
      if (!this.isOldModel) {
        await told(oilApi.setStock(change as CardStockChange), wording)
        return
      }
      const take = this.balanceTaker((change as StockChange).material_type)
      const { data } = await told(oilApi.changeStockApi(change as StockChange), wording)
      take({ ...data, stock_number: data?.stock_balance })
    },
    async AC_deleteOilStock(record: Fields<'deleteOilStockt'>) {
      const take = this.balanceTaker(record.material_type)
      const reply = await told(oilApi.deleteOilStockt(record))
      take(reply.data)
      return reply
    },
    AC_oilStocktRemark: passThrough(oilApi.oilStocktRemark, { ok: 'any' }),

    async AC_oilVerifyWhiteUser(asker: Fields<'oilWhiteMembers'>) {
      const reply = await oilApi.oilWhiteMembers(asker)
      if (reply.status === 0 && isOn(reply.data?.isOilUserWhite)) return reply
      throw reply
    },
    async AC_addUserToOilProject(person: Fields<'addUserToOilProject'>) {
      const reply = await oilApi.addUserToOilProject(person)
      if (reply.status === 0) return reply
      throw tellFailure({ ...reply, errmsg: '已经存在，不需要重复添加' })
    },
    AC_getOilProjectInfo: passThrough(oilApi.getOilProjectInfo),
    AC_getOilProjectListByOwnMobile: passThrough(oilApi.getOilProjectListByOwnMobile, { ok: 'any' }),
    AC_createOilProject: passThrough(oilApi.createOilProject, { ok: 'any' }),
    AC_modifyOilProject: passThrough(oilApi.modifyOilProject, { ok: 'any' }),
    AC_managerModifyOilProject: passThrough(oilApi.managerModifyOilProject, { ok: 'any' }),
    AC_auditModifyOilProject: passThrough(oilApi.auditModifyOilProject),
    AC_deleteOilProject: passThrough(oilApi.deleteOilProject, { ok: 'any' }),
    AC_deleteOilList: passThrough(oilApi.deleteOilList, { ok: 'any' }),
    AC_recoverOilProject: passThrough(oilApi.recoverOilProject, { ok: 'any' }),
    AC_batchRecoverOilProject: passThrough(oilApi.batchRecoverOilProject),
    AC_oilAdminWork: passThrough(oilApi.oilAdminWork),
    AC_oilAdminOffWork: passThrough(oilApi.oilAdminOffWork),
    AC_getRoleListByProjectId: passThrough(oilApi.getRoleListByProjectId),
    AC_delOilprojectMap: passThrough(oilApi.delOilprojectMap, { ok: 'any' }),

    AC_getOilScanCarList: passThrough(oilApi.getOilScanCarList),
    AC_priceConfig: passThrough(oilApi.priceConfig, { ok: 'any' }),
    AC_delPriceConfig: passThrough(oilApi.delPriceConfig, { ok: 'any' }),
    AC_getOilorderInfo: passThrough(oilApi.getOilorderInfo),
    AC_getOilorderDetails: dataOrTold(oilApi.getOilorderDetails),
    AC_updateOilorder: dataOrTold(oilApi.updateOilorder),
    AC_oilOrderCancel: passThrough(oilApi.oilOrderCancel),
    AC_cancelList: dataOrTold(oilApi.cancelList),
    AC_cancelConfirm: passData(oilApi.cancelConfirm),
    AC_updateConfirm: passThrough(oilApi.updateConfirm, { ok: 'any' }),
    AC_oilOrderApprove: passThrough(oilApi.oilOrderApprove, { ok: 'any' }),
    AC_oilOrderApproveStatus: passThrough(oilApi.oilOrderApproveStatus, { ok: 'any' }),

    AC_getCardOrderLists: passThrough(oilApi.getCardOrderLists),
    AC_getOrderDetail: passThrough(oilApi.getOrderDetail),
    AC_refund: passThrough(oilApi.refund),
    async AC_addCheckPlate(plate: Fields<'addCheckPlate'>) {
      return told(oilApi.addCheckPlate(plate))
    },
  },
})
