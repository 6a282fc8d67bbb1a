/*
 * Holds the driver's shift, the chosen machine and the tilt readings, and wraps the digging
 * machine requests as store actions. The shift lives both in state and in localStorage, so a page
 * load starts from the stored record. New shift records go in through AC_Dig_workingStatus, which
 * stores them and then starts the check for an overlong shift. When that check has clocked the
 * driver off, it calls AC_Dig_workingStatus again without a record, which empties the shift and
 * ends the cycle.
 */
import dayjs from 'dayjs'
import { defineStore } from 'pinia'
import { showDialog } from 'vant'
import { digMachineApi, type DiggerAttendance } from '@/api/endpoints/digMachine'
import { parseJson } from '@/utils/json'
import type { Id } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'
import { passThrough } from './passThrough'
import { useUserStore } from './user'

/** One reading of the tilt sensor a minute while the driver is on duty. */
export interface TiltSample {
  /**
   * Typed unknown, so code that calculates with it has to narrow it first.
   */
  angel: unknown
  status: '' | 'stop' | 'work'
}

/**
 * In minutes, 1320, because the shift's length is measured with dayjs in minutes.
 */
const longestShift = 22 * 60

export const useDigMachineStore = defineStore('digMachine', {
  state: () => ({
    /** The shift in progress; empty while off duty. */
    WorkingInfo: parseJson<Partial<DiggerAttendance>>(localStorage.getItem('diggerWorking'), {}),
    /** True until the attendance has been asked for, once per page load. */
    getDataFlag: true,
    /** The machine that the excavator driver has chosen. */
    diggerInfo: parseJson<{ digger_id?: Id }>(localStorage.getItem('selected.diggerInfo'), {}),
    workStatus: [] as TiltSample[],
    /** Times, in milliseconds, at which the arm started or stopped moving. */
    ineffectiveTime: [] as number[],
    supportSensor: true,
    picToPlate: { plate: '', type: '' },
    voiceToPlate: { data: '', type: '' },
  }),

  actions: {
    // State and localStorage change together. Off duty is stored as an empty object, not by
    // removing the key.
    MU_SET_WORKING(working: Partial<DiggerAttendance>) {
      this.WorkingInfo = working
      localStorage.setItem('diggerWorking', JSON.stringify(working))
    },
    setworkStatus({ type, data }: { type: 'start'; data: TiltSample } | { type: 'stop'; data: [] }) {
      this.workStatus = type === 'start' ? [...this.workStatus, data] : []
    },
    setsupportSensor(supported: boolean) {
      this.supportSensor = supported
    },
    MU_DIG_picToPlate(found: { plate: string; type: string }) {
      this.picToPlate = found
    },
    MU_DIG_voiceToPlate(heard: { data: string; type: string }) {
      this.voiceToPlate = heard
    },

    AC_Dig_diggerInfoList: passThrough(digMachineApi.diggerInfoList),
    AC_Dig_getOneDiggerInfo: passThrough(digMachineApi.getOneDiggerInfo),
    AC_Dig_addDiggerInfo: passThrough(digMachineApi.addDiggerInfo),
    AC_Dig_updateDiggerInfo: passThrough(digMachineApi.updateDiggerInfo),
    AC_Dig_deleteDigger: passThrough(digMachineApi.deleteDigger),
    AC_diggerCount: passThrough(digMachineApi.diggerCount),
    AC_Dig_getDiggerStatisticsByDate: passThrough(digMachineApi.getDiggerStatisticsByDate),
    AC_diggerDateTag: passThrough((query: Parameters<typeof digMachineApi.diggerDateTag>[0]) =>
      digMachineApi.diggerDateTag(
        isRole(query.roleId, Role.diggerDriver) ? { ...query, getMaxOrder: 1 } : query,
      ),
    ),
    AC_diggerDateTagNew: passThrough(digMachineApi.diggerDateTagNew),
    AC_driverRaces: passThrough(digMachineApi.driverRaces),
    AC_getUserByRoleList: passThrough(digMachineApi.getUserByRoleList),
    AC_exitDiggerBoss: passThrough(digMachineApi.exitDiggerBoss),
    AC_getWorkApplyList: passThrough(digMachineApi.getWorkApplyList),
    AC_orderLinkDiggerList: passThrough(digMachineApi.orderLinkDiggerList),
    AC_getLoadingInfo: passThrough(digMachineApi.getLoadingInfo),
    AC_updateLoading: passThrough(digMachineApi.updateLoading),
    // The flag falls before the request is sent, so it stays false even when the request fails. A
    // status other than 0 rejects with the reply itself, not with an Error.
    async AC_getDiggerGetUserAttendanceStatus(query: { userId: number; roleId: number }) {
      this.getDataFlag = false
      const reply = await digMachineApi.diggerGetUserAttendanceStatus(query)
      if (reply.status !== 0) throw reply
      return reply
    },
    // The check isn't awaited: callers go on at once while a forced clock-off may still be under
    // way.
    AC_Dig_workingStatus(working?: Partial<DiggerAttendance>) {
      this.MU_SET_WORKING(working ?? {})
      if (working) void this.AC_digger_goWorkOff_auto()
    },
    /** A forgotten shift ends after 22 hours. */
    async AC_digger_goWorkOff_auto() {
      const { start_time, diggerId, work_type } = this.WorkingInfo
      const start = dayjs(start_time)
      // The difference is cut to whole minutes: 1320 minutes and 59 seconds still count as 1320
      // and pass, and 1321 ends the shift. Without a start_time dayjs would take the present
      // moment, hence the separate test.
      if (!start_time || dayjs().diff(start, 'minute') <= longestShift) return
      void showDialog({ title: '提示', message: '上班时间已超过22小时，将强制下班。', className: 'alarm' })
      const { id: userId, selectedRole: roleId } = useUserStore().info
      const format = 'YYYY-MM-DD HH:mm:ss'
      // The end sent is the start plus 22 hours, not the present time: a shift begun at 06:00:00
      // ends at 04:00:00 the next day, however late this runs. The dialog isn't awaited, so the
      // request doesn't depend on the driver closing it.
      const reply = await digMachineApi
        .downAttendance({
          roleId,
          userId,
          address: '',
          diggerId,
          startTime: start.format(format),
          endTime: start.add(longestShift, 'minute').format(format),
          remark: '',
          autoOff: 1,
          workType: work_type,
        })
        .catch(() => null)
      // A lost request has become null, and like a refusal it leaves the shift in place, to be
      // tried again when a record is next set.
      if (reply?.status === 0) this.AC_Dig_workingStatus()
    },
  },
})
