/*
 * Makes up three digger loadings for each site of a world, lists them by site or id, and lets a
 * plate be corrected. A loading and a release point at each other, through muckorder_id on one
 * side and digger_loading on the other, and relink keeps both sides in step.
 */
import type { DiggerLoading, SiteOrder } from '@/api/endpoints/order'
import { sameId } from '../../src/utils/loose.ts'
import { newId } from '../data/sites.ts'
import { serve } from '../server/serve.ts'
import { perWorld, type World } from '../world.ts'

/** Each site has one for the first truck, one for another truck, and one whose plate was misread. */
const loadingsOf = perWorld((world): (DiggerLoading & { projectId: number })[] => {
  // The world needs at least three trucks here, since the third plate is cut by its last character
  // to make the misread one.
  const [first, second, third] = world.trucks.map(({ plate }) => plate)
  return world.sites.flatMap((site) =>
    [first, second, third.slice(0, -1)].map((car_plate_number, i) => ({
      id: newId(),
      projectId: site.id,
      digger_loading_number: `ZC${site.id}${i + 1}`,
      car_plate_number,
      create_time: `${new Date().toLocaleDateString('sv')} 08:${10 + i * 7}:00`,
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

/** Gives a release another loading order, or none. */
export function relink(world: World, order: SiteOrder, number: string) {
  // The old loading is freed before the reference to it is overwritten; otherwise it would go on
  // naming this release. An unknown number leaves the release without a loading.
  if (order.digger_loading) order.digger_loading.muckorder_id = 0
  order.digger_loading = loadingsOf(world).find(
    ({ digger_loading_number }) => digger_loading_number === number,
  )
  if (order.digger_loading) order.digger_loading.muckorder_id = order.id
}

serve({
  '/diggerapi/muckorder/diggerList': (world, { projectId }) =>
    loadingsOf(world).filter((loading) => sameId(loading.projectId, projectId)),
  '/diggerapi/digger/getLoadingInfo': (world, { id }) =>
    loadingsOf(world).filter((loading) => sameId(loading.id, id)),
  '/diggerapi/muckorder/updateLoading': (world, { id, carPlateNumber }) => {
    // The plate is changed on the shared object, so a release linked to this loading shows the new
    // plate too.
    for (const loading of loadingsOf(world))
      if (sameId(loading.id, id)) loading.car_plate_number = carPlateNumber
  },
})
