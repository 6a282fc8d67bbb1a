import type { TrackQuery } from '@/api/endpoints/common'
import { sameId } from '../../../src/utils/loose.ts'
import { fencesOf, trackOf, troubles } from '../../data/tracks.ts'
import { Reply } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import type { World } from '../../world.ts'

function history(world: World, query: TrackQuery) {
  const result = trackOf(world, query)
  const instead = troubles[query.vclN] ?? (result.length ? {} : troubles.粤B01006)
  return new Reply({ trail_switch: 1, data: { result }, ...instead })
}

serve({
  '/api/car/getCarHistory': history,
  '/api/car/getCarHistoryNew': history,
  '/api/muckplace/getFenceListById': (world, { placeId }) => {
    const place = world.sites.flatMap(({ muckPlaces }) => muckPlaces).find(({ id }) => sameId(id, placeId))
    return place ? fencesOf(place.title) : []
  },
})
