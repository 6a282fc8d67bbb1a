/*
 * Serves the excavators' loading orders and ties them to the releases of trucks. loadingsOf joins
 * two sources into a new array of the same objects, so an edit to an entry lasts, while an entry
 * pushed onto that array would be lost. relink and holdLoading keep muckorder_id in step with the
 * release that holds a loading; 0 means it is free.
 */
import type { SiteOrder } from '@/api/endpoints/order'
import { is, sameId, type Id } from '../../../src/utils/loose.ts'
import { excavatorsOf, type Loading } from '../../data/excavators.ts'
import { newId } from '../../data/sites.ts'
import { serve } from '../../server/serve.ts'
import { minutesAgo, timeText } from '../../time.ts'
import { perWorld, type World } from '../../world.ts'

/** Of other bosses' machines, on each site: for the first truck, for another, and one with a misread plate. */
const othersOf = perWorld((world): Loading[] => {
  const [first, second, third] = world.trucks.map(({ plate }) => plate)
  // The three rows of a site were made 21, 14 and 7 minutes ago. The third gets a plate short of
  // its last character and no image. This needs three trucks in the world and three muck types on
  // each site.
  return world.sites.flatMap((site) =>
    [first, second, third.slice(0, -1)].map((car_plate_number, i) => ({
      id: newId(),
      project_id: site.id,
      digger_loading_number: `ZC${site.id}${i + 1}`,
      car_plate_number,
      create_time: timeText(minutesAgo(21 - 7 * i)),
      img_url: i < 2 ? `loading/${site.id}/${i}.png` : '',
      digger_related: { number: `卡特320-${i + 1}号` },
      driver_related: { username: '周大力' },
      muckorder_id: 0,
      status: 1,
      project_mucktype_id: site.muckTypes[i].id,
      project_mucktype_related: { title: site.muckTypes[i].title },
    })),
  )
})

const loadingsOf = (world: World) => [...excavatorsOf(world).loadings, ...othersOf(world)]

/** Gives a release another loading order, or none. */
export function relink(world: World, order: SiteOrder, number: string) {
  // The old loading is freed before the new one is claimed, so choosing the same number again ends
  // with the order's id and not with 0. A number that matches nothing leaves the order without a
  // loading.
  if (order.digger_loading) order.digger_loading.muckorder_id = 0
  order.digger_loading = loadingsOf(world).find(
    ({ digger_loading_number }) => digger_loading_number === number,
  )
  if (order.digger_loading) order.digger_loading.muckorder_id = order.id
}

/** Notes on a loading order that a new release holds it. */
export function holdLoading(world: World, order: SiteOrder, pickedId?: Id) {
  // The loading already on the order wins over pickedId. It is looked up by id so that the shared
  // entry is the one marked; without a match nothing changes.
  const held = loadingsOf(world).find(({ id }) => sameId(id, order.digger_loading?.id ?? pickedId))
  if (held) held.muckorder_id = order.id
}

serve({
  '/diggerapi/muckorder/diggerList': (world, { projectId }) =>
    loadingsOf(world).filter(({ project_id, status }) => sameId(project_id, projectId) && !is(status, -1)),
  '/diggerapi/digger/getLoadingInfo': (world, { id }) =>
    loadingsOf(world).filter((loading) => sameId(loading.id, id)),
  '/diggerapi/digger/diggerLoadingInfo': (world, { digger_loading_number }) =>
    loadingsOf(world).find((one) => one.digger_loading_number === digger_loading_number),
  '/diggerapi/muckorder/updateLoading': (world, { id, carPlateNumber }) => {
    for (const loading of loadingsOf(world))
      if (sameId(loading.id, id)) loading.car_plate_number = carPlateNumber
  },
})
