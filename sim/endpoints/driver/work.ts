import { sameId, type Id } from '../../../src/utils/loose.ts'
import {
  driverAtTheWheel,
  endedByMode,
  goOffWork,
  goToWork,
  knowsOfEnd,
  runningShift,
} from '../../data/attendance.ts'
import { fleetWorkOf } from '../../data/fleet.ts'
import { contactOf, type Person } from '../../data/people.ts'
import { refuse, Reply } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { sentHome, truckAtWork } from '../account/staffLists.ts'

function signedIn(user?: Person) {
  if (!user) throw refuse('用户不存在')
  return user
}

function checkFree(world: World, { userId, carId }: { userId: Id; carId?: Id }) {
  if (!carId) throw refuse('车辆不存在')
  const driver = driverAtTheWheel(world, carId)
  if (!driver) return
  const refusal = sameId(driver.id, userId)
    ? { status: -1, errmsg: '您已在该车上班' }
    : { status: -2, errmsg: '该车已有司机上班' }
  throw new Reply({ ...refusal, data: { user: contactOf(driver) } })
}

function atWork(world: World, user?: Person) {
  if (!truckAtWork(world, signedIn(user))) throw refuse('您还未上班')
  return user!
}

serve({
  '/api/carDispatch/checkDriverInXaGroup': () => 1,
  '/api/driver/driverWorkConfig': (world) => [{ is_photo: fleetWorkOf(world).is_photo }],
  '/api/driver/workConfigByCar'(world, { plateNumber }, user) {
    const shift = user && runningShift(world, user)
    return new Reply({
      workConfig: { is_photo: fleetWorkOf(world).is_photo },
      workingHistory: shift?.car_plate_number === plateNumber ? shift : null,
    })
  },

  '/api/driver/DriverIsWorking'(world, _fields, user) {
    const truck = truckAtWork(world, signedIn(user))
    return truck ? { car: { car_plate_number: truck.plate } } : []
  },
  '/api/driver/carIsWorking'(world, fields) {
    checkFree(world, fields)
    return []
  },
  '/api/driver/isForce'(_world, _fields, user) {
    if (!user || !sentHome.has(user) || knowsOfEnd.has(user)) return
    knowsOfEnd.add(user)
    return { off_status: 1, is_hand_force: endedByMode.has(user) ? 0 : 1 }
  },

  '/api/driver/gotoWorkInner'(world, fields, user) {
    checkFree(world, fields)
    goToWork(world, signedIn(user), String(fields.carId))
  },
  '/api/driver/upAttendance'(world, { address_on, img_on, ...fields }, user) {
    checkFree(world, fields)
    goToWork(world, signedIn(user), String(fields.carId), { address_on, img_on })
  },
  '/api/driver/goOffWork': (world, _fields, user) => goOffWork(world, atWork(world, user)),
  '/api/driver/downAttendance': (world, { address_off, img_off }, user) =>
    goOffWork(world, atWork(world, user), { address_off, img_off }),
})
