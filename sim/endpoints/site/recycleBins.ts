/*
 * Moves building sites and fuel stations between their live lists and a recycle bin. A bin item
 * carries the whole site or station beside the row for display, so recovery can put that very
 * object back, and the list endpoints strip it from their answers. Deleting puts the item at the
 * front of the bin; recovering appends the object to the end of its live list.
 */
import type { RecycledItem } from '../../../src/api/endpoints/siteBoss.ts'
import { newStation } from '../../data/fuel.ts'
import { newId } from '../../data/sites.ts'
import { refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { hoursAgo } from '../../time.ts'
import { perWorld, type World } from '../../world.ts'
import { groupBy, siteOf } from '../find.ts'
import { fuelOf, stationOf } from '../oil/world.ts'

const deleted = (title: string, hours: number) => ({
  id: newId(),
  title,
  delete_time: hoursAgo(hours),
})

/** Newest first. */
const binsOf = perWorld((world) => ({
  sites: [
    deleted('宝安中心区管廊工程', 1),
    deleted('坂田北片区场地平整', 25),
    deleted('蛇口邮轮港基坑工程', 290),
  ].map((item) => ({
    ...item,
    site: { ...structuredClone(world.sites[0]), id: item.id, title: item.title },
  })),
  stations: [deleted('西丽临时加油点', 6), deleted('观澜工地油站', 120)].map((item) => ({
    ...item,
    station: newStation(item.title, { id: item.id }),
  })),
}))

/**
 * The first ten characters of delete_time are the day. Two items deleted on one day and one on
 * another give two entries, with lists of two and one.
 */
const byDay = (bin: RecycledItem[]) =>
  Object.values(groupBy(bin, ({ delete_time }) => delete_time?.slice(0, 10))).map((list) => ({ list }))

/** Takes all the named items out of the bin, or none. */
function takeOut<Item extends RecycledItem>(bin: Item[], ids: string) {
  // Ids come as one comma-separated text, so the bin's ids are compared as text too: '5,7' looks
  // for 5 and 7. All are found before the first is removed, so a single unknown id leaves the bin
  // as it was.
  const items = ids.split(',').map((id) => bin.find((item) => String(item.id) === id))
  if (!items.every((item) => item !== undefined)) throw refuse('记录不存在或已恢复')
  for (const item of items) bin.splice(bin.indexOf(item), 1)
  return items
}

/**
 * Serves both ways of recovering stations; a single id is passed as a list of one.
 */
function recoverStations(world: World, ids: string) {
  for (const { station } of takeOut(binsOf(world).stations, ids)) fuelOf(world).stations.push(station)
}

serve({
  '/api/project/delete': (world, { projectId }) => {
    const site = siteOf(world, projectId)
    // The site's own id replaces the new one from `deleted`, since takeOut later finds the item by
    // it.
    binsOf(world).sites.unshift({ ...deleted(site.title, 0), id: site.id, site })
    world.sites.splice(world.sites.indexOf(site), 1)
  },
  '/api/project/deleteList': (world) => byDay(binsOf(world).sites.map(({ site: _site, ...item }) => item)),
  '/api/project/batchRecover': (world, { projectIds }) => {
    for (const { site } of takeOut(binsOf(world).sites, projectIds)) world.sites.push(site)
  },
  '/oilapi/OilProject/deleteOilProject': (world, { id }) => {
    const station = stationOf(world, id)
    const { stations } = fuelOf(world)
    // Clears the staff on duty, so a station that is recovered later starts with nobody there.
    station.onDuty.clear()
    binsOf(world).stations.unshift({ ...deleted(station.title, 0), id: station.id, station })
    stations.splice(stations.indexOf(station), 1)
  },
  '/oilapi/OilProject/deleteList': (world) =>
    byDay(binsOf(world).stations.map(({ station: _station, ...item }) => item)),
  '/oilapi/OilProject/batchRecoverOilProject': (world, { ids }) => recoverStations(world, ids),
  '/oilapi/OilProject/recoverOilProject': (world, { id }) => recoverStations(world, String(id)),
})
