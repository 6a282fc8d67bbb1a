import dayjs from 'dayjs'
import { showDialog } from 'vant'
import { h } from 'vue'
import type { DiggerAssignment } from '@/api/endpoints/digMachine'
import { serverTime } from '@/api/serverTime'
import { diffFromNow } from '@/store/order/orderTimes'
import { sameId, type Id } from '@/utils/loose'
import { timeText } from '@/utils/time'
import type { State } from './state'

const longestShift = 22 * 60

export const isOverlong = (start: string) => dayjs().diff(start, 'minute') > longestShift

export function announceForcedOff() {
  const message = () => h('span', { style: 'color: var(--bad)' }, '上班时间已超过22小时，将强制下班。')
  void showDialog({ title: '提示', message })
}

/** Ends a forgotten shift at its 22nd hour. The chosen machine may be another one, or none. */
export function forcedClockOff({ WorkingInfo: shift, diggerInfo: chosen }: State) {
  const start = dayjs(shift.start_time)
  const chosenSite = sameId(chosen.digger_id, shift.diggerId) ? chosen.buildingproject_related?.id : undefined
  return {
    address: '',
    diggerId: shift.diggerId,
    projectId: chosenSite ?? shift.project_id_FK,
    startTime: timeText(start),
    endTime: timeText(start.add(longestShift, 'minute')),
    remark: '',
    autoOff: 1 as const,
    workType: shift.work_type,
  }
}

/** Whether a shift would end at a wrong time: a few minutes don't matter. Rejects if the network is lost. */
export async function isClockWrong(clockOff: Parameters<typeof serverTime>[0]) {
  const time = await serverTime(clockOff)
  return !!time && diffFromNow(time, 'minute') > 5
}

/** The driver's own machines, those that others work, and the free ones. */
export function groupMachines(machines: DiggerAssignment[], userId: Id, shiftMachine: Id | undefined) {
  const workerOf = (machine: DiggerAssignment) => machine.work_status_related?.user_id_FK
  const mine = machines.filter((one) => sameId(one.digger_id, shiftMachine) || sameId(workerOf(one), userId))
  const others = machines.filter((one) => !mine.includes(one))
  return { mine, taken: others.filter(workerOf), free: others.filter((one) => !workerOf(one)) }
}
