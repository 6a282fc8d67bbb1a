/*
 * Keeps the register of excavators: their technical records, the stopped ones, and the moves
 * between sites and lists. A record is not stored whole; recordOf puts it together from usual
 * values, the fields written by forms, telematics data and the machine itself. A machine stands
 * either in the fleet or in stopped, and takeOut hands over the same object, so its site survives
 * a stop.
 */
import dayjs from 'dayjs'
import type { DiggerMachine } from '@/api/endpoints/diggerBoss'
import { is, isOn, sameId, type Id } from '../../../src/utils/loose.ts'
import { camelToSnake } from '../../../src/utils/text.ts'
import { BOSS_ID, excavatorOf, excavatorsOf, openShift, type Excavator } from '../../data/excavators.ts'
import { newId } from '../../data/sites.ts'
import { bindTime, devices, liveRecordOf, workDaysOf } from '../../data/telematics.ts'
import { pageOf, refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import { perWorld, type World } from '../../world.ts'
import { statisticsOf } from './machines.ts'

const registerOf = perWorld(() => ({
  /** What the form and the recycle bin have written, by machine id. */
  written: {
    706: { update_date: timeText(dayjs().subtract(25, 'hour')) },
    707: { update_date: timeText(dayjs().subtract(9, 'day')) },
  } as Record<number, Partial<DiggerMachine>>,
  stopped: [
    { id: 706, number: 'C01' },
    { id: 707, number: 'C02' },
  ] as Excavator[],
}))

const usual = {
  own: 1,
  power_type: 1,
  company_name: '志远机械租赁',
  style_number: 'W215',
  brand: '岭南重工',
  tonnage: '21900',
  bucket: '1.2',
  factory_date: '2022-05-18',
  is_urea_filtration: 1,
}

/**
 * Later spreads win: form fields replace the usual values, device data replaces both, and id comes
 * last because write may have stored it as the form sent it. A device without machine_uuid gives
 * bind_status 0 but still gets the two times.
 */
function recordOf(world: World, { id, number, site }: Excavator): DiggerMachine {
  const isBound = !!devices[id]?.machine_uuid
  return {
    ...usual,
    engine: `E6D${id}`,
    full_photo_url: `digger/${id}.png`,
    ...registerOf(world).written[id],
    ...devices[id],
    id,
    number,
    boss_id: BOSS_ID,
    project: site ? { id: site.id, title: site.title } : null,
    bind_status: Number(isBound),
    startBindTime: devices[id] ? timeText(bindTime()) : '',
    sendTime: devices[id] ? timeText() : '',
  }
}

function countsOf(world: World, machine: Excavator) {
  const { TodayOrderCount, TodayHours, TotalOrderCount, AllHours } = statisticsOf(world, machine.id)
  // The first entry supplies the figures for today and is also part of both sums. Without days,
  // device_work_data is undefined.
  const days = workDaysOf(world, machine, bindTime().format('YYYY-MM-DD'), dayjs().format('YYYY-MM-DD'))
  const sum = (time: 'working_time' | 'idle_time') => days.reduce((all, day) => all + day[time], 0)
  return {
    count: {
      todayLoading: TodayOrderCount,
      todayHours: TodayHours,
      allLoading: TotalOrderCount,
      allHours: AllHours,
    },
    device_work_data: days[0] && {
      today_working_time: days[0].working_time,
      today_idle_time: days[0].idle_time,
      working_time: sum('working_time'),
      idle_time: sum('idle_time'),
    },
  }
}

function write(world: World, machine: Excavator, fields: object = {}) {
  const { written } = registerOf(world)
  const stored = Object.fromEntries(Object.entries(fields).map(([key, value]) => [camelToSnake(key), value]))
  // Merges into what was written before: a brand saved earlier stays when only the tonnage is sent
  // now. update_date comes last, so the form cannot set it, and a call without fields only renews
  // the date.
  written[machine.id] = { ...written[machine.id], ...stored, update_date: timeText() }
  return recordOf(world, machine)
}

const takeOut = (machines: Excavator[], id: Id) => {
  const index = machines.findIndex((one) => sameId(one.id, id))
  // Without this check an index of -1 would make splice remove the last machine.
  if (index < 0) throw refuse('挖机不存在')
  return machines.splice(index, 1)[0]
}

const restore = (world: World, id: Id) =>
  void excavatorsOf(world).machines.push(takeOut(registerOf(world).stopped, id))

serve({
  '/diggerapi/digger/diggerList'(world, { status, number = '', diggerIds, isCount, isPage, ...paging }) {
    const machines = is(status, -1) ? registerOf(world).stopped : excavatorsOf(world).machines
    // Ids are compared as text: '706,707' becomes ['706', '707'], and a missing diggerIds allows
    // every machine.
    const allowed = diggerIds === undefined ? undefined : String(diggerIds).split(',')
    const rows = machines
      .filter((one) => one.number.includes(number) && (!allowed || allowed.includes(String(one.id))))
      .map((one) => ({ ...recordOf(world, one), ...(isOn(isCount) && countsOf(world, one)) }))
    return isOn(isPage) ? pageOf(rows, paging) : rows
  },
  '/diggerapi/digger/getDiggerInfo': (world, { id }) => recordOf(world, excavatorOf(world, id)),
  '/diggerapi/digger/getProjectDiggerList': (world, { project_id, digger_boss_id }) =>
    excavatorsOf(world)
      .machines.filter(
        ({ site }) => sameId(digger_boss_id, BOSS_ID) && (!project_id || sameId(site?.id, project_id)),
      )
      .map((one) => ({
        ...recordOf(world, one),
        machine_commander: devices[one.id]?.machine_uuid ? liveRecordOf(world, one) : null,
      })),

  '/diggerapi/digger/addDigger'(world, fields) {
    const { machines, config } = excavatorsOf(world)
    const machine = { id: newId(), number: String(fields.number) }
    // Stopped machines are checked too, so bringing one back cannot put the same number in the
    // fleet twice.
    if ([...machines, ...registerOf(world).stopped].some(({ number }) => number === machine.number))
      return refuse('挖机编号已存在')
    machines.push(machine)
    write(world, machine, fields)
    // With autoAssign on, the new machine joins every list in assignedMachines; if there are no
    // lists, nothing happens.
    if (is(config.autoAssign, 1))
      for (const ids of Object.values(config.assignedMachines ?? {})) ids.push(machine.id)
  },
  '/diggerapi/digger/updateDigger': (world, fields) =>
    write(world, excavatorOf(world, fields.id as Id), fields),
  '/diggerapi/digger/distributionDigger'(world, { diggerId, projectId }) {
    const machine = excavatorOf(world, diggerId)
    // Must run before site is overwritten. From site A to none, lastSite becomes A; from none to B
    // it stays A, as a machine without a site keeps its earlier lastSite.
    machine.lastSite = machine.site ?? machine.lastSite
    machine.site = world.sites.find(({ id }) => sameId(id, projectId))
  },
  '/diggerapi/digger/deleteDigger'(world, { id }) {
    const shift = openShift(world, { diggerId: id })
    // Ends the running shift, since otherwise its driver would still be clocked in on a stopped
    // machine and could not start on another.
    if (shift) shift.end_time = timeText()
    const machine = takeOut(excavatorsOf(world).machines, id)
    registerOf(world).stopped.unshift(machine)
    write(world, machine)
  },
  '/diggerapi/digger/reuseDigger': (world, { id }) => restore(world, id),
  '/diggerapi/digger/batchReuseDigger': (world, { ids }) =>
    ids.split(',').forEach((id) => restore(world, id)),
})
