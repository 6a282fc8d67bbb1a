/*
 * Serves truck trip counts and the team list, both built on one division of the world's trucks
 * into two groups. For a team user the plates come from the groups and the period is today;
 * otherwise the plates come from the trips themselves. A truck without trips can thus appear only
 * in the team case.
 */
import dayjs from 'dayjs'
import { sameId } from '../../src/utils/loose.ts'
import { serve } from '../server/serve.ts'
import { perWorld } from '../world.ts'
import { groupBy, ordersOf } from './find.ts'

/** How the fleet boss has divided his trucks. */
export const carGroupsOf = perWorld(({ trucks }) => {
  const plates = trucks.map(({ plate }) => plate)
  return [
    { id: 1, car_group_name: '白班一组', plates: plates.slice(0, 3) },
    // The fourth truck has no known owner.
    { id: 2, car_group_name: '夜班二组', plates: plates.slice(4) },
  ]
})

serve({
  '/api/car/carList': (world, { teamUserId, groupId, projectId, startDate, endDate }) => {
    const period = teamUserId ? { startDate: dayjs().format('YYYY-MM-DD') } : { startDate, endDate }
    const trips = groupBy(ordersOf(world, { projectId, ...period }), (order) => order.car_plate_number)
    const groups = carGroupsOf(world).filter(({ id }) => !groupId || sameId(id, groupId))
    const plates = teamUserId ? groups.flatMap((group) => group.plates) : Object.keys(trips)
    // With a projectId, plates whose quantity is 0 are dropped; without one, a team truck that has
    // not driven today stays listed with 0.
    return plates
      .map((plate) => ({ car_plate_number: plate, quantity: trips[plate]?.length ?? 0 }))
      .filter(({ quantity }) => quantity || !projectId)
  },
  '/api/car/carTeamList': (world) => carGroupsOf(world).map(({ plates: _plates, ...group }) => group),
})
