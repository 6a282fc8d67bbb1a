/*
 * Adds and removes staff, sends drivers home and tells whether they are working. Being staff means
 * having a role on the person in world.people, so adding pushes a role or creates a person, and
 * removing filters the role out. Shifts and assignments are shared with staffLists.ts through
 * sentHome and assignedSites, which are keyed by the person object; personOf therefore finds that
 * object first and throws if there is none.
 */
import { sameId, type Id } from '../../../src/utils/loose.ts'
import { Role } from '../../../src/utils/roles.ts'
import { runningShift } from '../../data/attendance.ts'
import { person } from '../../data/people.ts'
import { newId } from '../../data/sites.ts'
import { Reply, refuse } from '../../server/reply.ts'
import { serve, serveYard } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { assignedSites, sentHome, truckAtWork } from './staffLists.ts'

function personOf(world: World, id?: Id) {
  const found = world.people.find((one) => sameId(one.id, id))
  if (!found) throw refuse('用户不存在')
  return found
}

/** Somebody from the phone's contacts may have no account yet. */
function addStaff(world: World, { mobile, name }: { mobile: string; name?: string }, role: Id) {
  const known = world.people.find((one) => one.mobile === mobile)
  if (known?.roles.includes(Number(role))) throw refuse('该用户已存在，不需要重复添加')
  // A known person gets the role on the existing record; the sent name is ignored and the other
  // roles stay.
  if (known) return void known.roles.push(Number(role))
  const newcomer = {
    ...person(newId(), name ?? mobile, Number(role)),
    mobile,
    status: 4,
  }
  world.people.push(newcomer)
}

function removeStaff(world: World, id: Id, ...roles: Id[]) {
  const staff = personOf(world, id)
  // Roles may come straight from a request, hence sameId. Someone left without roles still stays
  // in world.people and can be added again by number.
  staff.roles = staff.roles.filter((role) => !roles.some((removed) => sameId(role, removed)))
}

const sendHome = (world: World, { userId }: { userId?: Id }) => void sentHome.add(personOf(world, userId))

/** Staff records of excavator bosses have ids of their own. */
const userOf = ({ id }: { id: Id }) => Number(id) - 3000

// The digger handlers that name a staff member receive the record ids that staffLists.ts makes as
// 3000 + id, so userOf turns 3021 into 21 before the lookup. The other handlers take the person's
// own id.
serve({
  '/api/user/addUserToProject': (world, fields) => addStaff(world, fields, fields.roleId),
  '/api/user/deleteUserFromProject': (world, { deleteUserId, roleId }) =>
    removeStaff(world, deleteUserId, roleId),

  '/api/user/addUserToOilProject': (world, fields) => addStaff(world, fields, Role.oilAdmin),
  '/oilapi/OilProject/delOilprojectMap': (world, { manager_id }) =>
    removeStaff(world, manager_id, Role.oilAdmin),

  '/api/driver/operatedDriver': (world, fields) => addStaff(world, fields, Role.driver),
  '/api/driver/driverWorkStatus': (world, { driverId }) => {
    const shift = runningShift(world, personOf(world, driverId))
    if (!shift) return refuse('司机未上班')
    const { begin_working_time, car_plate_number } = shift
    // The project is the first site, whichever shift is running.
    const project = { title: world.sites[0].title }
    return new Reply({
      Driver_Working_History: { begin_working_time, car_plate_number, project },
    })
  },
  '/api/driver/forceGoOffWork': sendHome,
  '/truckapi/truck/driverWorkStatus': (world, { driverId }) => {
    const user = personOf(world, driverId)
    const truck = truckAtWork(world, user)
    // A null answer means that he isn't driving; a driver with a truck gets status -2 with his
    // name and the plate.
    if (!truck) return null
    const data = { user: { username: user.username }, car: { car_plate_number: truck.plate } }
    return new Reply({ status: -2, errmsg: '司机正在驾驶', data })
  },
  '/truckapi/truck/deletedDriverNew': (world, { driverId }) => removeStaff(world, driverId, Role.driver),

  '/diggerapi/digger/addDriver': (world, fields) => addStaff(world, fields, Role.diggerDriver),
  '/diggerapi/digger/addDriverRole': (world, fields) => addStaff(world, fields, fields.type),
  '/diggerapi/digger/deletedDriver': (world, fields) =>
    removeStaff(world, userOf(fields), Role.diggerDriver, Role.diggerAdmin),
  '/diggerapi/digger/addRoleProject': (world, fields) => {
    assignedSites.set(personOf(world, userOf(fields)), fields.projectIds)
  },
})

/** On the material yard's own server, where its administrators have another role id. */
serveYard({
  '/api/user/addUserToProject': (world, fields) => addStaff(world, fields, Role.wareAdmin),
  '/api/user/deleteUserFromProject': (world, { deleteUserId }) =>
    removeStaff(world, deleteUserId, Role.wareAdmin),
})
