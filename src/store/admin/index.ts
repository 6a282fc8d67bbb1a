import { defineStore } from 'pinia'
import { adminApi, type MyOrderCount, type ScanCount } from '@/api/endpoints/admin'
import type { StaffUser } from '@/api/endpoints/user'
import { latestOnly } from '@/utils/latestOnly'
import { useMuckplaceStore } from '@/store/muckplace'
import { useMucktypeStore } from '@/store/mucktype'
import { passAddition, passData, passNewest, passThrough } from '@/store/passThrough'
import { listOf } from '@/utils/loose'
import { siteDeviceActions, siteDeviceState } from './siteDevices'

const noScans = (): ScanCount => ({ total: 0, my: 0, abnormal: 0, carCount: 0, incount: 0 })

const newestScanCount = latestOnly()
const newestOrderCount = latestOnly()

export const useAdminStore = defineStore('admin', {
  state: () => ({
    /** What the selected site released in the chosen period, and what of it the user did. */
    adminScanCount: noScans(),
    myOrderCount: { total: 0, assign: 0, zidao: 0, abnormal: 0 } as MyOrderCount,
    /** Releases of the selected site that the phone holds: those of the period, and all. */
    lxCount: 0,
    lxCountAll: 0,
    /** The user has taken an automatic release over by hand. */
    isAutoScanManualSetup: false,
    /** The site bosses for whom the user may create sites. */
    bossList: [] as StaffUser[],
    ...siteDeviceState(),
  }),

  actions: {
    /** Also discards the count requests that are still pending. */
    clear_admin_scan_count() {
      newestScanCount()
      this.adminScanCount = noScans()
    },
    GET_ADMIN_SCAN_COUNT(count: ScanCount | null) {
      this.adminScanCount = count ?? {}
    },
    MY_ORDER_COUNT(count: MyOrderCount | null) {
      this.myOrderCount = count ?? {}
    },
    set_lxCount_num(count: number) {
      this.lxCount = count
    },
    set_lxCount_num_all(count: number) {
      this.lxCountAll = count
    },
    MU_isAutoScanManualSetup(byHand: boolean) {
      this.isAutoScanManualSetup = byHand
    },
    set_bossList(bosses: StaffUser[]) {
      this.bossList = listOf(bosses)
    },

    AC_goToWork: passThrough(adminApi.goToWork),
    AC_goOffWork: passThrough(adminApi.goOffWork),
    /** Empties what belongs to the site that the user leaves. */
    ClearAdminCache() {
      newestScanCount()
      newestOrderCount()
      this.adminScanCount = {}
      this.myOrderCount = {}
      useMucktypeStore().ClearMuckType()
      useMuckplaceStore().ClearMuckPlace()
    },

    GetAdminScanCount: passNewest(adminApi.adminCount, 'GET_ADMIN_SCAN_COUNT', newestScanCount),
    Admin_MyOrderCount: passNewest(adminApi.myOrderCount, 'MY_ORDER_COUNT', newestOrderCount),
    Admin_muckPlaceCount: passThrough(adminApi.muckPlaceCount),
    Admin_getPlaceTeamCarCount: passThrough(adminApi.getPlaceTeamCarCount),
    GetCarCount: passThrough(adminApi.carCount),
    AC_carOrderBills: passThrough(adminApi.carOrderBills),
    AC_groupByGroupAndMucktypeAndPlace: passThrough(adminApi.groupByGroupAndMucktypeAndPlace),
    AC_groupByGroupAndCar: passThrough(adminApi.groupByGroupAndCar),
    AC_countByCarPlaceType: passThrough(adminApi.countByCarPlaceType),

    AC_getOrderList: passThrough(adminApi.getOrderList),
    AC_projectOrderCountList: passThrough(adminApi.projectOrderCountList),
    AC_deleteOrder: passThrough(adminApi.deleteOrder),
    AC_updateOrder: passThrough(adminApi.updateOrder),
    AC_applyUpdateOrder: passThrough(adminApi.applyUpdateOrder),
    AC_applyUpdateOrderList: passThrough(adminApi.applyUpdateOrderList),
    AC_auditUpdateOrder: passThrough(adminApi.auditUpdateOrder),
    /** The page shows the message of status -4 itself. */
    AC_orderToNormal: passThrough(adminApi.orderToNormal, { ok: [0, -4] }),
    AC_dealOrder: passThrough(adminApi.dealOrder),

    AC_addManagerCarTeam: passAddition(adminApi.addManagerCarTeam, { added: '新增成功', known: -4 }),
    AC_deleteCarCompany: passThrough(adminApi.deleteCarCompany),

    AC_quickSelectList: passData(adminApi.quickSelectList),
    AC_quickSelectOperate: passData(adminApi.quickSelectOperate),
    AC_quickSelectChange: passData(adminApi.quickSelectChange),

    ...siteDeviceActions,
  },
})
