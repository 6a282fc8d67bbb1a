/*
 * Keeps the excavators of each world's sites, two per site to begin with, and serves listing,
 * adding, changing and deleting them. Fields from the app go through recordOf before they are
 * stored, and single machines are found through machineOf, which refuses an unknown id.
 */
import type { MachineFields, SiteDiggerInfo } from '@/api/endpoints/digMachine'
import { sameId, type Id } from '../../../src/utils/loose.ts'
import { newId } from '../../data/sites.ts'
import { refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { perWorld, type World } from '../../world.ts'

type Machine = SiteDiggerInfo & { projectId: Id }

/**
 * Requests spell three fields in camel case that the stored records spell with underscores. The
 * remaining fields, projectId among them, pass through unchanged.
 */
const recordOf = ({ styleNumber, directorMobile, fuelTank, ...same }: MachineFields & { projectId: Id }) => ({
  ...same,
  style_number: styleNumber,
  director_mobile: directorMobile,
  fuel_tank: fuelTank,
})

const usual = [
  {
    name: '1号挖机',
    style_number: 'W215',
    director: '刘大勇',
    director_mobile: '13800000021',
    tonnage: '22吨',
  },
  {
    name: '2号挖机',
    style_number: 'W365',
    director: '何志强',
    director_mobile: '13800000022',
    tonnage: '36吨',
  },
]

const machinesOf = perWorld(({ sites }): Machine[] =>
  sites.flatMap(({ id }) =>
    usual.map((machine) => ({ ...machine, brand: '岭南重工', id: newId(), projectId: id })),
  ),
)

function machineOf(world: World, id: Id) {
  const machine = machinesOf(world).find((one) => sameId(one.id, id))
  if (!machine) throw refuse('挖机不存在')
  return machine
}

serve({
  '/api/digger/diggerInfoList': (world, { projectId }) =>
    machinesOf(world).filter((machine) => sameId(machine.projectId, projectId)),
  '/api/digger/getDiggerInfo': (world, { id }) => machineOf(world, id),
  '/api/digger/addDiggerInfo': (world, fields) => {
    // The id stands after the spread so that the new one wins over an id among the fields.
    machinesOf(world).push({ ...recordOf(fields), id: newId() })
  },
  '/api/digger/updateDiggerInfo': (world, fields) => {
    Object.assign(machineOf(world, fields.id), recordOf(fields))
  },
  '/api/digger/deleteDigger': (world, { id }) => {
    const machines = machinesOf(world)
    // machineOf refuses an unknown id before anything is cut; an indexOf of -1 would make splice
    // remove the last machine.
    machines.splice(machines.indexOf(machineOf(world, id)), 1)
  },
})
