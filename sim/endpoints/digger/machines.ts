/*
 * Builds each machine's assignment (site, previous site, current driver) and its loading and hour
 * statistics from the world's stored data. No figure is kept: a request derives the driver from
 * the open shift and the numbers from loadings and shifts. statisticsOf also supplies the counts
 * in the machine register.
 */
import type { DiggerAssignment } from '@/api/endpoints/digMachine'
import { sameId, type Id } from '../../../src/utils/loose.ts'
import { total } from '../../amounts.ts'
import {
  BOSS_ID,
  excavatorsOf,
  hoursOf,
  openShift,
  validLoadings,
  type Excavator,
  type Shift,
} from '../../data/excavators.ts'
import type { Site } from '../../data/sites.ts'
import { pageOf } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'

const placeOf = ({ title, lat, lng }: Site) => ({ title, lat, lng })

function assignmentOf(world: World, { id, number, site, lastSite }: Excavator): DiggerAssignment {
  const driver = openShift(world, { diggerId: id })?.driver
  // The site's own settings are spread last and can replace the usual hopper list; a machine
  // without a site keeps the usual one.
  const in_out = { carhopperList: ['10.6', '11.6', '18', '20'], ...site?.projectConfig.in_out }
  return {
    id: 3000 + id,
    digger_id: id,
    digger_related: { id, number },
    digger_boss_id: BOSS_ID,
    project_id_FK: site?.id ?? 0,
    buildingproject_related: site && { id: site.id, ...placeOf(site), config: { in_out } },
    buildingproject_old_last: lastSite && placeOf(lastSite),
    work_status_related: driver && {
      user_id_FK: driver.id,
      username: driver.username,
      mobile: driver.mobile,
    },
  }
}

const isToday = (time: string) => time.startsWith(timeText().slice(0, 10))
const hoursIn = (shifts: Shift[]) => total(shifts.map(hoursOf))

export function statisticsOf(world: World, machineId: Id) {
  const loadings = validLoadings(world).filter(({ digger_related }) => sameId(digger_related?.id, machineId))
  const shifts = excavatorsOf(world).shifts.filter(({ machine }) => sameId(machine.id, machineId))
  // A shift without an end counts as ending now and so belongs to today. One that ran from
  // yesterday evening to 06:00 today also goes into TodayHours in full.
  return {
    TodayOrderCount: loadings.filter(({ create_time }) => isToday(create_time)).length,
    TodayHours: hoursIn(shifts.filter(({ end_time = timeText() }) => isToday(end_time))),
    TotalOrderCount: loadings.length,
    AllHours: hoursIn(shifts),
  }
}

serve({
  '/diggerapi/digger/workList': (world, paging) =>
    pageOf(excavatorsOf(world).machines, paging).data.map((machine) => assignmentOf(world, machine)),
  '/diggerapi/digger/workListStatistics': (world) =>
    Object.fromEntries(
      excavatorsOf(world).machines.map(({ id }) => [id, { statistics: statisticsOf(world, id) }]),
    ),
})
