/*
 * Changes who holds which role in `world.people` and tells whether drivers are at work. Adding and
 * removing staff edits `roles`; no person record is deleted here. Ended shifts go into `sentHome`
 * and site assignments into `assignedSites`, both shared with the staff lists, so a change shows
 * up in the next list. The yard's table uses the same helpers with a fixed role.
 */
import dayjs from 'dayjs'
import { sameId } from '../../src/utils/loose.ts'
import { person } from '../data/people.ts'
import { newId } from '../data/sites.ts'
import type { World } from '../world.ts'
import { assignedSites, sentHome, truckAtWork } from './staffLists.ts'
import { Reply, refuse, type Endpoints, type Fields } from './table.ts'

/**
 * Ids and roles may arrive as text or as numbers, hence the `Number` and `sameId` conversions
 * below.
 */
type Value = Fields[string]

/**
 * Throws the refusal instead of returning it, so callers can use the result as a person without a
 * check. Whoever runs the endpoint has to catch a thrown `Reply`.
 */
function personOf(world: World, id: Value) {
  const found = world.people.find((one) => sameId(one.id, id))
  if (!found) throw refuse('用户不存在')
  return found
}

/** Somebody from the phone's contacts may have no account yet. */
function addStaff(world: World, { mobile, name }: Fields, role: Value) {
  // The phone number identifies a person. A known one who has the role is refused, a known one
  // without it gains the role and keeps his stored name, and an unknown one becomes a new person.
  const known = world.people.find((one) => one.mobile === mobile)
  if (known?.roles.includes(Number(role))) throw refuse('该用户已存在，不需要重复添加')
  if (known) return void known.roles.push(Number(role))
  // `mobile` and `status` follow the spread so that they replace what `person` filled in. Without
  // a name, the phone number serves as one.
  const newcomer = {
    ...person(newId(), String(name ?? mobile), Number(role)),
    mobile: String(mobile),
    status: 4,
  }
  world.people.push(newcomer)
}

/**
 * Somebody with roles 3 and 6 who loses 6 keeps 3. Removing a role that he doesn't hold changes
 * nothing.
 */
function removeStaff(world: World, id: Value, ...roles: Value[]) {
  const staff = personOf(world, id)
  staff.roles = staff.roles.filter((role) => !roles.some((removed) => sameId(role, removed)))
}

/**
 * `void` drops the set that `add` returns, so it doesn't end up in the answer.
 */
const sendHome = (world: World, { userId }: Fields) => void sentHome.add(personOf(world, userId))

/** Staff records of excavator bosses have ids of their own. */
const userOf = ({ id }: Fields) => Number(id) - 3000

/** The excavator driver of the beginning is at work. */
function diggerShift(world: World, id: Value) {
  // The id is tested first, so other ids, even unknown ones, count as off duty without `personOf`
  // throwing.
  if (Number(id) !== 10 || sentHome.has(personOf(world, id))) return
  const [project] = world.sites
  return {
    start_time: dayjs().subtract(200, 'minute').format('YYYY-MM-DD HH:mm:ss'),
    digger: { number: '卡特320-03' },
    project: { title: project.title },
  }
}

export const staffEndpoints: Endpoints = {
  '/api/user/addUserToProject': (world, fields) => addStaff(world, fields, fields.roleId),
  '/api/user/deleteUserFromProject': (world, { deleteUserId, roleId }) =>
    removeStaff(world, deleteUserId, roleId),

  '/api/user/addUserToOilProject': (world, fields) => addStaff(world, fields, 6),
  '/oilapi/OilProject/delOilprojectMap': (world, { manager_id }) => removeStaff(world, manager_id, 6),

  '/api/driver/operatedDriver': (world, fields) => addStaff(world, fields, 3),
  '/api/driver/driverWorkStatus': (world, { driverId }) => {
    const truck = truckAtWork(world, personOf(world, driverId))
    if (!truck) return refuse('司机未上班')
    // Reckoned from the present moment, so the shift is five hours old at whatever time the
    // request comes.
    const begin_working_time = dayjs().subtract(5, 'hour').format('YYYY-MM-DD HH:mm:ss')
    const project = { title: world.sites[0].title }
    return new Reply({
      Driver_Working_History: { begin_working_time, car_plate_number: truck.plate, project },
    })
  },
  '/api/driver/forceGoOffWork': sendHome,
  '/truckapi/truck/driverWorkStatus': (world, { driverId }) => {
    const user = personOf(world, driverId)
    const truck = truckAtWork(world, user)
    // Null is a successful answer here: nothing stands in the way. A driver at work is reported
    // with status -2 and his truck.
    if (!truck) return null
    const data = { user: { username: user.username }, car: { car_plate_number: truck.plate } }
    return new Reply({ status: -2, errmsg: '司机正在驾驶', data })
  },
  '/truckapi/truck/deletedDriverNew': (world, { driverId }) => removeStaff(world, driverId, 3),

  '/diggerapi/digger/addDriverRole': (world, fields) => addStaff(world, fields, fields.type),
  '/diggerapi/digger/deletedDriver': (world, fields) => removeStaff(world, userOf(fields), 10, 14),
  '/diggerapi/digger/addRoleProject': (world, fields) => {
    // Replaces the earlier assignment as a whole. The text is split at its commas when the staff
    // list is built.
    assignedSites.set(personOf(world, userOf(fields)), String(fields.projectIds))
  },
  '/diggerapi/digger/diggerDriverWorkStatus': (world, { diggerDriverId }) =>
    diggerShift(world, diggerDriverId) ?? refuse('司机未上班'),
  /** Bosses ask without a role; the driver's own phone begins off duty. */
  '/diggerapi/digger/getUserAttendanceStatus': (world, { userId, roleId }) =>
    roleId ? null : diggerShift(world, userId),
  '/diggerapi/digger/downAttendance': sendHome,
}

/** On the material yard's own server, where its administrators have another role id. */
export const yardStaffChangeEndpoints: Endpoints = {
  '/api/user/addUserToProject': (world, fields) => addStaff(world, fields, 12),
  '/api/user/deleteUserFromProject': (world, { deleteUserId }) => removeStaff(world, deleteUserId, 12),
}
