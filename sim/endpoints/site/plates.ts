/*
 * Tells who is behind a plate: the first person with the car boss role, along with the fleet whose
 * title the truck carries, if the site has it.
 */
import { Role } from '../../../src/utils/roles.ts'
import { fleetPlates } from '../../data/fleet.ts'
import { serve } from '../../server/serve.ts'
import { siteOf, truckOf } from '../find.ts'

serve({
  /** The owner of a truck, as far as the server knows one. */
  '/api/carteam/getCarNumberInfo': (world, { plateNumber, projectId }) => {
    // A plate outside the fleets is answered with an empty object, not a refusal.
    if (!fleetPlates(world).includes(plateNumber ?? '')) return {}
    const truck = truckOf(world, plateNumber)
    const { id, username } = world.people.find(({ roles }) => roles.includes(Role.carBoss))!
    const fleet = siteOf(world, projectId ?? world.sites[0].id).fleets.find(
      ({ title }) => title === truck?.fleet,
    )
    const car_company = fleet && { id: fleet.id, title: fleet.title }
    return { captainUser: { id, username, car_remark: '', car_company } }
  },
})
