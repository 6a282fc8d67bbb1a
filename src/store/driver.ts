/*
 * Holds what a truck driver's pages share: his trucks, the fleets, the clock-in with its photos,
 * and the trip or clock-in whose details are open. The MU_ actions write the state, while the AC_
 * actions send requests to the driver endpoints. The requests for the truck list and for the
 * fleets name the MU_ action that takes their answer; other answers are left to the calling page.
 * Nothing here is written to the phone, so this state starts empty with each new store.
 */
import { defineStore } from 'pinia'
import type { DriverAttendance } from '@/api/endpoints/carBoss'
import {
  driverApi,
  type Captain,
  type DriverCarCard,
  type RepairTrip,
  type WorkData,
} from '@/api/endpoints/driver'
import { tellFailure } from '@/api/tellFailure'
import { listOf, sameId, toNumber, type Id } from '@/utils/loose'
import { passNewest, passThrough } from './passThrough'
import { useUserStore } from './user'

interface SitePhoto {
  url: string
  isImage?: boolean
  path: string
}

export const isDrivenBy = (card: DriverCarCard, userId: Id) => sameId(card.isWorking?.driver?.id, userId)
/**
 * A missing driver and the id 0 both count as idle.
 */
export const isInUse = (card: DriverCarCard) => toNumber(card.isWorking?.driver?.id, 0) > 0

/**
 * Compares the times as text, which is right only while they share a format that sorts by date.
 * "2026-03-02" comes before "2026-03-01", and cards without a time come last.
 */
const newestFirst = (a: DriverCarCard, b: DriverCarCard) =>
  (b.update_time ?? '').localeCompare(a.update_time ?? '')

export const useDriverStore = defineStore('driver', {
  state: () => ({
    homeList: [] as DriverCarCard[],
    /** The truck that the driver opened last. */
    selected: {} as DriverCarCard,
    captainList: [] as Captain[],
    /** The supplementary trip whose details are open. */
    repairInfo: {} as RepairTrip & { imglist?: string[] },
    /** "1": on duty with the selected truck, "2": not. */
    workingText: '1' as '1' | '2',
    workConfig: {} as NonNullable<WorkData['workConfig']>,
    workingHistory: {} as DriverAttendance,
    /** Taken on the clock-in page. */
    uploadPhotoArr: [] as SitePhoto[],
    /** The clock-in whose details are open. */
    workInfo: {} as DriverAttendance,
    isPhoto: '' as Id,
    /** "1": one of the driver's bosses asks for a photo at the clock-in. */
    isWorkTab: '' as '1' | '0' | '',
  }),

  getters: {
    // Empty until a truck with a plate is selected, so pages needn't check for a missing `car`.
    plate: (state) => state.selected.car?.car_plate_number ?? '',
  },

  actions: {
    /** The user's own truck first, then those that others drive, then the idle ones. */
    MU_set_driverCarList(data: DriverCarCard[]) {
      const userId = useUserStore().info.id
      const cards = listOf(data)
      // For user 7, cards with the drivers 9, none and 7 come out as 7, 9, none. The second filter
      // leaves out the user's own truck, which is in use as well and would otherwise be listed
      // twice. Only the idle trucks are sorted; the other groups keep the server's order. filter()
      // makes a new array, so the sort doesn't reorder the answer itself.
      this.homeList = [
        ...cards.filter((card) => isDrivenBy(card, userId)),
        ...cards.filter((card) => isInUse(card) && !isDrivenBy(card, userId)),
        ...cards.filter((card) => !isInUse(card)).sort(newestFirst),
      ]
    },
    MU_set_selectedData(card: DriverCarCard) {
      this.selected = card
    },
    MU_set_CaptainList(captains: Captain[]) {
      this.captainList = listOf(captains)
    },
    MU_repairInfo(trip: RepairTrip) {
      // "a.jpg,b.jpg" becomes two entries. An empty text needs its own case, because splitting it
      // would give one empty entry, which is a picture without an address.
      this.repairInfo = { ...trip, imglist: trip.img ? trip.img.split(',') : [] }
    },
    MU_setWorkingText(text: '1' | '2') {
      this.workingText = text
    },
    MU_set_workData({ workConfig, workingHistory }: WorkData) {
      // Both parts are replaced together, and a missing one becomes an empty object. Nothing of an
      // earlier answer stays beside the new one.
      this.workConfig = workConfig ?? {}
      this.workingHistory = workingHistory ?? {}
    },
    MU_setUploadPhotoArr(photo: SitePhoto) {
      // Photos add up over calls until MU_removeUploadPhotoArr() is called, so whoever starts a
      // new clock-in has to clear them first.
      this.uploadPhotoArr.push(photo)
    },
    MU_removeUploadPhotoArr() {
      // Puts a new array in place instead of emptying the old one, so code that still holds the
      // old one keeps its photos.
      this.uploadPhotoArr = []
    },
    MU_setWorkInfo(clockIn: DriverAttendance) {
      this.workInfo = clockIn
    },
    MU_setIsPhoto(isPhoto: Id) {
      this.isPhoto = isPhoto
    },
    MU_setIsWorkTab(isWorkTab: '1' | '0') {
      this.isWorkTab = isWorkTab
    },

    // Trucks
    AC_getDriverCarList: passNewest(driverApi.getCarList, 'MU_set_driverCarList'),
    AC_checkBindCar: passThrough(driverApi.checkBindCar),
    AC_getCaptainByCar: passThrough(driverApi.getCaptainByCar),
    AC_bindCar: passThrough(driverApi.bindCar, { ok: 'any' }),
    AC_unbindCar: passThrough(driverApi.unbindCar),
    AC_driver_AddPhoto: passThrough(driverApi.addPhoto),
    AC_driverPhotolist: passThrough(driverApi.driverPhotolist, { ok: 'any' }),

    // Fleets
    AC_captainList: passThrough(driverApi.captainList, { commit: 'MU_set_CaptainList' }),
    // Shows a refusal to the user but still resolves with the reply, so the caller has to check
    // `status` before using the data. Only a request that fails outright rejects.
    async AC_getCaptainByMobile(query: { mobile: string }) {
      const reply = await driverApi.getGroupListByMobile(query)
      if (reply.status !== 0) tellFailure(reply)
      return reply
    },
    AC_getApprovalByApplicant: passThrough(driverApi.getApprovalByApplicant),
    AC_applyAddCarGroup: passThrough(driverApi.apply),
    AC_applyCar: passThrough(driverApi.applyCar),
    AC_auditList: passThrough(driverApi.auditList),
    AC_auditAddToGroup: passThrough(driverApi.auditAddToGroup),

    // Work
    AC_driverIsWorking: passThrough(driverApi.driverIsWorking),
    AC_carIsWorking: passThrough(driverApi.carIsWorking),
    AC_driverGotoWork: passThrough(driverApi.gotoWork),
    AC_gotoWorkInner: passThrough(driverApi.gotoWorkInner),
    AC_goOffWorkDriver: passThrough(driverApi.goOffWorkDriver),
    AC_upAttendance: passThrough(driverApi.upAttendance),
    AC_downAttendance: passThrough(driverApi.downAttendance),
    AC_workAttendance: passThrough(driverApi.workAttendance),

    // Trips
    AC_countDriverByProject: passThrough(driverApi.countByProject),
    AC_carOrderDriverList: passThrough(driverApi.carOrderList),
    AC_transferOrder: passThrough(driverApi.transferOrder, { ok: 'any' }),
    AC_muck_unloading: passThrough(driverApi.unloading),
    AC_pushnotify: passThrough(driverApi.pushnotify),

    // Supplementary trips
    AC_loadingList: passThrough(driverApi.loadingList),
    AC_overLoading: passThrough(driverApi.overLoading),
    AC_driverLoadingCount: passThrough(driverApi.driverLoadingCount),
    AC_driverLoadingPlateCount: passThrough(driverApi.driverLoadingPlateCount),
  },
})
