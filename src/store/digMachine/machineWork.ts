/*
 * Adds up a machine's work over the two days that a shift can touch. withTotal joins the periods
 * of both days and sums their times.
 */
import type { MachineWorkDay } from '@/api/endpoints/digMachine'
import { parseJson } from '@/utils/json'
import { toNumber } from '@/utils/loose'

/** What a machine has worked on the first day of a shift, on the next, and on both. */
export interface MachineWorkInfo {
  start: MachineWorkDay
  end: MachineWorkDay
  total: Omit<MachineWorkDay, 'work_records'> & { work_records?: unknown[] }
}

const isEmpty = (day: MachineWorkDay) => !Object.keys(day).length
const periodsOf = ({ work_records }: MachineWorkDay) => parseJson<unknown[]>(work_records, [])

export function withTotal({ start = {}, end = {}, total = {} }: Partial<MachineWorkInfo>): MachineWorkInfo {
  const work_records = [...periodsOf(start), ...periodsOf(end)]
  // Without a second day the first day's times are used as they stand. The total passed in counts
  // only when both days are empty.
  if (isEmpty(end)) return { start, end, total: isEmpty(start) ? total : { ...start, work_records } }

  // Converted before adding, so '90' and '30' make 120, not '9030'; a missing time counts as 0.
  const [idle_time, total_time, working_time] = (['idle_time', 'total_time', 'working_time'] as const).map(
    (time) => toNumber(start[time], 0) + toNumber(end[time], 0),
  )
  return { start, end, total: { idle_time, total_time, working_time, work_records } }
}
