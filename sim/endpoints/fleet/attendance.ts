import dayjs from 'dayjs'
import type { AttendanceMonth } from '@/api/endpoints/carBoss'
import { sameId } from '../../../src/utils/loose.ts'
import { Role } from '../../../src/utils/roles.ts'
import { totalOf } from '../../amounts.ts'
import { clockInsOf, driversOf, type ClockIn } from '../../data/attendance.ts'
import { serve } from '../../server/serve.ts'

const dayOf = ({ begin_working_time }: ClockIn) => begin_working_time.slice(0, 10)

serve({
  '/api/driver/driverWorkAttendance': (world, { startTime, endTime, username }) =>
    driversOf(world)
      .filter((driver) => driver.username.includes(username))
      .map((driver) => {
        const all = clockInsOf(world, driver)
        const inRange = all.filter((one) => dayOf(one) >= startTime && dayOf(one) <= endTime)
        const running = all.find(({ stop_working_time }) => !stop_working_time)
        return {
          driver_user: { username: driver.username, avatar: driver.avatar },
          driver_user_id_FK: driver.id,
          digger_user_role_id: Role.driver,
          days: new Set(inRange.map(dayOf)).size,
          hours: totalOf(inRange, 'hours').toFixed(2),
          is_working: running ? 1 : 0,
          working_project_title: running ? world.sites[0].title : '',
          workHistory: { begin_working_time: running?.begin_working_time },
        }
      }),

  '/api/driver/workAttendance'(world, { userId, year, month }) {
    const driver = world.people.find(({ id }) => sameId(id, userId))
    const all = driver ? clockInsOf(world, driver) : []
    const first = dayjs(new Date(Number(year), Number(month) - 1))
    const days: AttendanceMonth = {}
    for (let day = 1; day <= first.daysInMonth(); day++) {
      const date = first.date(day).format('YYYY-MM-DD')
      const data = all.filter((one) => dayOf(one) === date)
      days[date] = data.length ? { data } : {}
    }
    return days
  },
})
