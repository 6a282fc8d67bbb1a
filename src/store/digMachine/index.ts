/*
 * Joins the state, the mutations, the picks, the stages and the requests into one store, and adds
 * the actions that need several of them: the machine list, the shift, the position upload,
 * loadings, plates and order numbers. A shift changes through AC_Dig_workingStatus, which ends the
 * stages if need be, stores the record and checks for an overlong shift. Much can change while a
 * request is under way, so actions note the user, shift or machine before waiting and compare
 * afterwards. The position timer depends on the shift: clearing the record stops it.
 */
import { defineStore } from 'pinia'
import { diggerBossApi } from '@/api/endpoints/diggerBoss'
import { digMachineApi, type Asker, type DiggerAssignment } from '@/api/endpoints/digMachine'
import { ask, jsbridge, succeeded, type BridgeReply } from '@/api/jsbridge'
import { getNativeJSON, saveNativeJSON } from '@/api/nativeStore'
import { latestOnly } from '@/utils/latestOnly'
import { eachOnce, is, isOn, listOf, sameId, type Id } from '@/utils/loose'
import { asker } from '@/store/asker'
import { passNewest, passThrough } from '@/store/passThrough'
import { useUserStore } from '@/store/user'
import { withMaxOrder } from '@/store/withMaxOrder'
import { buildLoadingOrder, handOver } from './loadingOrder'
import { mutations } from './mutations'
import { leaveOptionsOf, pickMutations } from './picks'
import { keepTypedPlate, siftTypedPlates } from './plates'
import { requests } from './requests'
import { announceForcedOff, forcedClockOff, groupMachines, isClockWrong, isOverlong } from './shift'
import { stageActions } from './stages'
import { createState, keptMachine, keptShift, type WorkingRecord } from './state'

export type { LoadingOption } from './picks'
export { recentLoadedPlates } from './plates'
export type { StageEnd, WorkStage } from './stages'
export type { LoadingPhoto, WorkingRecord } from './state'

/**
 * Calling one of these makes the checks handed out by its earlier calls fail. They are called
 * without using the result just to cancel work under way.
 */
const newestUpload = latestOnly()
const newestList = latestOnly()
const ignore = () => {}

export const useDigMachineStore = defineStore('digMachine', {
  state: createState,

  getters: {
    /** The driver is on duty on the machine that he has chosen. */
    isOnDutyHere: ({ diggerInfo, WorkingInfo }) => sameId(diggerInfo.digger_id, WorkingInfo.diggerId),
  },

  actions: {
    ...mutations,
    ...pickMutations,
    ...stageActions,
    ...requests,

    /** Resets the store when another user has signed in on this phone. */
    followUser() {
      if (this.ownerId === asker().userId) return
      // The timer has to stop before the reset, which replaces the state and with it the id that
      // clearInterval needs. The call after it makes a list still loading for the former user
      // leave the store alone.
      this.clearTime()
      newestList()
      this.$reset()
    },

    // The machines
    MU_DIGGER_INFO(machine: DiggerAssignment) {
      // Kept because leaveOptionsOf compares the former machine with the one already in the state.
      const before = this.diggerInfo
      this.diggerInfo = machine
      keptMachine.set(JSON.stringify(machine))
      leaveOptionsOf(this, before)
    },
    /** Only the whole list may end his shift. */
    MU_Digger_set_diggerList(machines: DiggerAssignment[] | null, isWhole = true) {
      // Null leaves the list and the shift as they are, whereas an empty array is an answer: as a
      // whole list it ends the shift.
      if (!Array.isArray(machines)) return
      const { mine, taken, free } = groupMachines(listOf(machines), asker().userId, this.WorkingInfo.diggerId)
      this.diggerList = [...mine, ...taken, ...free]
      if (isWhole && !mine.length) this.AC_Dig_workingStatus()
      // The chosen machine's record is renewed from the list, which also drops options if its site
      // or boss has changed. A choice that the list lacks stays.
      const chosen = this.diggerList.find(({ digger_id }) => sameId(digger_id, this.diggerInfo.digger_id))
      if (chosen) this.MU_DIGGER_INFO(chosen)
    },
    async AC_Dig_getDiggerList(query: { userId: Id; page: number; pageSize: number }) {
      const isNewest = newestList()
      const reply = await this.AC_diggerWorkList(query)
      let machines = listOf(reply.data)
      // After a start the driver needn't wait for all of them.
      if (isNewest() && !this.diggerList.length) this.MU_Digger_set_diggerList(machines, false)
      // With pages of 10, a first page of 10 satisfies 10 >= 0 + 10, so page 2 is fetched. If that
      // adds 4, 14 >= 10 + 10 fails and the loop ends. A page that only repeats known machines
      // adds nothing and ends it too.
      let known = 0
      // The server doesn't tell how many there are: the last page is the one that isn't full of new machines.
      for (let page = query.page + 1; machines.length >= known + query.pageSize; page++) {
        known = machines.length
        const { data } = await this.AC_diggerWorkList({ ...query, page })
        machines = eachOnce([...machines, ...listOf(data)])
      }
      // Stays null when the first reply had no data, so that the mutation below ignores it instead
      // of ending the shift.
      const data = reply.data && machines
      // A later call has taken over, or the user has changed: the caller still gets his machines,
      // but the store isn't touched.
      if (!isNewest()) return { ...reply, data }

      const { userId, roleId } = asker()
      const ids = machines.map(({ digger_id }) => digger_id)
      this.MU_Digger_set_diggerList(data)
      // Neither the stored copy nor the two further requests are awaited, and their failure
      // doesn't spoil the list.
      saveNativeJSON(`diggerList${userId}`, data).catch(ignore)
      this.AC_Digger_getCompanyList({ userId, roleId, status: 1 }).catch(ignore)
      if (ids.length) this.AC_Digger_workListStatistics({ data: ids, userId }).catch(ignore)
      return { ...reply, data }
    },
    AC_Digger_workListStatistics: passNewest(
      withMaxOrder(digMachineApi.workListStatistics),
      'Mu_set_diggerListCount',
    ),
    AC_Digger_getCompanyList: passThrough(diggerBossApi.getCompanyList, { commit: 'MU_Dig_companyList' }),

    // The shift
    MU_SET_WORKING(working?: WorkingRecord) {
      this.WorkingInfo = working ?? {}
      if (!working) {
        this.clearTime()
        return keptShift.remove()
      }
      keptShift.set(JSON.stringify(working))
      // Either flag starts the upload; findShift uses initFlag for it.
      if (working.initFlag === 'truck' || working.flagType === 'truck') this.getLocationData()
    },
    /** Without a record: off duty. A shift's stages end with it. */
    AC_Dig_workingStatus(working?: WorkingRecord) {
      const { id } = this.WorkingInfo
      // Must run while the former id is known, before MU_SET_WORKING replaces the record. Stages
      // survive a renewed record of the same shift, and also when either record has no id.
      if (!working || (id && working.id && !sameId(id, working.id))) this.AC_resetStaging()
      this.MU_SET_WORKING(working ?? {})
      if (working) void this.AC_digger_goWorkOff_auto()
    },
    /** A shift that the native app has noted counts until the server, or this page, knows better. */
    async AC_get_DiggerWorkStatus() {
      if (!window.trv_app) return
      const noted = await getNativeJSON<WorkingRecord>(`dig.WorkingInfo_${asker().userId}`)
      // Looked up after the wait, since this page may have stored a shift meanwhile, and that one
      // wins.
      if (!noted || keptShift.get() !== null) return
      // Shown at once; the server's answer then confirms, replaces or clears it.
      this.MU_SET_WORKING(noted)
      await this.findShift(asker())
    },
    AC_getDiggerGetUserAttendanceStatus(query: Asker) {
      this.SetDataFlag(false)
      return this.findShift(query)
    },
    /** Asks the server which shift of the user is open. */
    async findShift(query: Asker & { projectId?: Id; diggerId?: Id }) {
      const { id } = this.WorkingInfo
      const reply = await this.AC_diggerGetUserAttendanceStatus(query)
      // He, or another user, has gone on or off duty since the question.
      if (query.userId !== asker().userId || id !== this.WorkingInfo.id) return reply

      const { data } = reply
      // With a timer running the flag is left out, so a repeated question doesn't start the upload
      // afresh. Without one, the record is marked so that MU_SET_WORKING starts it.
      const initFlag = this.timer ? undefined : 'truck'
      this.AC_Dig_workingStatus(data?.id ? { ...data, diggerId: data.digger_id_FK, initFlag } : undefined)
      return reply
    },
    /** Ends a forgotten shift after 22 hours. It is sent only once, however many pages call this. */
    async AC_digger_goWorkOff_auto() {
      const start = this.WorkingInfo.start_time
      if (!start || !isOverlong(start)) return
      // Calls for the same start share one promise, so they wait for the same request. A shift
      // with another start gets its own.
      if (this.forcedOff?.start !== start) this.forcedOff = { start, sent: this.endForgottenShift(start) }
      try {
        await this.forcedOff.sent
      } catch {
        // Forgotten after a failure, so that a later call can try again.
        this.forcedOff = undefined
        return
      }
      // Another shift may have begun during the wait and mustn't be ended. Callers sharing the
      // promise also stop here once the first has cleared the record.
      if (this.WorkingInfo.start_time !== start) return
      this.AC_deleteAppData()
      this.AC_Dig_workingStatus()
      // It still shows him at work.
      this.AC_Dig_getDiggerList({ userId: asker().userId, page: 1, pageSize: 10 }).catch(ignore)
    },

    /** Rejects when the shift can't be ended. */
    async endForgottenShift(start: string) {
      // Taken before the wait, so that the request describes the user and shift for which it was
      // decided.
      const clockOff = { ...asker(), ...forcedClockOff(this) }
      const isMistake = await isClockWrong(clockOff)
      const isStillOn = this.WorkingInfo.start_time === start && asker().userId === clockOff.userId
      // Caught in AC_digger_goWorkOff_auto, which leaves the shift running.
      if (isMistake || !isStillOn) throw new Error('The shift goes on')
      announceForcedOff()
      await this.AC_diggerDownAttendance(clockOff)
    },

    /** Starts the position upload, where the phone allows it. */
    getLocationData() {
      // Comes before the new check is made, because clearTime itself cancels earlier checks.
      this.clearTime()
      const isNewest = newestUpload()
      const start = (reply: BridgeReply | null) => {
        // If the shift ended or the upload was restarted while the phone was answering, no timer
        // is set. A null reply sets none either.
        if (isNewest() && (is(reply?.status, -1) || reply?.data))
          this.timer = window.setInterval(() => void this.uploadPosition(), 60000)
      }
      void ask(jsbridge.isGranted, { permissionId: 0 }, start).then(start)
    },
    async uploadPosition() {
      // Without a shift the timer stops for good, while another user at the phone only makes this
      // round pass.
      if (!this.WorkingInfo.start_time) return this.clearTime()
      const isOnDuty = () => this.WorkingInfo.start_time && this.ownerId === asker().userId
      // Signed out, perhaps only for a while.
      if (!isOnDuty()) return
      const reply = await ask(jsbridge.GetLocation, undefined)
      // Duty is tested again because the shift may have ended while the phone was finding its
      // position.
      if (!succeeded(reply) || !reply?.data || !isOnDuty()) return
      const data = { lat: reply.data.latitude, lon: reply.data.longitude }
      await this.AC_uploadTrack({ ...asker(), diggerId: this.WorkingInfo.diggerId, data }).catch(ignore)
    },
    clearTime() {
      // Cancels a permission question still open, which could otherwise start a timer after this.
      newestUpload()
      clearInterval(this.timer)
      this.timer = undefined
    },

    // Loadings
    async AC_diggerDiggerIn() {
      try {
        // Runs before the order is built. With fill on, picks that still have options go into this
        // order and remain for the next; otherwise the order carries none.
        if (isOn(this.bossConfig.fill)) this.Mu_del_configtype()
        else this.Mu_del_LoadingInfo()
        const order = buildLoadingOrder(this, useUserStore().info)
        if (order.car_plate_number && this.isInputPlate) this.registerPlate(order.car_plate_number)
        // Returned without await, so the cleanup below runs at once and not when the phone
        // replies. Waiting here would let a slow first loading wipe the picture of a second one.
        // The order already holds its own copy of the path.
        return handOver(order)
      } finally {
        this.orderInfo.imgUrl = ''
      }
    },
    // The two lists are tested separately: a plate the server has released isn't sent again but
    // may still be kept on the phone. Without a boss it isn't kept there.
    registerPlate(plate: string) {
      const bossId = this.diggerInfo.digger_boss_id
      if (!this.onLinePlateRelease.includes(plate))
        this.AC_addDiggerPlate({ plate: [plate], ...asker() }).catch(ignore)
      if (bossId && !this.appPlateRelease.includes(plate)) keepTypedPlate(bossId, plate)
    },
    /** Resolves before the phone's own plates are read. Those that the server lacks are sent to it again. */
    async AC_getDiggerPlate(query: Asker) {
      const reply = await digMachineApi.getDiggerPlate(query)
      if (reply.status !== 0) throw reply
      // Status 1 means released and -1 withdrawn, compared loosely so that '1' counts as 1. Plates
      // with another status fall into neither list.
      const [released, withdrawn] = [1, -1].map((wanted) =>
        listOf(reply.data).flatMap(({ plate, status }) => (is(status, wanted) ? [plate] : [])),
      )
      this.Mu_set_PlateRelease({ type: 1, plate: released })

      const bossId = this.diggerInfo.digger_boss_id
      if (!bossId) return
      siftTypedPlates(bossId, withdrawn, (typed) => {
        this.Mu_set_PlateRelease({ type: 2, plate: typed })
        // These went out when they were typed, but that may have failed; plates the server has
        // released are left out.
        const unknown = typed.filter((plate) => !released.includes(plate))
        if (unknown.length) this.AC_addDiggerPlate({ plate: unknown, ...asker() }).catch(ignore)
      })
    },

    MU_Dig_set_genSn(sn?: string | null) {
      // An empty string marks a used number, and AC_Digger_genSn fetches a new one for it.
      this.diggerSn[String(this.diggerInfo.digger_id)] = sn ?? ''
      localStorage.setItem('diggerSnList', JSON.stringify(this.diggerSn))
    },
    MU_Digger_delSn({ orderSn }: { orderSn: string }) {
      // A late report about an older number mustn't remove the one now held.
      if (this.diggerSn[String(this.diggerInfo.digger_id)] === orderSn) this.MU_Dig_set_genSn('')
    },
    async AC_Digger_genSn() {
      const { digger_id } = this.diggerInfo
      if (this.diggerSn[String(digger_id)]) return
      const reply = await digMachineApi.genSn({ projectId: digger_id })
      if (reply.status !== 0) throw reply
      // MU_Dig_set_genSn files the number under the machine chosen now, so it is dropped if the
      // driver has switched during the request.
      if (this.diggerInfo.digger_id === digger_id) this.MU_Dig_set_genSn(reply.data)
      return reply
    },
  },
})
