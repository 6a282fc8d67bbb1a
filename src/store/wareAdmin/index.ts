/*
 * Holds a yard administrator's working state, from going on duty and choosing a yard to weighing a
 * truck twice. Yard lists and configurations arrive through dualRead, and the chosen yard's
 * configuration fills the lists that the forms offer. A scan begins a new orderInfo, the scale and
 * the forms fill it in, and the create and supply actions hand it to orders.ts, which works on
 * this same store. The yard, its settings and the numbers fetched ahead are also written to
 * localStorage, from which the state starts next time.
 */
import { defineStore } from 'pinia'
import { dualRead, readPhoneCopy } from '@/api/dualRead'
import type { YardServerOrder } from '@/api/endpoints/ware'
import { wareAdminApi, type YardConfiguration } from '@/api/endpoints/wareAdmin'
import { wareBossApi, type Asker, type MaterialProject } from '@/api/endpoints/wareBoss'
import { jsbridge, type PlateScan } from '@/api/jsbridge'
import { passData, passThrough } from '@/store/passThrough'
import { chosenShift } from '@/utils/chosenShift'
import { WARE_ADMIN_PROJECT_CONFIG, WARE_ORDER_SN_2 } from '@/utils/local_key'
import { listOf, sameId, type Id } from '@/utils/loose'
import { shiftCodeAt } from '@/utils/shift'
import { tons } from '@/utils/tons'
import type { Direction } from '@/utils/yard'
import {
  fetchNumber,
  findOpenOrder,
  sendFirstWeighing,
  sendSecondWeighing,
  type OpenOrderQuery,
} from './orders'
import { dutyHere, state, YARD_KEY, type Choice, type Duty, type YardSettings } from './state'
import { newWeighing, type WeighingField } from './weighing'

interface OrderNumber {
  type: Direction
  projectId: Id
  orderSn?: string
}

const keep = (key: string, value: object) => localStorage.setItem(key, JSON.stringify(value))

/**
 * A side that is null or missing becomes an empty list, so a map that has only "out" still empties
 * the former "in" list.
 */
const bothSides = <Row, Made>(
  sides: Partial<Record<Direction, Row[] | null>>,
  make: (row: NonNullable<Row>) => Made,
) => ({
  in: listOf(sides.in).map(make),
  out: listOf(sides.out).map(make),
})

export const useWareAdminStore = defineStore('wareAdmin', {
  state,

  getters: {
    /** The in materials, after the muck type of the linked site order if the yard doesn't list it. */
    mergeMaterialList({ materialList, orderInfo: { muckType } }): Choice[] {
      const own = materialList.in
      // While the yard's own list is empty nothing is added, as it can't be told yet whether the
      // type is foreign. With a list of only 碎石 (id 7), the type 淤泥 gives the ids -1 and 7, while
      // 碎石 gives just 7.
      const isForeign = muckType && own.length && !own.some(({ title }) => title === muckType)
      return isForeign ? [{ title: muckType, id: -1 }, ...own] : own
    },
  },

  actions: {
    // Yards and duty
    MU_Ware_set_project_admin_list(list: MaterialProject[]) {
      const yards = Array.isArray(list) ? listOf(list) : []
      // The duty is restored from stored text and may hold its id as a string, so "602" has to
      // match 602.
      const isOnDuty = (yard: MaterialProject) => sameId(yard.project_id_FK, this.workProject.id)
      this.projectList = [...yards.filter(isOnDuty), ...yards.filter((yard) => !isOnDuty(yard))]
    },
    MU_Ware_set_selected_project(yard: Partial<MaterialProject>) {
      this.project = yard
      keep(YARD_KEY, yard)
    },
    AC_Ware_set_selected_project(yard: Partial<MaterialProject> = {}) {
      this.MU_Ware_set_selected_project(yard)
    },
    MU_Ware_WORKPROJECT(duty: Duty) {
      this.workProject = duty
      dutyHere.set(JSON.stringify(duty))
    },
    /** "0" day, "1" night; empty off duty. After a duty that was never ended, the hour decides. */
    shift() {
      // Only the code "4" counts as night here; every other code gives "0".
      const byHour = shiftCodeAt(new Date()) === '4' ? '1' : '0'
      // With `??` the hour is used only when no shift is stored at all; a stored empty string
      // would be returned as it is.
      return chosenShift.get() ?? (this.workProject.id ? byHour : '')
    },
    async AC_Ware_Admin_materialProjectlist(asker: Asker) {
      // The phone's copy can fill projectList before the server has answered. The list is returned
      // only after the whole read, so the caller gets the final state.
      await dualRead({
        key: `wareProjectList${asker.userId}`,
        server: () => wareBossApi.materialProjectlist(asker),
        apply: (list) => this.MU_Ware_set_project_admin_list(list),
      })
      return this.projectList
    },
    AC_Ware_wareAdminWork: passThrough(wareAdminApi.wareAdminWork),
    AC_Ware_wareAdminOff: passThrough(wareAdminApi.wareAdminOff),
    AC_Ware_getProjectListByMobile: passThrough(wareAdminApi.getProjectListByMobile, { ok: 'any' }),

    // Settings of the chosen yard
    MU_Ware_setConfig(config: YardSettings) {
      this.config = config
    },
    MU_Ware_setConfigOne({ key, value }: { key: string; value: unknown }) {
      // Builds a new object, so the settings object that was handed to MU_Ware_setConfig isn't
      // changed.
      this.config = { ...this.config, [key]: value }
    },
    AC_Ware_get_wareConfig(yardId: Id) {
      // Not awaited: the caller goes on with the present settings, and the phone's copy replaces
      // them when it arrives.
      void readPhoneCopy<YardSettings>(
        `${WARE_ADMIN_PROJECT_CONFIG}_${yardId}`,
        () => this.config,
        (config) => {
          this.MU_Ware_setConfig(config)
          // The phone keeps one copy for each yard, but localStorage has a single one under the
          // bare key, that of the yard read or changed last.
          keep(WARE_ADMIN_PROJECT_CONFIG, config)
        },
      )
    },
    AC_Ware_set_wareConfig(setting: { key: string; value: unknown }) {
      // The change must come first, because both saves below write this.config whole. The phone's
      // key comes from the chosen yard, so that has to be selected before.
      this.MU_Ware_setConfigOne(setting)
      keep(WARE_ADMIN_PROJECT_CONFIG, this.config)
      jsbridge.saveData({
        key: `${WARE_ADMIN_PROJECT_CONFIG}_${this.project.id}`,
        value: JSON.stringify(this.config),
      })
    },

    // What the forms offer
    MU_Ware_set_projectConfigList(list: YardConfiguration[]) {
      this.projectConfigList = listOf(list)
    },
    /** A list that the yard's configuration lacks stays as it is. */
    MU_Ware_set_projectConfig() {
      // Needs both the configuration list and the chosen yard. If either is missing nothing
      // matches, and the lists on offer stay untouched.
      const yard = this.projectConfigList.find(({ id }) => sameId(id, this.project.id))
      if (!yard) return
      const {
        material_map_related: materials,
        car_type_map_related: carTypes,
        client_map_related: clients,
      } = yard
      if (materials)
        this.materialList = bothSides(materials, ({ material_related: one }) => ({
          title: one?.material ?? '',
          id: one?.id ?? '',
        }))
      if (carTypes) this.carTypeList = bothSides(carTypes, (row) => row)
      if (clients) this.clientList = bothSides(clients, (row) => row)
      // The muck type may have been set before this list came. If it had the makeshift id -1 and
      // the yard does list it, it now gets the real id, say 7.
      this.chooseMuckType()
    },
    MU_Ware_setConfigList(materials: { in: Choice[] }) {
      this.materialList.in = materials.in
    },
    /** Offers the muck type of a linked site order as a material; without one, takes the offer back. */
    MU_Ware_mergeMaterialList(muckType?: { title: string; id?: Id }) {
      // Must be set before chooseMuckType, which reads it from orderInfo. The id passed with the
      // muck type isn't used: the material's id comes from the yard's list, or is -1.
      this.orderInfo.muckType = muckType?.title ?? ''
      if (muckType) this.chooseMuckType()
      else Object.assign(this.orderInfo, { materialId: '', materialTitle: '' })
    },
    /** Another material that the user has chosen stays. */
    chooseMuckType() {
      const { muckType, materialId, materialTitle } = this.orderInfo
      // An empty materialId means that nothing is chosen yet. A material whose title equals the
      // muck type is looked up again, since its id may have changed from -1 to the yard's own.
      if (!muckType || (materialId !== '' && materialTitle !== muckType)) return
      // Searches the merged list, so a foreign type is found with id -1. With no materials loaded
      // nothing is found, and the choice waits for MU_Ware_set_projectConfig.
      const material = this.mergeMaterialList.find(({ title }) => title === muckType)
      if (material) Object.assign(this.orderInfo, { materialId: material.id, materialTitle: muckType })
    },
    AC_Ware_configList(asker: Asker) {
      return dualRead({
        key: `wareProjectListConfig${asker.userId}`,
        server: () => wareAdminApi.configList(asker),
        apply: (list, from) => {
          this.MU_Ware_set_projectConfigList(list)
          // The phone's copy only fills projectConfigList; the lists on offer change when the
          // server's answer comes.
          if (from === 'server') this.MU_Ware_set_projectConfig()
        },
      })
    },
    AC_materialList: passData(wareAdminApi.materialList),
    AC_addMaterial: passData(wareAdminApi.materialAdd),
    AC_materialDel: passData(wareAdminApi.materialDel),
    AC_clientList: passData(wareAdminApi.clientList),
    AC_clientAdd: passData(wareAdminApi.clientAdd),
    AC_clientDel: passData(wareAdminApi.clientDel),
    AC_carTypeList: passData(wareAdminApi.carTypeList),
    AC_carTypeAdd: passData(wareAdminApi.carTypeAdd),
    AC_carTypeDel: passData(wareAdminApi.carTypeDel),

    // The truck on the scale
    MU_Ware_initOrderInfo() {
      // Has to be a new object, not a cleared one: AC_Ware_getInitInfo and orders.ts hold on to
      // the record of their own truck across a wait. The yard's id and title are copied now, so
      // the yard must be selected before the scan.
      this.orderInfo = newWeighing(this.project)
    },
    MU_Ware_setOrderInfoByScan({ path = '', pic = '', angle = '', plateNumber, image = '' }: PlateScan) {
      // Fields that the scan lacks are blanked, so no photo of an earlier scan remains in the
      // record.
      Object.assign(this.orderInfo, { img: [path], scan_plant_pic: pic, angle, plateNumber, image })
    },
    AC_Ware_setOrderInfoByScan(scan: PlateScan & { isInit?: boolean }) {
      // The reset must come first, or it would wipe the scan. Without isInit the same record goes
      // on, with its state and all that was entered.
      if (scan.isInit) this.MU_Ware_initOrderInfo()
      this.MU_Ware_setOrderInfoByScan(scan)
    },
    MU_Ware_setOrderInfoByKey(fields: WeighingField | WeighingField[]) {
      for (const { key, value } of [fields].flat()) Object.assign(this.orderInfo, { [key]: value })
    },
    AC_Ware_setOrderInfoByKey(fields: WeighingField | WeighingField[]) {
      this.MU_Ware_setOrderInfoByKey(fields)
    },
    MU_Ware_set_WagonStatus({ type, data }: { type: Direction; data: Id }) {
      this.WagonStatus[type] = data
    },
    /** `data` in kilograms */
    MU_Ware_set_carWeight({ type, data }: { type: Direction; data: unknown }) {
      // The type names the weighing, not the order's direction: "in" sets the first weight of an
      // out order too. A reading of 30480 becomes 30.48.
      this.orderInfo[type === 'out' ? 'weightOut' : 'weightIn'] = tons(data)
    },
    MU_Ware_setInOrderInfo(order: Partial<YardServerOrder> = {}) {
      this.inOrderInfo = order
    },
    /** Gives nothing, and changes nothing, when another truck has been scanned since. */
    async AC_Ware_getInitInfo(query: OpenOrderQuery) {
      const { orderInfo } = this
      const { order, firstWeight } = await findOpenOrder(query)
      // Each initialising scan puts another object here, so comparing identity also tells two
      // scans of the same plate apart.
      if (orderInfo !== this.orderInfo) return
      this.MU_Ware_setInOrderInfo(order)
      orderInfo.weightIn = firstWeight
      return order
    },
    AC_Ware_checkMuckOrderUsed: passData(wareAdminApi.checkMuckOrderUsed),
    AC_Ware_inOrderCreateOrder: () => sendFirstWeighing('in'),
    AC_Ware_outOrderCreateOrder: () => sendFirstWeighing('out'),
    AC_Ware_inOrderSupplyInfo: () => sendSecondWeighing('in'),
    AC_Ware_outOrderSupplyInfo: () => sendSecondWeighing('out'),

    // Numbers fetched ahead
    MU_Ware_setGenSn({ type, projectId, orderSn = '' }: OrderNumber) {
      // Without an orderSn an empty string is stored, which counts as no number, so the next fetch
      // asks the server again.
      this.sn[type][projectId] = orderSn
      keep(WARE_ORDER_SN_2, this.sn)
    },
    MU_Ware_delSn({ type, projectId, orderSn }: OrderNumber) {
      // Clears the number only if it is still the one given, so a newer number in its place
      // survives.
      if (sameId(this.sn[type][projectId], orderSn)) this.MU_Ware_setGenSn({ type, projectId })
    },
    AC_Ware_inGenSn: ({ projectId }: { projectId: Id }) => fetchNumber('in', projectId),
    AC_Ware_outGenSn: ({ projectId }: { projectId: Id }) => fetchNumber('out', projectId),

    // Recorded orders
    AC_Ware_deleteInOrder: passThrough(wareAdminApi.deleteInOrder),
    AC_Ware_deleteOutOrder: passThrough(wareAdminApi.deleteOutOrder),
    AC_Ware_carInOrderCount: passThrough(wareAdminApi.carInOrderCount),
    AC_Ware_carOutOrderCount: passThrough(wareAdminApi.carOutOrderCount),
  },
})
