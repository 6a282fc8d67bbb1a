/*
 * Answers the app's site requests from the in-memory `world`; the handlers go to `serve` as soon
 * as the module loads. Reads fetch a site with `siteOf`, and `rowOf` joins it with counts that
 * `countsOf` works out anew for each request. Writes change the site object in place, so they rely
 * on `siteOf` handing out the world's own object. The `roleId` of the request decides which kind
 * of counts a row carries.
 */
import type { SiteCount } from '@/api/endpoints/project'
import { isOn, sameId, type Id } from '../../../src/utils/loose.ts'
import { isRole, Role } from '../../../src/utils/roles.ts'
import { gateDiggersOf } from '../../data/excavators.ts'
import { fleetPlates, withPlates } from '../../data/fleet.ts'
import type { ReleasedOrder } from '../../data/orders.ts'
import { newId, type Offered, type Site } from '../../data/sites.ts'
import { pageOf } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { machineCountsOf } from '../digger/siteViews.ts'
import { entriesOf, ordersOf, siteOf, truckOf } from '../find.ts'

/**
 * The Swedish locale writes YYYY-MM-DD, the form date filters take, in local time; an ISO string
 * would give the UTC day, which differs near midnight.
 */
const today = () => new Date().toLocaleDateString('sv')

const used = <Row>(rows: Offered<Row>[]) => rows.filter(({ isUsed }) => isUsed)

/**
 * Excavator roles leave at once with machine counts; the others get order counts. With 5 orders
 * released today, 3 of them assigned, `finish` is 5, `place` 3 and `zidao` 2. `all` passes no
 * start date, and `in` isn't narrowed to the fleet's trucks.
 */
function countsOf(world: World, { id: projectId }: Site, roleId?: Id): SiteCount {
  if (isRole(roleId, Role.diggerBoss, Role.diggerAdmin)) return machineCountsOf(world, projectId)
  // A fleet boss sees only what his own trucks have hauled.
  const visible = (orders: ReleasedOrder[]) =>
    sameId(roleId, Role.carBoss) ? withPlates(orders, fleetPlates(world)) : orders
  const released = visible(ordersOf(world, { projectId, startDate: today() }))
  const place = released.filter(({ is_assign }) => isOn(is_assign)).length
  return {
    finish: released.length,
    place,
    zidao: released.length - place,
    in: entriesOf(world, { projectId, startDate: today() }).length,
    all: visible(ordersOf(world, { projectId })).length,
    start: 6,
  }
}

/** A site as the app gets it, with its lists under their names there. */
function rowOf(world: World, site: Site, roleId?: Id) {
  // The spread comes first, so the members below win over any of the same name in the site.
  return {
    ...site,
    count: countsOf(world, site, roleId),
    muckPlaceList: used(site.muckPlaces),
    muckTypeList: used(site.muckTypes),
    inMuckPlaceList: site.sources,
    managerDiggerList: gateDiggersOf(world, site),
    quickSelect: site.templates,
  }
}

serve({
  '/api/project/list': (world, fields, user) => {
    const title = fields.title ?? ''
    // A request without a user, or from a user without roles, gets an empty list instead of a
    // refusal.
    const found = user?.roles.length ? world.sites.filter((site) => site.title.includes(title)) : []
    const rows = found.map((site) => rowOf(world, site, fields.roleId))
    // For those who manage excavators, the sites where some are at work lead.
    rows.sort((a, b) => Number(b.count.onDigger ?? 0) - Number(a.count.onDigger ?? 0))
    // Paging must come after the sort, or each page would be ordered on its own.
    return isOn(fields.isPage) ? pageOf(rows, fields) : rows
  },
  '/api/project/getProjectInfo': (world, { projectId }) => rowOf(world, siteOf(world, projectId)),
  '/api/project/modifyBuildingProject': (
    world,
    { id, title, lng, lat, address, province, city, area, cityPath },
  ) => {
    const addressArr = [province, city, area].map(String)
    // The request has to carry all of these fields: `Object.assign` also copies undefined values
    // over the old ones.
    Object.assign(siteOf(world, id), { title, lng, lat, address, addressArr, city_path: cityPath })
  },
  '/api/projectConfig/get': (world, { projectId }) => siteOf(world, projectId).projectConfig,
  '/api/projectConfig/set': (world, { projectId, config }) => {
    // Text that isn't valid JSON throws before the assignment, so the old configuration stays.
    siteOf(world, projectId).projectConfig = JSON.parse(config)
  },
  '/api/projectConfig/getPassPlateNumber': (world, { projectId }) => {
    const { passPlates } = siteOf(world, projectId)
    return { config: JSON.stringify({ releasePlateSwitch: passPlates.length > 0 }), plate: passPlates }
  },
  '/api/count/getCountByProject': (world, { ids, roleId }) =>
    Object.fromEntries(ids.map((id) => [id, countsOf(world, siteOf(world, id), roleId)])),
  '/api/project/orderCount': (world, { projectId }) => ({
    count: ordersOf(world, { projectId, startDate: today() }).length,
  }),

  '/api/project/getCustomizedList': (world, { projectId }) => siteOf(world, projectId).customContents,
  '/api/project/getCustomizedByPro': (world) =>
    Object.fromEntries(world.sites.map(({ id, customContents }) => [id, customContents])),
  '/api/project/addCustomized': (world, { projectId, title }) => {
    siteOf(world, projectId).customContents.push({ id: newId(), title: String(title) })
  },
  '/api/project/editCustomized': (world, { id, title, status }) => {
    // The request names no site, so the row is looked for in all of them. Status -1 deletes it;
    // otherwise a title renames it. An absent status becomes NaN, which differs from -1 and keeps
    // the row.
    for (const site of world.sites)
      site.customContents = site.customContents
        .filter((row) => !sameId(row.id, id) || Number(status) !== -1)
        .map((row) => (sameId(row.id, id) && title ? { ...row, title: String(title) } : row))
  },

  '/api/muckplace/getCarPlateLoading': () => null,
  '/api/car/getCarHopper': (world, { carPlate }) => {
    const truck = truckOf(world, carPlate)
    return truck ? [{ hopper: truck.hopper, weight: 15.2, team: truck.fleet }] : []
  },
})
