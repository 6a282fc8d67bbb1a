import { ask, isUnanswered, jsbridge, succeeded, type BridgeReply } from '@/api/jsbridge'
import { orderApi } from '@/api/endpoints/order'
import { useProjectStore } from '@/store/project'
import { is, toNumber, type Id } from '@/utils/loose'
import { forThisTruck } from './forThisTruck'
import type { orderFields } from './orderFields'
import { diffFromNow, agreesWithClock, later } from './orderTimes'
import type { ReleaseOrder } from './releaseOrder'

type Truck = { projectId: Id; plateNumber: string }
type ReleaseQuery = Truck & { timeout: number }

export const truckKey = ({ projectId, plateNumber }: Truck) => `${projectId} ${plateNumber}`

/** Part of the order store: when the current truck last came or left. */
export const lastReleaseState = () => ({
  /** Release times since the page was loaded, as a fallback when the phone doesn't report one. */
  releaseTimes: {} as Record<string, string>,
  /** When trucks have come in since then. */
  entryTimes: {} as Record<string, string>,
  /** When trucks were handed over whose order the phone hasn't confirmed yet. */
  unconfirmed: {} as Record<string, string>,
  /** The same for trucks that have come in. */
  unconfirmedEntries: {} as Record<string, string>,
})

/** Later a truck may be back with its next load. */
const isThisRound = (time?: string) => Boolean(time) && diffFromNow(time!, 'minute') < 10

type Releases = ReturnType<typeof lastReleaseState> & typeof orderFields & { orderInfo: ReleaseOrder }

/** Calls `take` with the truck's last release on this phone, and again if the phone answers late. */
async function findHeldRelease(
  { releaseTimes, unconfirmed }: Releases,
  query: ReleaseQuery,
  take: (time: string) => void,
) {
  const takeReply = (held: BridgeReply<{ finishTime?: string }> | null) => {
    const truck = truckKey(query)
    const time = isUnanswered(held) ? releaseTimes[truck] : succeeded(held) && held?.data?.finishTime
    take(later(time || '', unconfirmed[truck] ?? ''))
  }
  takeReply(await ask(jsbridge.queryLXDOrderOnly, query, takeReply))
}

/** When the truck last left, as far as the server knows, and the server's own time. */
async function askServer(query: ReleaseQuery) {
  const reply = await orderApi.latestTime(query).catch(() => null)
  const { serverTime, time, lastOutTime } = (reply?.status === 0 && reply.data) || {}
  return { serverTime, time: time || lastOutTime || '' }
}

export const lastReleaseActions = {
  /** Whether the phone may still store the order that it was given for a truck at the gate. */
  isUnconfirmed(this: Releases, truck: Truck) {
    return isThisRound(this.unconfirmed[truckKey(truck)])
  },
  /**
   * Whether this phone has just let the truck through: while it drives off, the other camera sees it. After its exit
   * the entry camera sees it wait for the traffic.
   */
  hasJustPassed(this: Releases, truck: Truck, camera: 1 | 2) {
    const isWithin = (minutes: number, time?: string) => time && diffFromNow(time, 'minute') < minutes
    return (
      isWithin(is(camera, 1) ? 5 : 1, this.releaseTimes[truckKey(truck)]) ||
      isWithin(1, this.entryTimes[truckKey(truck)])
    )
  },
  /** When this phone has just let the truck in: a second entry would stay open after its exit. */
  async findFreshEntry(this: Releases, { projectId, plateNumber }: Truck) {
    const held = await ask(jsbridge.queryOrderStatus, { projectId, plateNumber })
    const known = is(held?.data?.index, 0) ? held?.data.orderInfo?.createTime : undefined
    return [known, this.unconfirmedEntries[truckKey({ projectId, plateNumber })]].find(isThisRound)
  },
  /** Rejects with type -1 when the phone's clock is wrong. Without a network the clock isn't checked. */
  async AC_latestTime(this: Releases, query: ReleaseQuery) {
    this.MU_order_shortTime({ isShortTime: false, shortTimeTitle: '' })
    this.MU_set_lastReleaseTime()
    const noteRelease = (time: string) =>
      this.MU_set_lastReleaseTime(later(time, this.orderInfo.lastReleaseTime))
    const noteForThisTruck = forThisTruck(noteRelease)

    let heldTime = ''
    await findHeldRelease(this, query, (time) => {
      heldTime = time
      // Compared by plate, not by object: correcting a plate creates a new record.
      if (truckKey(this.orderInfo) === truckKey(query)) noteRelease(time)
    })
    const { serverTime, time } = await askServer(query)
    if (serverTime && !agreesWithClock(serverTime)) throw { type: -1 }

    const lastReleaseTime = later(time, heldTime)
    noteForThisTruck(lastReleaseTime)
    return { type: 0, lastReleaseTime }
  },
  /** A colleague may have let the truck out while its form was open here. */
  async renewLastRelease(this: Releases) {
    const { projectId, plateNumber } = this.orderInfo
    const note = forThisTruck((time: string) =>
      this.MU_set_lastReleaseTime(later(time, this.orderInfo.lastReleaseTime)),
    )
    note((await askServer({ projectId, plateNumber, timeout: 1000 })).time)
  },
  async AC_evaluateShortTime(this: Releases) {
    const { lastReleaseTime } = this.orderInfo
    const minutes = toNumber(useProjectStore().Selected.projectConfig.in_out.timein, 0)
    const isShortTime = Boolean(lastReleaseTime) && diffFromNow(lastReleaseTime, 'minute') < minutes
    return { isShortTime, lastReleaseTime }
  },
}
