/*
 * Adds up worked and effective hours for a day or a month, passing a small accessor that picks the
 * field to the shared summing helpers.
 */
import type { DiggerAttendance } from '@/api/endpoints/digMachine'
import { monthHours, type HourTotals } from '@/components/attendance/month'
import { sumHours } from '@/utils/hours'
import { formatDecimalHours } from '@/utils/time'

const worked = (shift: DiggerAttendance) => shift.hours
const effective = (shift: DiggerAttendance) => shift.alive_hours

export const shiftTotals: HourTotals<DiggerAttendance> = {
  ofMonth: (month) => ({
    有效工时: formatDecimalHours(monthHours(month, effective)),
    工作时长: formatDecimalHours(monthHours(month, worked)),
  }),
  ofDay(shifts) {
    // Without shifts the text is 0小时 in either format, since sumHours is not called.
    const total = (hoursOf: typeof worked) =>
      shifts.length ? sumHours(shifts.map(hoursOf), '小时') : '0小时'
    return `工作时长：${total(worked)}； 有效工时：${total(effective)}`
  },
}
