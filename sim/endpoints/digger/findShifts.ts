import { is, sameId, type Id } from '../../../src/utils/loose.ts'
import { total } from '../../amounts.ts'
import { excavatorsOf, type Shift } from '../../data/excavators.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { isInPeriod } from '../find.ts'

export interface ShiftFilter {
  projectId?: Id
  diggerId?: Id
  workType?: Id
  startDate?: string
  endDate?: string
}

const workTypes: Record<string, number[]> = { day: [1], night: [2], all: [1, 2], add: [3] }

/** The shifts that a request asks for, by the day on which they began. One that still lasts belongs to today too. */
export const shiftsOf = (world: World, filter: ShiftFilter) =>
  excavatorsOf(world).shifts.filter(
    ({ site, machine, start_time, end_time, work_type }) =>
      (!filter.projectId || sameId(site?.id, filter.projectId)) &&
      (!filter.diggerId || sameId(machine.id, filter.diggerId)) &&
      (workTypes[String(filter.workType)]?.includes(work_type) ?? true) &&
      (isInPeriod(start_time, filter) || (!end_time && isInPeriod(timeText(), filter))),
  )

/** The loadings that were made during some shifts. */
export const loadingsOf = (world: World, shifts: Shift[], { deleted = false } = {}) =>
  excavatorsOf(world).loadings.filter(
    ({ status, attendanceId }) =>
      is(status, -1) === deleted && shifts.some(({ id }) => sameId(id, attendanceId)),
  )

/** Only what the boss has approved is effective. */
export const effectiveHours = (shifts: Shift[]) =>
  total(shifts.map(({ approval }) => Number(approval?.hours ?? 0)))
