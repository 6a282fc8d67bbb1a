/*
 * Lists staff by role for the different bosses, and holds who was sent home, who took which truck
 * and which sites excavator staff are assigned to. The lists start with withRole, which picks
 * people from world.people, and then shape them into records. The shared state sits in weak sets
 * and maps keyed by person objects, so a lookup must use the object from world.people, not a copy
 * with the same id.
 */
import type { DiggerStaff } from '@/api/endpoints/digMachine'
import type { Id } from '@/utils/loose'
import { Role } from '../../../src/utils/roles.ts'
import { permissionsOf } from '../../data/diggerSettings.ts'
import { contactOf, type Person } from '../../data/people.ts'
import { Reply } from '../../server/reply.ts'
import { serve, serveYard } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { ordersOf } from '../find.ts'
import { fuelOf } from '../oil/world.ts'

/**
 * Number lets a role sent as '5' match 5, as includes compares strictly.
 */
const withRole = (world: World, role: unknown) =>
  world.people.filter(({ roles }) => roles.includes(Number(role)))

const staffRecord = (person: Person) => ({ ...contactOf(person), status: person.status })

/** Drivers who have stood at the site's gate themselves. */
function releasingDrivers(world: World, projectId?: Id) {
  const releasers = new Set(
    ordersOf(world, { projectId }).map((order) => Number(order.manage_out_user_id_FK)),
  )
  return withRole(world, Role.driver).filter(({ id }) => releasers.has(id))
}

/** Drivers whose shift has ended. */
export const sentHome = new WeakSet<Person>()

/** The truck with which a driver has last gone to work. */
export const takenTrucks = new WeakMap<Person, { plate: string }>()

/** In a new world, the first two trucks are on the road. */
export function truckAtWork(world: World, driver: Person) {
  // Checked first, since sending a driver home leaves his entry in takenTrucks. For a driver to
  // count as working again, he has to be taken out of sentHome.
  if (sentHome.has(driver)) return
  return takenTrucks.get(driver) ?? world.trucks.slice(0, 2).find((truck) => truck.driver.id === driver.id)
}

function fleetDriver(world: World, driver: Person) {
  const { id, username, mobile } = driver
  const working_plate = truckAtWork(world, driver)?.plate ?? ''
  return { id: 3000 + id, driver_user: { id, username, mobile }, working_plate }
}

/** What excavator bosses have assigned: ids joined by ",". */
export const assignedSites = new WeakMap<Person, string>()

function diggerStaff(world: World, person: Person): DiggerStaff {
  const { id, username, mobile } = person
  // Without an assignment the first site is used. An assignment of '12,15' is split into strings,
  // so site ids are compared as strings, and a blank after the comma would keep 15 from matching.
  const project_ids = assignedSites.get(person) ?? String(world.sites[0].id)
  const ids = project_ids.split(',')
  return {
    id: 3000 + id,
    digger_user_id: id,
    driver: { id, username, mobile },
    projects: world.sites
      .filter(({ id }) => ids.includes(String(id)))
      .map(({ id, title }) => ({ id, title })),
    project_ids,
    permissions: permissionsOf(world).get(id) ?? '',
  }
}

/** Who has left his excavator boss. */
const free = new WeakSet<Person>()

serve({
  '/api/user/userList': (world, { roleId, projectId, getDriverId }) => {
    const drivers = getDriverId ? releasingDrivers(world, projectId) : []
    // A driver who also has the asked role would come twice; the Set drops the double because both
    // lists hold the same person objects.
    return [...new Set([...withRole(world, roleId), ...drivers])].map(staffRecord)
  },
  '/api/driver/captainDriverList': (world, { keyword = '', workType = '' }) => {
    const drivers = withRole(world, Role.driver).map((driver) => fleetDriver(world, driver))
    const working = drivers.filter(({ working_plate }) => working_plate)
    // The keyword may match name or number. A workType of '' keeps everyone, 1 keeps drivers with
    // a truck, and another value those without.
    const found = drivers.filter(
      ({ driver_user: { username, mobile }, working_plate }) =>
        (username + mobile).includes(keyword) &&
        (workType === '' || (Number(workType) === 1) === Boolean(working_plate)),
    )
    // Both counts cover all drivers, not just the found ones, so a search doesn't change them.
    return new Reply({ data: found, count: { total: drivers.length, working: working.length } })
  },
  '/oilapi/OilProject/getRoleListByProjectId': (world, { checkRoleId, projectId }) => {
    const station = fuelOf(world).stations.find(({ id }) => id === Number(projectId))
    return withRole(world, checkRoleId).map((person) => ({
      ...staffRecord(person),
      work_status: station?.onDuty.has(person.id) ? 3 : 1,
    }))
  },
  /** A boss asks for his staff by `type`; his staff ask for their boss. */
  '/diggerapi/digger/getUserByRoleList': (world, { type }, user) => {
    if (type) return withRole(world, type).map((person) => diggerStaff(world, person))
    // Someone who has used exitDiggerBoss sees no boss from then on, as nothing here takes him out
    // of free.
    if (user && free.has(user)) return []
    return withRole(world, Role.diggerBoss).map((boss) => ({ id: 3000 + boss.id, boss: contactOf(boss) }))
  },
  '/diggerapi/digger/exitDiggerBoss': (_world, _fields, user) => {
    if (user) free.add(user)
  },
})

serveYard({
  // The app asks for them with the boss's role id.
  '/api/user/userList': (world) => withRole(world, Role.wareAdmin).map(staffRecord),
  '/api/user/getManagers': (world) =>
    withRole(world, Role.wareAdmin).map(({ id, username }) => ({ id, username })),
})
