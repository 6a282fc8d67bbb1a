/*
 * Simulates a driver's working day at a machine: trucks wait, are let through, and shifts open and
 * close. Waiting trucks live in a map kept per world, from which process removes them, while
 * shifts go into the list shared through excavatorsOf. goToWork must come before goOffWork, as
 * each first asks openShift about the user.
 */
import dayjs from 'dayjs'
import type { LoadedTruck, WaitingTruck } from '@/api/endpoints/digMachine'
import { sameId, type Id } from '../../../src/utils/loose.ts'
import { excavatorOf, excavatorsOf, openShift, validLoadings } from '../../data/excavators.ts'
import { newId } from '../../data/sites.ts'
import { refuse, Reply } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { minutesAgo, timeText } from '../../time.ts'
import { perWorld, type World } from '../../world.ts'

/**
 * process deletes from this map, so later calls must get the same map back for a truck to stay
 * gone.
 */
const waitingOf = perWorld((world) => {
  // At most four trucks wait, created 12, 9, 6 and 3 minutes ago. The map keeps this order, so the
  // longest wait is listed first.
  const trucks = world.trucks.slice(0, 4).map(({ plate }, i): WaitingTruck => ({
    plateNumber: plate,
    createTime: timeText(minutesAgo(12 - 3 * i)),
    inImg: `entry/waiting/${i}.png`,
    diggerOrderSn: `DZ${newId()}`,
  }))
  return new Map(trucks.map((truck) => [truck.plateNumber, truck]))
})

/**
 * Without a userId the loadings of every driver at the machine count, which is how the machine's
 * own total is made.
 */
const loadedToday = (world: World, diggerId?: Id, userId?: Id) =>
  validLoadings(world)
    .filter(({ create_time }) => dayjs().isSame(create_time, 'day'))
    .filter(({ digger_related }) => sameId(digger_related?.id, diggerId))
    .filter(({ driver_related }) => !userId || sameId(driver_related?.id, userId))
    .map(({ id, car_plate_number, create_time, driver_related, img_url = '' }): LoadedTruck => ({
      car_plate_number,
      create_time,
      digger_user: { username: driver_related?.username },
      image: [`entry/${id}.png`, img_url],
    }))

serve({
  '/api/digger/getIn': (world) => ({ list: [...waitingOf(world).values()], count: waitingOf(world).size }),
  '/api/digger/process'(world, { plateNumber }) {
    // Map.delete reports whether the plate was there, so check and removal are one step and a
    // second request for the same truck is refused.
    if (!waitingOf(world).delete(plateNumber)) throw refuse('车辆不在场内')
  },
  '/api/digger/myTodayList'(world, { diggerId, userId }) {
    const data = loadedToday(world, diggerId, userId)
    const count = { myTodayCount: data.length, diggerTodayCount: loadedToday(world, diggerId).length }
    // Built as a Reply because count has to stand beside data, not inside it.
    return new Reply({ status: 0, data, count })
  },
  '/api/digger/diggerTodayList': (world, { diggerId }) => loadedToday(world, diggerId),
  '/api/digger/goToWork'(world, { userId, diggerId, startTime: start_time }, driver) {
    // Keeps a user to one open shift at a time; goOffWork relies on this, since it closes just the
    // one that openShift finds.
    if (openShift(world, { userId })) throw refuse('已经上班', -3)
    const machine = excavatorOf(world, diggerId)
    const shift = { id: newId(), machine, site: machine.site, start_time, work_type: 1, stages: [] }
    // The shift has no end_time, which marks it as open, and goes to the front of the list.
    excavatorsOf(world).shifts.unshift({ ...shift, driver: driver! })
  },
  '/api/digger/goOffWork'(world, { userId, startTime }) {
    const shift = openShift(world, { userId })
    if (!shift) throw refuse('已经下班', -3)
    // The request's startTime carries the moment of leaving here. Writing it to the found shift
    // closes that shift.
    shift.end_time = startTime
  },
})
