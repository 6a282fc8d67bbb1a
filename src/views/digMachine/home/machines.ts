/*
 * Prepares what the home page shows of a machine: the contents of its card, and the place where
 * its map opens. A card joins the assignment with figures that are held separately, while the
 * place comes from the assignment itself and needs the phone only as a last resort.
 */
import type { DiggerAssignment, MachineCounts, MachinePlace } from '@/api/endpoints/digMachine'
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { figuresFrom } from '@/components/statistics/figures'
import { is, sameId, type Id } from '@/utils/loose'
import { formatDecimalHours } from '@/utils/time'

export const isWorkedBy = ({ work_status_related }: DiggerAssignment, userId: Id) =>
  sameId(work_status_related?.user_id_FK, userId)

/**
 * `isActive` marks the user's own shift, but `status` reads 上班中 for a shift of anyone.
 */
export function machineCard(machine: DiggerAssignment, counts: MachineCounts, userId: Id) {
  // Counts are keyed by the machine's `digger_id`, not by the id of the assignment, and may be
  // absent for a machine.
  const count = counts[machine.digger_id]
  const { TodayOrderCount, TodayHours, TotalOrderCount, AllHours } = count?.statistics ?? {}
  return {
    title: machine.digger_related?.number ?? '',
    isActive: isWorkedBy(machine, userId),
    status: machine.work_status_related?.user_id_FK ? '上班中' : '管理',
    figures: figuresFrom(count, [
      { label: '今日装车', value: TodayOrderCount },
      { label: '今日工作时长', value: formatDecimalHours(TodayHours) },
      { label: '历史装车', value: TotalOrderCount },
      { label: '历史工作时长', value: formatDecimalHours(AllHours) },
    ]),
    start: `工地项目：${machine.buildingproject_related?.title || '-'}`,
  }
}

/** Where the map looks for a machine without a site: its last one, else the phone. Nothing when the phone refuses. */
export async function placeOf(machine: DiggerAssignment): Promise<MachinePlace | undefined> {
  const { buildingproject_related: site, buildingproject_old_last: last } = machine
  if (site) return {}
  if (last) return { lat: last.lat, lng: last.lng, title: last.title }

  const reply = await ask(jsbridge.GetLocation, undefined)
  // An empty object means no coordinates but still a result, as for a machine with a site. A
  // failed reply with a status other than 2 falls through to undefined, so callers must tell the
  // two apart.
  if (!reply || is(reply.status, 2)) return {}
  if (succeeded(reply)) return { lat: reply.data?.latitude, lng: reply.data?.longitude, title: '' }
}
