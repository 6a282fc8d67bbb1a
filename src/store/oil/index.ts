/*
 * Keeps what the fuel pages share: the user's stations, the one he works on, the order being
 * entered and the balances of oil and urea. Choosing another station drops the balances of the
 * last one. An action that updates a balance makes a taker before its request and hands it the
 * answer, which is ignored if the station has changed since. The order model picks the endpoint
 * for the order list, the calendars and the stock changes. Changes of duty are sent one after
 * another, and a station list that overlaps with one is read again.
 */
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
import { makeUploadPath, uploadNativeImage } from '@/api/upload'
import { printFuelTicket } from '@/print/otherTickets/fuelTicket'
import { parseJson } from '@/utils/json'
import { latestOnly } from '@/utils/latestOnly'
import { is, listOf, sameId, toNumber, type Id } from '@/utils/loose'
import { Role } from '@/utils/roles'
import { useAppStore } from '@/store/app'
import { passThrough } from '@/store/passThrough'
import { useUserStore } from '@/store/user'
import { timeText } from '@/utils/time'
import { changeDuty, readWithDuty, withDuty } from './duty'
import { emptyOrder, type PhotoItem } from './orders'
import { pageResult, told } from './replies'
import { requests, type Fields } from './requests'
import { inDisplayOrder, stationModel, switchesOf } from './stations'

/**
 * A missing figure becomes an empty text, while a stock of 0 stays 0, because ?? replaces null and
 * undefined but not zero.
 */
const balance = (stock?: Id, total?: Id) => ({ stock_balance: stock ?? '', total_balance: total ?? '' })

const balanceFields = ['stock_number', 'total_in', 'urea_stock', 'urea_total_in'] as const

/**
 * Shared by all loads of the station list. Each call makes the loads before it outdated, and the
 * function it returns tells whether its own load is still the newest.
 */
const newestStations = latestOnly()
const createOrder = passThrough(oilApi.oilorderCreate)
const changeCardStock = passThrough(oilApi.setStock)
const changeStock = passThrough(oilApi.changeStockApi)
const goToWork = passThrough(oilApi.oilAdminWork)
const goOffWork = passThrough(oilApi.oilAdminOffWork)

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
    ...requests,

    MU_set_oilOrderInit() {
      // A whole new record, so that no photo, signature or typed amount of the last vehicle
      // reaches the next order.
      this.oilOrder = emptyOrder(timeText())
    },
    /** The photo of the truck is uploaded under a path of the order's own. */
    MU_set_oilOrderInfo({ image = '', plateNumber, pic }: PlateScan) {
      // Without a picture nothing is uploaded and the path stays empty.
      const imgPath = pic ? uploadNativeImage(useUserStore().info.id, pic, makeUploadPath()) : ''
      Object.assign(this.oilOrder, { imgPath, image, plateNumber, time: timeText() })
    },
    MU_set_signatureBase64(signature: PhotoItem) {
      this.oilOrder.signatureBase64.push(signature)
    },
    MU_set_gunImgInfo(photo: PhotoItem) {
      this.oilOrder.gunImgInfo.push(photo)
    },
    MU_selectedOilpro(station: Partial<FuelStation> = {}) {
      // This must run before selectedOil is replaced, since it compares the new id with the old
      // one. Opening the same station again keeps its balances.
      if (!sameId(station.id, this.selectedOil.id)) [this.reperOil, this.reperUrea] = [balance(), balance()]
      // The switches arrive as JSON text in the creator's config. If that gives no value, the
      // station is stored without a configObj.
      const configObj = switchesOf(station)
      this.selectedOil = {
        ...station,
        ...(configObj && { create_user: { ...station.create_user, configObj } }),
      }
      // A station without the setting hides its prices. That differs from the start of the app,
      // where a missing stored value counts as 1 and shows them.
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
    /** Also drops a list that is still under way: it belongs to the user's last role. */
    MU_clear_oli_list() {
      newestStations()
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
      // The object itself is remembered, not its id. MU_selectedOilpro builds a new object each
      // time, so even choosing the same station again counts as a change.
      const station = this.selectedOil
      const reply = await readWithDuty(() => oilApi.getOilProjectList(asker))
      // A refused reply empties the list below before it is thrown to the caller. If the request
      // itself rejects, this line isn't reached and the old list stays.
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
      const reply = await createOrder(order)
      // A vehicle with an empty plate is named on the ticket by its oilcar_sn.
      const vehicle = order.oilcar_plate_number || order.oilcar_sn
      // Reached after createOrder has resolved, so a rejected order prints nothing. The caller
      // gets the reply without waiting for the printer.
      void printFuelTicket({ id: reply.data?.id, printNum: useAppStore().oilPrintNum, vehicle })
      return reply
    },

    /** The old model answers with orders and their figures, the other with figures alone. */
    AC_getOilOrderList(
      query: FlowQuery | StationDays,
    ): Promise<ApiReply<(OilPage<FuelOrder> & FlowFigures & CardFigures) | null>> {
      // The casts are needed because the kind of query depends on the model, which the type
      // checker can't see. Callers must pass the query that fits the current model.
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
      // The id is read now, not when the answer comes. If 501 is asked about and 502 is opened
      // meanwhile, the ids differ and the answer of 501 is dropped.
      const { id } = this.selectedOil
      return (balances: StockBalances | null) => {
        if (id !== this.selectedOil.id) return
        // Material 0 goes to the oil balance, any other to the urea balance.
        if (is(material, 0))
          this.MU_changeReperOil({ stock: balances?.stock_number, total: balances?.total_in })
        else this.MU_changeReperUrea(balances ?? {})
      }
    },
    async readStock(list: 'getStocktList' | 'getInOilStocktList' | 'getOutOilStocktList', query: StockQuery) {
      // Taken before the await; afterwards it would remember the station of that moment and let a
      // late answer through.
      const take = this.balanceTaker(query.material_type)
      const { data } = await told(oilApi[list](query))
      // A station without any delivery has no balances yet.
      take(Object.fromEntries(balanceFields.map((field) => [field, data?.[field] || 0])))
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
      // The history calls its figures stock and totalIn, so they are renamed to the fields that
      // the taker reads. It is made for material 0, so the urea balance stays untouched.
      take({ stock_number: data?.count?.stock || '0', total_in: data?.count?.totalIn || '0' })
      return pageResult(data)
    },
    async AC_changeStork(change: StockChange | CardStockChange) {
      // With card payment the reply goes straight to the caller and no balance is stored.
      if (!this.isOldModel) return changeCardStock(change as CardStockChange)
      const take = this.balanceTaker((change as StockChange).material_type)
      const reply = await changeStock(change as StockChange)
      // The reply calls the new stock stock_balance, but the taker reads stock_number. It stands
      // after the spread so that it wins over a field of the same name.
      take({ ...reply.data, stock_number: reply.data?.stock_balance })
      return reply
    },
    async AC_deleteOilStock(record: Fields<'deleteOilStockt'>) {
      const take = this.balanceTaker(record.material_type)
      const reply = await told(oilApi.deleteOilStockt(record))
      take(reply.data)
      return reply
    },
    AC_oilAdminWork(duty: Fields<'oilAdminWork'>) {
      // The list shows the new duty before the server has answered, and marks the other stations
      // as off duty.
      this.projectList = withDuty(this.projectList, duty.projectId)
      return changeDuty(() => goToWork(duty))
    },
    async AC_oilAdminOffWork(duty: Fields<'oilAdminOffWork'>) {
      const reply = await changeDuty(() => goOffWork(duty))
      // Unlike going to work, this waits for the server, so a failure leaves the list as it was.
      // Without a station id nobody is marked as working.
      this.projectList = withDuty(this.projectList)
      return reply
    },
  },
})
