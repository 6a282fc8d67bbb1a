/*
 * Finds out whether a driver is on shift, and ends the shift from outside. Truck and excavator
 * drivers use different endpoints and ids, but both are brought to the same shape, so a caller
 * only picks the entry for the user's role from driversOf.
 */
import { carBossApi } from '@/api/endpoints/carBoss'
import { diggerBossApi } from '@/api/endpoints/diggerBoss'
import type { ApiReply } from '@/api/request'
import { DIGGER_LOSS } from '@/components/attendance/sendOff'
import { useUserStore } from '@/store/user'
import { actingBoss } from '@/store/diggerBoss/actingBoss'
import type { Member } from './removal'

/** A driver's shift. */
interface Work {
  since?: string
  site?: string
  /** The excavator's number. */
  digger?: string
}

interface Drivers {
  /** What is lost when a shift is ended from outside. */
  loss: string
  /** Nothing while the driver is off duty. */
  findWork: (driver: Member) => Promise<Work | undefined>
  /**
   * Hands on the platform's reply, whose status is left to the caller.
   */
  sendOff: (driver: Member) => Promise<ApiReply>
}

const truckDrivers: Drivers = {
  loss: '强制下班可能会丢失工单及其他数据',
  async findWork({ id }) {
    const reply = await carBossApi.driverWorkStatusNew({ driverId: id, bossId: useUserStore().info.id })
    const { begin_working_time, project } = reply.Driver_Working_History ?? {}
    // Status 0 means at work here; with any other status the result is undefined. The history may
    // be missing, and then the shift has neither start nor site.
    if (reply.status === 0) return { since: begin_working_time, site: project?.title }
  },
  sendOff: ({ id }) =>
    carBossApi.forceGoOffWork({ userId: id, roleId: String(useUserStore().info.selectedRole) }),
}

const diggerDrivers: Drivers = {
  loss: DIGGER_LOSS,
  // Excavator drivers are looked up and sent off by their user id, not by the id of their staff
  // record.
  async findWork({ diggeruserid }) {
    const { userId: bossId } = await actingBoss()
    const { status, data } = await diggerBossApi.diggerDriverWorkStatus({
      diggerDriverId: diggeruserid,
      bossId,
    })
    if (status === 0)
      return { since: data?.start_time, site: data?.project?.title, digger: data?.digger?.number }
  },
  sendOff: ({ diggeruserid }) => diggerBossApi.downAttendance({ userId: diggeruserid, autoOff: 5 }),
}

/** The drivers of each role that has some. */
export const driversOf: Record<number, Drivers> = { 2: truckDrivers, 13: diggerDrivers, 14: diggerDrivers }
