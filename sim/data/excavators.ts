/*
 * Holds the excavator side of a world: machines, the shifts of two drivers over six days and the
 * trucks loaded during them. `excavatorsOf` builds it all, shifts first, because the loadings are
 * derived from each shift's hours. The functions below it search that shared state, and some
 * refuse an unknown id. `loadingFrom` turns what a phone sends into a record, and the made-up
 * loadings go through it too, so both have the same form.
 */
import dayjs from 'dayjs'
import type { DiggerBossConfig } from '@/api/endpoints/diggerBoss'
import type { DiggerLoadingRecord, HeldLoading } from '@/api/endpoints/digMachine'
import { is, sameId, type Id } from '../../src/utils/loose.ts'
import { Role } from '../../src/utils/roles.ts'
import { totalOf } from '../amounts.ts'
import { refuse } from '../server/reply.ts'
import { minutesAgo, timeText } from '../time.ts'
import { perWorld, type World } from '../world.ts'
import type { Person } from './people.ts'
import { newId, type Site } from './sites.ts'
import { hoursFrom, paperworkOf, type Paperwork } from './workRecords.ts'

export interface Excavator {
  id: number
  number: string
  /** Where it is assigned, and where it stood before. */
  site?: Site
  lastSite?: Site
}

export interface Shift extends Paperwork {
  id: number
  machine: Excavator
  /**
   * Kept apart from the machine's site, so that a shift keeps its own when the machine is moved.
   */
  site?: Site
  driver: Person
  start_time: string
  /** Absent while it lasts. */
  end_time?: string
  /** 1 day, 2 night, 3 overtime */
  work_type: number
}

export type Loading = DiggerLoadingRecord & { create_time: string; attendanceId?: Id }

/** All machines belong to 高志远. */
export const BOSS_ID = Role.diggerBoss

/** Once a shift has ended, only the hours of its stages count. */
export function hoursOf({ start_time, end_time, stages }: Shift) {
  // A running shift, or one without stages, counts from its start to its end instead.
  if (!end_time || !stages.length) return Number(hoursFrom(start_time, end_time))
  return totalOf(stages, 'hours')
}

const titled = (id?: Id, title?: string) => (id ? { id: Number(id), title } : undefined)

/** What the server makes of a loading that a phone has sent. */
export function loadingFrom(world: World, sent: HeldLoading): Loading {
  const id = newId()
  // An unknown site isn't refused: the record then has no `project_id` and no `project_related`.
  const site = world.sites.find((one) => sameId(one.id, sent.projectId))
  // The phone's own number and time win. Without them the number is made from the new id and the
  // time is now. Ids that arrive as text become numbers.
  return {
    id,
    digger_loading_number: sent.loading_sn ?? `ZC${id}`,
    status: 1,
    muckorder_id: 0,
    attendanceId: sent.attendanceId,
    create_time: sent.create_time ?? timeText(),
    car_plate_number: sent.car_plate_number ?? '',
    project_id: site?.id,
    project_related: site && { id: site.id, title: site.title, dumper_company: site.dumper_company },
    digger_related: { id: Number(sent.diggerId), number: sent.diggerNumber, boss_id: BOSS_ID },
    driver_related: { id: Number(sent.userId), username: sent.diggerDriverName },
    project_mucktype_id: Number(sent.projectMucktypeId ?? 0),
    project_mucktype_related: titled(sent.projectMucktypeId, sent.projectMucktypeTitle),
    digger_mucktype: titled(sent.mucktype_id, sent.mucktype_title),
    digger_cartype: titled(sent.cartype_id, sent.cartype_title),
    project_hopper: sent.hopper,
    weight: sent.weight,
    on_site_transport: sent.on_site_transport,
    img_url: sent.imgUrl,
    path_url: sent.pathUrl,
  }
}

/** A truck every 45 minutes, the newest first. */
function loadingsDuring(world: World, shift: Shift) {
  const { id, machine, site, driver, start_time } = shift
  // 45 minutes are 0.75 hours, so a shift of 8 hours gets 10 trucks; the rest of a started
  // interval is dropped.
  return Array.from({ length: Math.floor(hoursOf(shift) / 0.75) }, (_, i) => {
    // The shift must have a site with at least three soil types, as they are used in turn.
    const muck = site!.muckTypes[i % 3]
    const { plate } = world.trucks[i % world.trucks.length]
    const imgUrl = `loading/${id}/${i}/${plate}.png`
    // The first truck comes after 20 minutes, the next after 65, and the tenth after 425.
    const due = dayjs(start_time).add(20 + 45 * i, 'minute')
    return loadingFrom(world, {
      attendanceId: id,
      create_time: timeText(shift.end_time ? due : minutesAgo(dayjs().diff(due, 'minute'))),
      car_plate_number: plate,
      projectId: site!.id,
      diggerId: String(machine.id),
      diggerNumber: machine.number,
      userId: String(driver.id),
      diggerDriverName: driver.username,
      projectMucktypeId: String(muck.id),
      projectMucktypeTitle: muck.title,
      hopper: '18',
      weight: String(31.5 + (i % 5)),
      imgUrl,
      pathUrl: JSON.stringify({ diggerIn: [imgUrl], weightometerUrl: [] }),
    })
  }).reverse()
}

/** On the first day a truck was recorded twice, and the boss agreed to delete the second record. */
function withDuplicate(loadings: Loading[]): Loading[] {
  // The last entry is the oldest. The list mustn't be empty.
  const first = loadings[loadings.length - 1]
  const after = (minutes: number) => timeText(dayjs(first.create_time).add(minutes, 'minute'))
  const duplicate: Loading = {
    ...first,
    digger_loading_number: `ZC${newId()}`,
    create_time: after(1),
    status: -1,
    digger_loading_abnormal: [{ type: 1, remark: first.create_time }],
    del_history: {
      operator: first.driver_related ?? undefined,
      operation_remark: '重复拍照',
      update_order_apply: { create_time: after(5), update_time: after(40), auditor: { username: '高志远' } },
    },
  }
  // One minute younger than the first record, the duplicate goes just before it, which keeps the
  // newest first.
  return [...loadings.slice(0, -1), duplicate, first]
}

/** 李铁牛 is on duty on A01 and 周大力 on A02, as on the five days before. */
export const excavatorsOf = perWorld((world) => {
  const site = (id: number) => world.sites.find((one) => one.id === id)
  // These hold the world's own site objects, not copies, because `gateDiggersOf` compares them by
  // identity.
  const machines: Excavator[] = [
    { id: 701, number: 'A01', site: site(105) },
    { id: 702, number: 'A02', site: site(105) },
    { id: 703, number: 'A03', site: site(101) },
    { id: 704, number: 'B01', lastSite: site(102) },
    { id: 705, number: 'B02' },
  ]

  // The order pairs drivers with machines by index: person 10 gets the first machine, person 31
  // the second.
  const drivers = [10, 31].map((id) => world.people.find((one) => one.id === id)!)
  const shifts = [0, 1, 2, 3, 4, 5].flatMap((daysAgo) =>
    drivers.map((driver, i): Shift => {
      // 450 minutes after midnight is 7:30; the second driver starts at 7:40.
      const morning = dayjs()
        .subtract(daysAgo, 'day')
        .startOf('day')
        .add(450 + 10 * i, 'minute')
      // Today's shifts began 200 and 170 minutes ago whatever the hour, so they are under way in a
      // new world.
      const start_time = timeText(daysAgo ? morning : dayjs().subtract(200 - 30 * i, 'minute'))
      // Yesterday's shift lasts 570 - 15 = 555 minutes, from 7:30 to 16:45 for the first driver.
      // Today's has no end, which is how `openShift` finds it.
      const end_time = daysAgo ? timeText(morning.add(570 - 15 * daysAgo, 'minute')) : undefined
      // Yesterday's shift of the second driver gets 900000 + 10 + 1 = 900011. The ids stay
      // distinct for up to ten drivers.
      return {
        id: 900_000 + 10 * daysAgo + i,
        machine: machines[i],
        site: machines[i].site,
        driver,
        start_time,
        end_time,
        work_type: 1,
        ...paperworkOf(daysAgo, start_time, end_time),
      }
    }),
  )

  // Merges the loadings of both drivers into one list. Times are compared as text, so their format
  // has to sort like the times themselves.
  const loadings = shifts
    .flatMap((shift) => loadingsDuring(world, shift))
    .sort((a, b) => b.create_time.localeCompare(a.create_time))

  // Person 14 is assigned three of the five machines; B01 and B02 are left out.
  const config: DiggerBossConfig = {
    fill: true,
    projectIds: ['105'],
    weight: true,
    onSiteTransport: true,
    stagingType: true,
    assistManage: 1,
    assignedMachines: { 14: [701, 702, 703] },
  }
  // Loadings are numbered anew from 700001, the newest first. The duplicate was copied with the
  // first record's id, so without this step two records would share one.
  return {
    config,
    machines,
    /** Newest first, like the loadings. */
    shifts,
    loadings: withDuplicate(loadings).map((loading, i): Loading => ({ ...loading, id: 700_001 + i })),
    /** What drivers have typed. */
    plates: new Set(world.trucks.slice(0, 5).map(({ plate }) => plate)),
  }
})

export function excavatorOf(world: World, id?: Id) {
  const machine = excavatorsOf(world).machines.find((one) => sameId(one.id, id))
  // Throwing here spares callers a check: what they get back is a machine.
  if (!machine) throw refuse('挖机不存在')
  return machine
}

/** What a site's gate chooses among: the boss's machines where he manages them, or else the site's own. */
export function gateDiggersOf(world: World, site: Site) {
  const { diggerManage, isDigger } = site.projectConfig.in_out ?? {}
  // The boss's machines are offered only if `diggerManage` is 1 and `isDigger` isn't. A site
  // without `in_out` settings falls back to its own.
  if (!is(diggerManage, 1) || is(isDigger, 1)) return site.diggers
  return excavatorsOf(world)
    .machines.filter((machine) => machine.site === site)
    .map(({ id, number }) => ({ id, digger_name: number, digger_id: id, digger_related: { number } }))
}

export function shiftOf(world: World, id?: Id) {
  const shift = excavatorsOf(world).shifts.find((one) => sameId(one.id, id))
  if (!shift) throw refuse('考勤记录不存在')
  return shift
}

/** The shift that still lasts: of a driver, or else of a machine. */
export const openShift = (world: World, { userId, diggerId }: { userId?: Id; diggerId?: Id }) =>
  excavatorsOf(world).shifts.find(
    ({ end_time, driver, machine }) =>
      !end_time && (userId ? sameId(driver.id, userId) : sameId(machine.id, diggerId)),
  )

/** Those that are not deleted. */
export const validLoadings = (world: World) =>
  excavatorsOf(world).loadings.filter(({ status }) => Number(status) !== -1)

/** A shift as the servers send it. */
export const attendanceOf = (world: World, shift: Shift) => ({
  id: shift.id,
  digger_id_FK: shift.machine.id,
  project_id_FK: shift.site?.id,
  start_time: shift.start_time,
  end_time: shift.end_time,
  work_type: shift.work_type,
  hours: hoursOf(shift),
  address_on: shift.clocked?.address_on,
  address_off: shift.clocked?.address_off,
  error_status: shift.autoOff,
  up_schedule_time: shift.clocked?.up_schedule_time,
  orderCount: validLoadings(world).filter(({ attendanceId }) => sameId(attendanceId, shift.id)).length,
  user: { username: shift.driver.username },
  digger: { number: shift.machine.number },
  project: { title: shift.site?.title },
})
