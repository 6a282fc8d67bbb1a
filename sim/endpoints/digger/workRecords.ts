/*
 * Turns shifts into work records and applications, and lets them be approved, printed and added as
 * overtime. recordOf builds the full record, and applicationOf picks the list's fields from it, so
 * both views agree. Approval and prints are written onto the shift itself and show up the next
 * time a record is built. A shift has to be ended before it can be approved, and it is approved
 * only once.
 */
import dayjs from 'dayjs'
import type { StageEntry, WorkApplication, WorkRecord } from '@/api/endpoints/digMachine'
import { isRole, Role } from '../../../src/utils/roles.ts'
import { sameId, type Id } from '../../../src/utils/loose.ts'
import { workItemsOf } from '../../data/diggerSettings.ts'
import {
  attendanceOf,
  BOSS_ID,
  excavatorOf,
  excavatorsOf,
  shiftOf,
  validLoadings,
  type Shift,
} from '../../data/excavators.ts'
import { contactOf, type Person } from '../../data/people.ts'
import { newId } from '../../data/sites.ts'
import { devices } from '../../data/telematics.ts'
import { pageOf, refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'

/**
 * Gives undefined when no item matches; the callers pass that on or fall back to another item.
 */
const itemOf = (world: World, id?: Id) => workItemsOf(world).find((item) => sameId(item.id, id))

/**
 * A stage may name several end items in one text separated by commas. Ids without an item vanish:
 * '3,99' gives only item 3 if there is no 99.
 */
const withItems = (world: World, stage: StageEntry) => ({
  ...stage,
  start_item: itemOf(world, stage.start_item_id),
  end_item: stage.end_item_id.split(',').flatMap((id) => itemOf(world, id) ?? []),
})

/** 50 minutes of every whole hour. */
const sensorPeriods = ({ start_time, end_time }: Shift) =>
  Array.from({ length: dayjs(end_time).diff(start_time, 'hour') }, (_, hour) => {
    // Only whole hours get a period: a shift from 08:00 to 10:40 gives 08:00 to 08:50 and 09:00 to
    // 09:50. While end_time is undefined, dayjs takes the present moment, so an open shift gains
    // periods as it goes on.
    const start = dayjs(start_time).add(hour, 'hour')
    return { work_min: 50, start_time: timeText(start), end_time: timeText(start.add(50, 'minute')) }
  })

function recordOf(world: World, shift: Shift) {
  const { work, approval, prints, machine } = shift
  const attendance = attendanceOf(world, shift)
  const stages = shift.stages.map((stage) => withItems(world, stage))
  // A shift that carries work names its item there; the others take the first end item of their
  // first stage, or none if they have no stages.
  const end_item = work ? itemOf(world, work.content) : stages[0]?.end_item[0]
  // The item chosen on approval wins, and the shift's own item stands in when none was chosen or
  // found.
  const approved = itemOf(world, approval?.content) ?? end_item
  // These are the approved values, kept apart from the shift's own and shown only under ext. The
  // empty object lets the destructuring work before there is an approval.
  const { start_time, end_time, hours, remark } = approval ?? {}
  // Order matters: clocked overwrites fields of the same name from attendance, and the fields
  // named below overwrite both. apply_type turns from 0 to 1 with the approval, which the list of
  // applications uses to count what is pending.
  return {
    ...attendance,
    ...shift.clocked,
    version: work ? '4.1' : '4.2',
    apply_type: approval ? 1 : 0,
    digger: { number: machine.number, machine_uuid: devices[machine.id]?.machine_uuid },
    loading_count: attendance.orderCount,
    start_item: work ? itemOf(world, work.type) : stages[0]?.start_item,
    end_item,
    digger_attendance_before: stages,
    digger_attendance_after: approval ? stages : [],
    digger_work_status: sensorPeriods(shift),
    ext: approval && {
      start_time,
      end_time,
      hours,
      remark,
      end_item: approved,
      end_item_name: approved?.work_items,
    },
    applyUser: approval && { username: approval.by },
    applyTime: approval?.create_time,
    print_count: prints?.length ?? 0,
    print_detail: prints,
  } satisfies WorkRecord
}

function applicationOf(world: World, shift: Shift): WorkApplication {
  const { id, apply_type, work_type, orderCount, start_item, end_item, start_time, end_time, hours, remark } =
    recordOf(world, shift)
  // The applicant is the shift's driver, whereas apply_user is always the person with BOSS_ID, who
  // must therefore exist among the people. att_ext appears only after approval.
  return {
    ...{ id, apply_type, work_type, orderCount, start_item, end_item, start_time, end_time, hours, remark },
    user: contactOf(shift.driver),
    apply_user: contactOf(world.people.find((one) => one.id === BOSS_ID)!),
    end_item_id: end_item?.id,
    att_ext: shift.approval && { create_time: shift.approval.create_time },
  }
}

/**
 * Numbers the print after those already noted, so the first gets 1. Approval calls this too, so a
 * newly approved shift already has a print.
 */
function notePrint(shift: Shift, user?: Person) {
  const before = shift.prints ?? []
  const print = {
    print_count: before.length + 1,
    user: { username: user?.username },
    create_time: timeText(),
  }
  shift.prints = [...before, print]
}

/**
 * Times and hours here may differ from those of the shift, which stay untouched. Without an
 * endItemId the record goes on showing the shift's own end item.
 */
interface Decision {
  id: Id
  startTime?: string
  endTime?: string
  hours?: Id
  remark?: string
  endItemId?: Id
}

/**
 * Both refusals come before anything is written, so a refused request leaves the shift as it was
 * and an earlier approval is not overwritten.
 */
function approve(
  world: World,
  { id, startTime, endTime, hours, remark, endItemId }: Decision,
  user?: Person,
) {
  const shift = shiftOf(world, id)
  if (!shift.end_time) throw refuse('司机未下班')
  if (shift.approval) throw refuse('该申请已处理')
  // Read once, so that the stored approval and the answer carry the same time.
  const create_time = timeText()
  shift.approval = {
    start_time: startTime,
    end_time: endTime,
    hours,
    remark,
    content: endItemId,
    by: user?.username,
    create_time,
  }
  notePrint(shift, user)
  return { create_time }
}

// Both audit paths share approve, so a shift settled through one is refused by the other.
// getLoadCount includes loadings made exactly at either end of its range.
serve({
  '/diggerapi/digger/getWorkInfo': (world, { id }) => recordOf(world, shiftOf(world, id)),
  '/diggerapi/digger/getLoadCount': (world, { attendanceId, startTime, endTime }) => ({
    count: validLoadings(world).filter(
      (one) =>
        sameId(one.attendanceId, attendanceId) && one.create_time >= startTime && one.create_time <= endTime,
    ).length,
  }),
  '/diggerapi/digger/getWorkApplyList'(world, fields) {
    // Open shifts cannot be approved and so are not listed. Someone asking in the role of digger
    // driver sees only the shifts of the given userId; other roles see all.
    const rows = excavatorsOf(world)
      .shifts.filter(({ end_time }) => end_time)
      .filter(({ driver }) => !isRole(fields.roleId, Role.diggerDriver) || sameId(driver.id, fields.userId))
      .map((shift) => applicationOf(world, shift))
    // Pending rows are counted before paging, so the total is the same on each page.
    return { ...pageOf(rows, fields), pendingTotal: rows.filter(({ apply_type }) => !apply_type).length }
  },
  '/diggerapi/digger/auditWork': approve,
  '/diggerapi/digger/auditWorkOvertime': approve,
  '/diggerapi/digger/printAttendance': (world, { id }, user) => notePrint(shiftOf(world, id), user),

  '/diggerapi/digger/applyWorkOvertime'(world, { diggerId, startTime, endTime, address, remark }, driver) {
    if (!driver) throw refuse('用户不存在')
    const machine = excavatorOf(world, diggerId)
    // Overtime is entered with its end already set, so it appears among the applications at once.
    // Having work, it takes its start item from there and not from stages, and the single address
    // serves for both clocking on and off.
    excavatorsOf(world).shifts.unshift({
      id: newId(),
      machine,
      site: machine.site,
      driver,
      start_time: startTime,
      end_time: endTime,
      work_type: 3,
      stages: [],
      work: { type: 842 },
      clocked: { address_on: address, address_off: address, remark },
    })
  },
})
