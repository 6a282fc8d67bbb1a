/*
 * Reports excavator drivers' attendance, once as totals per driver for a manager and once as one
 * driver's month by day. Both start from shiftsOf, then narrow the shifts to a driver by id. A
 * shift counts on the day it began, while effective hours come from approvals and work hours from
 * hoursOf.
 */
import { sameId } from '../../../src/utils/loose.ts'
import { Role } from '../../../src/utils/roles.ts'
import { total } from '../../amounts.ts'
import { attendanceOf, hoursOf, openShift } from '../../data/excavators.ts'
import { serve } from '../../server/serve.ts'
import { groupBy } from '../find.ts'
import { effectiveHours, shiftsOf } from './findShifts.ts'

const dayOf = ({ start_time }: { start_time: string }) => start_time.slice(0, 10)

serve({
  '/diggerapi/digger/getAttListByManager'(world, { startTime, endTime, username = '' }) {
    const drivers = world.people.filter(
      (person) => person.roles.includes(Role.diggerDriver) && person.username.includes(username),
    )
    const begun = shiftsOf(world, { startDate: startTime, endDate: endTime })
    return drivers.map((driver) => {
      const shifts = begun.filter((shift) => shift.driver.id === driver.id)
      // Looked up apart from the period, so a driver who is on shift now shows workStatus 1 even
      // if the chosen dates lie in the past.
      const open = openShift(world, { userId: driver.id })
      return {
        driver: { username: driver.username },
        digger_user_id: driver.id,
        digger_user_role_id: Role.diggerDriver,
        days: new Set(shifts.map(dayOf)).size,
        aliveHours: effectiveHours(shifts),
        workHours: total(shifts.map(hoursOf)),
        workStatus: open ? 1 : 0,
        workDigger: open?.machine.number,
        workProject: open?.site?.title,
        workStartTime: open?.start_time,
        workDriverId: open?.driver.id,
      }
    })
  },

  '/diggerapi/digger/workAttendance'(world, { userId, year, month }) {
    // The month is padded to match the stored dates: year 2024 and month 3 give 2024-03.
    const prefix = `${year}-${String(month).padStart(2, '0')}`
    const shifts = shiftsOf(world, { startDate: prefix, endDate: prefix })
      .filter(({ driver }) => sameId(driver.id, userId))
      .map((shift) => ({ ...attendanceOf(world, shift), alive_hours: effectiveHours([shift]) }))
      .reverse()
    return Object.fromEntries(Object.entries(groupBy(shifts, dayOf)).map(([day, data]) => [day, { data }]))
  },
})
