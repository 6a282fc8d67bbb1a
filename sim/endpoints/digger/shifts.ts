/*
 * Runs an excavator driver's shift from clocking on, through its stages, to clocking off.
 * upAttendance creates the shift, setAttendanceBefore replaces its stages while it is open, and
 * downAttendance sets end_time, which marks it as closed. They share the world's shift list, where
 * new shifts go first.
 */
import type { StageEntry } from '@/api/endpoints/digMachine'
import { sameId, type Id } from '../../../src/utils/loose.ts'
import { attendanceOf, excavatorOf, excavatorsOf, openShift, shiftOf } from '../../data/excavators.ts'
import { newId } from '../../data/sites.ts'
import { workItemsOf } from '../../data/diggerSettings.ts'
import { hoursFrom } from '../../data/workRecords.ts'
import { refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'

function openAttendance(world: World, whose: { userId?: Id; diggerId?: Id }) {
  const shift = openShift(world, whose)
  return shift && attendanceOf(world, shift)
}

/** After a forced clock-off the last stage ends with the shift. */
function closedAt(world: World, stage: StageEntry, end_time: string): StageEntry {
  if (stage.end_time) return stage
  const type = workItemsOf(world).find(({ id }) => sameId(id, stage.start_item_id))
  // Hours are worked out only for work items with show_hours and a known start; other stages get
  // 0. For the span below, slice(11) cuts off the date: '2024-05-12 17:30' adds '17:30'.
  const hours = type?.show_hours && stage.start_time ? hoursFrom(stage.start_time, end_time) : 0
  return { ...stage, end_time, hours, work_time_span: stage.work_time_span + end_time.slice(11) }
}

serve({
  '/diggerapi/digger/getUserAttendanceStatus': openAttendance,
  '/diggerapi/digger/diggerDriverWorkStatus': (world, { diggerDriverId }) =>
    openAttendance(world, { userId: diggerDriverId }) ?? refuse('司机未上班'),

  '/diggerapi/digger/upAttendance'(world, { userId, diggerId, workType, ...sent }, driver) {
    if (!driver) return refuse('用户不存在')
    // Together with the next check this keeps a driver and a machine to one open shift each, which
    // lets openShift find it by either id.
    if (openShift(world, { userId })) return refuse('您已在上班中')
    if (openShift(world, { diggerId })) return refuse('该挖机已有司机上班')
    const machine = excavatorOf(world, diggerId)
    const begun = { id: newId(), start_time: timeText(), work_type: Number(workType), stages: [] }
    const clocked = { address_on: sent.address, up_schedule_time: sent.upScheduleTime, img_on: sent.imgOn }
    // Takes the site the machine has now; a later move of the machine leaves this shift's site
    // alone.
    const shift = { ...begun, clocked, machine, site: machine.site, driver }
    excavatorsOf(world).shifts.unshift(shift)
    return attendanceOf(world, shift)
  },
  '/diggerapi/digger/downAttendance'(
    world,
    { userId, endTime = timeText(), form_before, autoOff, remark, ...sent },
  ) {
    const shift = openShift(world, { userId })
    if (!shift) throw refuse('司机未上班')
    shift.end_time = endTime
    shift.autoOff = autoOff
    // Stages sent along replace the stored ones as they are; closedAt is used only when none are
    // sent.
    shift.stages = form_before
      ? JSON.parse(form_before)
      : shift.stages.map((one) => closedAt(world, one, endTime))
    const { address: address_off, offScheduleTime: off_schedule_time, imgOff: img_off } = sent
    // Spreading the old values first keeps the address, time and photo from clocking on.
    shift.clocked = { ...shift.clocked, address_off, off_schedule_time, img_off, remark }
  },
  '/diggerapi/digger/setAttendanceBefore'(world, { attendance_id, data }) {
    const shift = shiftOf(world, attendance_id)
    if (shift.end_time) throw refuse('司机未上班')
    shift.stages = JSON.parse(data)
  },

  '/diggerapi/digger/uploadTrack': () => null,
  '/diggerapi/digger/driverRaces': () => null,
})
