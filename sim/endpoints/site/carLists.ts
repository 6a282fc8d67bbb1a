/*
 * Counts the trips of each truck, either for a fleet or for the orders of a period, and lists the
 * car groups without their plates.
 */
import dayjs from 'dayjs'
import { carGroupsOf, fleetPlates } from '../../data/fleet.ts'
import { serve } from '../../server/serve.ts'
import { groupBy, ordersOf } from '../find.ts'

serve({
  '/api/car/carList': (world, { teamUserId, groupId, projectId, startDate, endDate }) => {
    const period = teamUserId ? { startDate: dayjs().format('YYYY-MM-DD') } : { startDate, endDate }
    const trips = groupBy(ordersOf(world, { projectId, ...period }), (order) => order.car_plate_number)
    // Starting from the fleet's plates keeps idle trucks, with quantity 0, until a projectId
    // filters them out.
    const plates = teamUserId ? fleetPlates(world, groupId) : Object.keys(trips)
    return plates
      .map((plate) => ({ car_plate_number: plate, quantity: trips[plate]?.length ?? 0 }))
      .filter(({ quantity }) => quantity || !projectId)
  },
  '/api/car/carTeamList': (world) => carGroupsOf(world).map(({ plates: _plates, ...group }) => group),
})
