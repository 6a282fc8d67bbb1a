/*
 * Lists staff by role and holds the two records that the staff endpoints write, `sentHome` and
 * `assignedSites`. Both are keyed by the person object itself, so a lookup works with the object
 * from `world.people` and not with a copy. `truckAtWork` decides for the lists and the status
 * requests alike whether a truck driver is on duty.
 */
import type { DiggerStaff } from '@/api/digMachine'
import type { Person } from '../data/people.ts'
import { accountOf, type World } from '../world.ts'
import { Reply, type Endpoints } from './table.ts'

const withRole = (world: World, role: unknown) =>
  world.people.filter(({ roles }) => roles.includes(Number(role)))

/** Drivers whose bosses have ended their shift. */
export const sentHome = new WeakSet<Person>()

/** The first two trucks are on the road. */
export const truckAtWork = (world: World, driver: Person) =>
  sentHome.has(driver) ? undefined : world.trucks.slice(0, 2).find((truck) => truck.driver.id === driver.id)

/**
 * The record's id differs from the user's: user 10 gets record 3010, and his own id stays in
 * `driver_user`.
 */
function fleetDriver(world: World, driver: Person) {
  const { id, username, mobile } = driver
  const working_plate = truckAtWork(world, driver)?.plate ?? ''
  return { id: 3000 + id, driver_user: { id, username, mobile }, working_plate }
}

/** What excavator bosses have assigned: ids joined by ",". */
export const assignedSites = new WeakMap<Person, string>()

/**
 * Without an assignment the first site of the world applies. "1,3" is split and compared id by id,
 * so site 13 doesn't match. Ids of unknown sites stay in `project_ids` but yield no entry in
 * `projects`.
 */
function diggerStaff(world: World, person: Person): DiggerStaff {
  const { id, username, mobile } = person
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
  }
}

export const staffListEndpoints: Endpoints = {
  '/api/driver/captainDriverList': (world, { keyword = '', workType = '' }) => {
    const drivers = withRole(world, 3).map((driver) => fleetDriver(world, driver))
    const working = drivers.filter(({ working_plate }) => working_plate)
    // Work type 1 keeps drivers with a truck on the road, another number those without. The counts
    // come from the unfiltered list: with 5 drivers, 2 of them working, a search that finds one
    // still reports 5 and 2.
    const found = drivers.filter(
      ({ driver_user: { username, mobile }, working_plate }) =>
        (username + mobile).includes(String(keyword)) &&
        (workType === '' || (Number(workType) === 1) === Boolean(working_plate)),
    )
    // `count` stands beside `data`, which takes a whole `Reply`.
    return new Reply({ data: found, count: { total: drivers.length, working: working.length } })
  },
  '/oilapi/OilProject/getRoleListByProjectId': (world, { checkRoleId }) =>
    withRole(world, checkRoleId).map(accountOf),
  /** A boss asks for his staff by `type`; his staff ask for their boss. */
  '/diggerapi/digger/getUserByRoleList': (world, { type }) => {
    if (type) return withRole(world, type).map((person) => diggerStaff(world, person))
    return withRole(world, 13).map((boss) => ({ id: 3000 + boss.id, boss: accountOf(boss) }))
  },
}

/** On the material yard's own server. */
export const yardStaffEndpoints: Endpoints = {
  // Its administrators have role 12 everywhere else.
  '/api/user/userList': (world) => withRole(world, 12).map(accountOf),
}
