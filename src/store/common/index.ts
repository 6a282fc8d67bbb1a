/*
 * Holds state that different pages have in common: the chosen hours, badge counts, truck positions
 * and the running export, next to a long list of requests that passThrough turns into actions.
 * Counting, exporting and searching run over several awaits and write shared state, so they guard
 * it: counting and searching take a check from latestOnly and drop outdated answers, and an export
 * recognises itself by its title. An export reads the orders first, then saves the file without
 * being awaited; its end shows in exportingData and exportFinsh. A search reports to its map
 * through the _vm object.
 */
import dayjs from 'dayjs'
import { defineStore } from 'pinia'
import { showToast } from 'vant'
import { watch } from 'vue'
import { commonApi, type AccountReply, type TrackPoint, type TrackQuery } from '@/api/endpoints/common'
import type { ApiReply } from '@/api/request'
import { currentRoute } from '@/utils/currentRoute'
import { parseJson } from '@/utils/json'
import { latestOnly } from '@/utils/latestOnly'
import { workType as workTypeKey } from '@/utils/local_key'
import { entriesOf, is, isOn, listOf, type Id } from '@/utils/loose'
import { userValue } from '@/utils/ownValue'
import { randomString } from '@/utils/randomString'
import { dottedDay, sleep } from '@/utils/time'
import type { OrderExport } from './orderExport'
import { passThrough } from '@/store/passThrough'
import { nothingPending, pendingCounts } from './pendingCounts'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { isRole, Role } from '@/utils/roles'

/** The hours that statistics and lists cover. */
export interface Shift {
  id: string
  txt: string
}

const wholeDay = (): Shift => ({ id: '24', txt: '24小时' })

/** What the order lists take over from the custom statistics. */
export interface StatisticsFilter {
  startTime?: string
  endTime?: string
  startDate?: string
  endDate?: string
  managerId?: Id
  [field: string]: unknown
}

type RedrawMethod = 'getCarTrackData' | 'addCarMarker'

interface PositionSearch {
  /** Plates. */
  arr: string[]
  qryBtm: string
  qryEtm: string
  /** How many plates are requested per second. */
  count?: number
  /** The map: it stops the search by setting `pageDestroy`, and `apiDone` is set when the search ends. */
  _vm: { apiDone: boolean; pageDestroy: boolean } & { [method in RedrawMethod]?: () => void }
  /** The name of the method of `_vm` that draws the trucks found so far. */
  renderFun: RedrawMethod
}

/**
 * Undefined for an empty or missing list; a track with points 1 and 2 gives 2.
 */
const lastOf = <T>(rows?: T[] | null) => listOf(rows).pop()

const findTrack = (query: TrackQuery) =>
  window.AppBaseConfig.isNewTrackApi ? commonApi.getCarHistoryNew(query) : commonApi.getCarHistory(query)

/** The information server signals success with a `response_code` instead of `status`. */
function passAccount<Req, Data>(endpoint: (record: Req) => Promise<ApiReply<Data> & AccountReply>) {
  return passThrough(async (record: Req) => {
    const reply = await endpoint(record)
    // Done before passThrough judges the status: a reply with code 200, as number or text, counts
    // as status 0 and keeps its other members. Any other reply goes on unchanged, so code 500
    // without a status is rejected.
    return is(reply.response_code, 200) ? { ...reply, status: 0 } : reply
  })
}

const chosenHours = userValue(workTypeKey)
const isMapShown = () => ['carTrack', 'mapCar'].includes(currentRoute.name)
/**
 * watch fires on the first change after this; as the map is away at that moment, that change means
 * it has come back. currentRoute must stay reactive, or the wait would not end.
 */
const mapShown = async () => isMapShown() || new Promise((shown) => watch(isMapShown, shown, { once: true }))

/**
 * Two separate checks, so that asking for badges doesn't outdate a running search.
 */
const newestCount = latestOnly()
const newestSearch = latestOnly()

/** The selected fuel station or site. Their stores are imported lazily, to keep the first page small. */
const workplaceOf = async (role: Id): Promise<{ id?: Id }> =>
  isRole(role, Role.oilBoss, Role.oilAdmin)
    ? (await import('@/store/oil')).useOilStore().selectedOil
    : useProjectStore().Selected

export const useCommonStore = defineStore('common', {
  state: () => ({
    workType: parseJson(chosenHours.get(), wholeDay()),
    /** The shift filter of excavator bosses. */
    diggerWorkType: wholeDay(),
    ...nothingPending(),
    /** By plate: the last known position, or why there is none. */
    carCoordList: {} as Record<string, TrackPoint>,
    carCoordErrMsg: {} as Record<string, string | undefined>,
    /** 1: trucks may be shown on maps. */
    trail_switch: 1 as Id,
    statisticsCustomData: {} as StatisticsFilter,
    /** The export in progress. */
    exportingData: null as { title: string; error: boolean; isLoading: boolean } | null,
    /** The last export has ended, successfully or not. */
    exportFinsh: false,
    /** Per cent of the export in progress. */
    exportProgress: 0,
  }),

  actions: {
    MU_set_workType(shift: Shift) {
      this.workType = shift
      // Kept outside the store too, because workType takes its first value from here when the
      // store is created.
      chosenHours.set(JSON.stringify(shift))
    },
    MU_set_diggerWorkType(shift: Shift) {
      this.diggerWorkType = shift
    },
    MU_set_carCoordList({ val, res, trail_switch = 0 }: { val: string; res: TrackPoint; trail_switch?: Id }) {
      this.carCoordList[val] = res
      // A switch that is off or left out doesn't change the state, so a caller storing only a
      // position can't turn the maps off.
      if (isOn(trail_switch)) this.trail_switch = trail_switch
    },
    /** Stores the caller's object itself, not a copy, and adds the members that order lists read. */
    MU_set_statisticsCustomData(filter: StatisticsFilter) {
      if (filter.startTime) filter.startDate = filter.startTime
      if (filter.endTime) filter.endDate = filter.endTime
      if (filter.managerId) filter.managerId = String(filter.managerId)
      this.statisticsCustomData = filter
    },
    MU_Set_exportingData(exporting: { title: string; error: boolean; isLoading: boolean } | null) {
      this.exportingData = exporting
    },
    MU_Set_exportFinsh(finished: boolean) {
      this.exportFinsh = finished
    },

    /** Never rejects: if the request fails, no badges are shown. */
    async Ac_getPendingCount({ userId }: { userId: Id }) {
      // Taken before the first await, so that calls are ranked by when they were made and not by
      // when they are answered.
      const isNewest = newestCount()
      const { info } = useUserStore()
      // Clears all five counts, since for some roles pendingCounts returns only pendingCount, and
      // the rest would keep the former role's numbers.
      Object.assign(this, nothingPending())
      const reply = await commonApi.getPendingCount({ userId, roleId: info.selectedRole }).catch(() => null)
      // Read again, as the user may have switched roles while waiting; the reply is looked up
      // under the present role. Without an entry for it the counts stay 0.
      const role = useUserStore().info.selectedRole
      const ofRole = reply?.status === 0 && reply.data?.detail?.[role]
      if (!ofRole) return
      const place = await workplaceOf(role).catch(() => null)
      if (place && isNewest()) Object.assign(this, pendingCounts(role, ofRole, place.id))
    },

    /** Reads the orders of a period in the background, and puts them into a spreadsheet on the server. */
    async AC_getAllPagesData(query: OrderExport) {
      const { startDate, endDate, projectId, roleId } = query
      // User and site are read before the first await, so switching either during a long export
      // doesn't change the file's name or record.
      const userId = useUserStore().info.id
      const site = useProjectStore().Selected.title
      // The random part also keeps two exports of one day apart, which isShown relies on.
      const title = `工地数据导出${randomString(4)}-${dayjs().format('YYYYMMDD')}`
      const name = `${dottedDay(startDate)}~${dottedDay(endDate)}${site}数据记录${randomString(8)}`
      this.MU_Set_exportingData({ title, error: false, isLoading: true })
      this.MU_Set_exportFinsh(false)
      this.exportProgress = 0

      // Ignore this export's progress once a later one has replaced it.
      const isShown = () => this.exportingData?.title === title
      // Reading takes up the first 85 per cent: two pages report 43 and 85. Half of the upload
      // then gives 92.
      const progress = (percent: number) => isShown() && (this.exportProgress = percent)
      const finish = () => {
        if (!isShown()) return
        this.MU_Set_exportingData(null)
        this.MU_Set_exportFinsh(true)
      }
      const fail = () => {
        showToast('下载失败，请重试')
        finish()
      }

      try {
        const { readAllOrders, saveSpreadsheet } = await import('./orderExport')
        const orders = await readAllOrders(query, progress)
        // A refused page ends the export with a toast, but the action still resolves; only thrown
        // errors, such as a cancelled request, are passed on below.
        if (!orders) return fail()
        const record = { userId, title, startDate, endDate, projectId, roleId }
        // Not awaited: the caller is free once the orders are read. A failed upload has shown its
        // own message and resolves, so it ends in finish; a refused record rejects and ends in
        // fail.
        void saveSpreadsheet(orders, name, record, progress).then(finish, fail)
      } catch (error) {
        fail()
        throw error
      }
    },

    /** Asks for the positions of trucks, a few each second. It waits while their map is away. */
    async AC_getCarCoordList({ arr, qryBtm, qryEtm, count = 1, _vm, renderFun }: PositionSearch) {
      const isNewest = newestSearch()
      // Emptied in the same step as the check is taken, so a map can't show earlier trucks.
      this.carCoordList = {}
      this.carCoordErrMsg = {}

      const locate = async (vclN: string) => {
        const reply = await findTrack({ vclN, qryBtm, qryEtm }).catch(() => null)
        // A failed request leaves neither position nor message; an outdated answer must not touch
        // the new search's lists.
        if (!reply || !isNewest()) return
        // Taken from refusals as well, as it comes before the status is judged; a reply without
        // the switch keeps the present value.
        this.trail_switch = reply.trail_switch ?? this.trail_switch
        if (reply.status === -1) this.carCoordErrMsg[vclN] = reply.errmsg
        const position = lastOf(reply.data?.result)
        if (reply.status !== 0 || !position) return
        this.MU_set_carCoordList({ val: vclN, res: position })
        _vm[renderFun]?.()
      }

      // With count 2, five plates go out as 2, 2 and 1. pageDestroy is read before each group, so
      // the search ends after the current pause, not at once.
      for (let next = 0; next < arr.length && !_vm.pageDestroy; next += count) {
        _vm.apiDone = false
        // Not awaited, so one slow answer doesn't delay the next group.
        for (const plate of arr.slice(next, next + count)) void locate(plate)
        await sleep(1000)
        await mapShown()
      }
      // Says that all plates were asked for or the map stopped the search; answers may still come
      // in after this.
      _vm.apiDone = true
    },
    /** Resolves with the last position of each truck. */
    async AC_getCarHistoryList(query: object) {
      const reply = await commonApi.getCarHistoryList(query)
      if (reply.status !== 0) throw reply
      // Without any positions the server sends an empty list.
      const tracks = entriesOf(reply.data)
      // A truck without points stays in the result, with undefined as its position.
      return Object.fromEntries(tracks.map(([plate, { result }]) => [plate, lastOf(result)]))
    },

    Ac_apply: passThrough(({ projectId, ...application }: Parameters<typeof commonApi.apply>[0]) =>
      commonApi.apply({ ...application, projectId: projectId && String(projectId) }),
    ),

    AC_findMoreInf: passAccount(commonApi.findMoreInf),
    AC_modifyMoreInf: passAccount(commonApi.modifyMoreInf),
    AC_resetPassword: passAccount(commonApi.resetPassword),
    AC_modifyMobile: passAccount(commonApi.modifyMobile),
    AC_isRegister: passThrough(commonApi.isRegister, { ok: 'any' }),
    AC_sendSms: passThrough(commonApi.sendSms),
    AC_smsVerify: passThrough(commonApi.smsVerify),
    AC_driverInfo: passThrough(commonApi.driverInfo),

    AC_getuserList: passThrough(commonApi.userList, { ok: [0, -3] }),
    AC_getOilUserList: passThrough(commonApi.oilUserList),
    AC_addUserToProject: passThrough(commonApi.addUserToProject),
    AC_deleteUserFromProject: passThrough(commonApi.deleteUserFromProject),
    AC_operatedDriver: passThrough(commonApi.operatedDriver),
    AC_captainDriverList: passThrough(commonApi.captainDriverList),
    AC_addDiggerPersonnel: passThrough(commonApi.addDiggerPersonnel),
    AC_operatedDiggerItem: passThrough(commonApi.operatedDiggerItem),
    AC_getDiggerPersonnelList: passThrough(commonApi.diggerPersonnelList, { ok: [0, -3] }),

    /** The page reads the status: -1 says that nobody has the number. */
    Ac_getListByOwnMobile: passThrough(commonApi.getListByOwnMobile, { ok: 'any' }),
    Ac_applylist: passThrough(commonApi.applylist),
    AC_listByUser: passThrough(commonApi.listByUser),
    Ac_applyaudit: passThrough(commonApi.applyaudit),
    Ac_bossCheckProjectAudit: passThrough(commonApi.bossCheckProjectAudit),
    Ac_getProjectByApproval: passThrough(commonApi.getProjectByApproval),
    Ac_getInfoList: passThrough(commonApi.getInfoList),
    AC_getInfoListByUser: passThrough(commonApi.getInfoListByUser),
    Ac_getAuditInfo: passThrough(commonApi.getAuditInfo),
    Ac_auditModifyProject: passThrough(commonApi.auditModifyProject),
    Ac_getPendingList: passThrough(commonApi.getPendingList),

    AC_companyList: passThrough(commonApi.companyList),
    AC_companyAdd: passThrough(commonApi.companyAdd),
    AC_getCategorize: passThrough(commonApi.getCategorize),
    AC_getProblemById: passThrough(commonApi.getProblemById),
    AC_problemList: passThrough(commonApi.problemList),
    AC_problemTypeAll: passThrough(commonApi.problemTypeAll),
    AC_getUploadExcelList: passThrough(commonApi.getUploadExcelList),
    AC_get_short_url: passThrough(commonApi.getShortUrl),

    AC_carCountList: passThrough(commonApi.carCountList),
    AC_getOrderBySn: passThrough(commonApi.getOrderBySn),
    AC_getNearOrder: passThrough(commonApi.getNearOrder),
    AC_unloading: passThrough(commonApi.unloading),
    AC_calendarOrderCount: passThrough(commonApi.calendarOrderCount),
    AC_countByCarPlaceTypeNew: passThrough(commonApi.countByCarPlaceTypeNew),
    AC_orderStatisticsByProjectId: passThrough(commonApi.orderStatisticsByProjectId),
    Ac_groupByCarAndPlace: passThrough(commonApi.groupByCarAndPlace),
    AC_orderStatisticsFilterBox: passThrough(commonApi.orderStatisticsFilterBox),
    AC_orderStatistics: passThrough(commonApi.orderStatistics),
    AC_orderStatisticsDetail: passThrough(commonApi.orderStatisticsDetail),

    AC_orderStatistic: passThrough(commonApi.orderStatistic),
    AC_orderStatisticNew: passThrough(commonApi.orderStatisticNew),
    AC_carGroupList: passThrough(commonApi.carGroupList),
    AC_projectCarOrderStatistic: passThrough(commonApi.projectCarOrderStatistic),
    AC_getCarTeam: passThrough(commonApi.getCarTeam),
    AC_carPlateNumberListStatistics: passThrough(commonApi.carPlateNumberListStatistics),
    AC_orderListStatistics: passThrough(commonApi.orderListStatistics),
    AC_getCarBossCarPlateNumber: passThrough(commonApi.getCarBossCarPlateNumber),
    AC_truckgetCarGroup: passThrough(commonApi.truckgetCarGroup),

    AC_getCarList: passThrough(commonApi.carList),
    AC_getCoord: passThrough(findTrack),
    AC_getFenceListById: passThrough(commonApi.getFenceListById),
  },
})
