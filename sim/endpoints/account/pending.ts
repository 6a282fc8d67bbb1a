/*
 * Counts what waits for a boss, as numbers for badges. The function waitingFor turns each waiting
 * request into the id of its place, with one list for each kind, and the handler adds those ids up
 * by place, by kind and in total. It only reads the lists, so a request drops out of the count
 * once it is answered elsewhere.
 */
import type { ChangeRequest, JoinApplication } from '@/api/endpoints/common'
import { sameId, type Id } from '../../../src/utils/loose.ts'
import { isRole, Role } from '../../../src/utils/roles.ts'
import { hailingOf } from '../../data/hailing.ts'
import { serve, type Sent } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { approvalsOf } from './approvals.ts'
import { taskOf } from '../hailing/find.ts'
import { fuelOrderOf } from '../oil/world.ts'

/** The site, station, yard or dumping site that a request is about; 0 for none. */
function placeOf(request: Partial<JoinApplication & ChangeRequest>) {
  const { oil_project, oilproject, muck_place, muck_place_project, material_project } = request
  const place = oil_project ?? oilproject ?? muck_place ?? muck_place_project ?? material_project
  // Uses || so that 0 counts as no id: a request with project_id_FK 0 and an oil_project with id 7
  // gives 7.
  return request.project_id_FK || place?.id || 0
}

/** The places of all requests that wait for a boss, by the kind of badge. */
function waitingFor(
  world: World,
  { userId, roleId }: Sent<'/api/approval/getPendingCountNew'>,
): Record<string, Id[]> {
  const { joins, changes, fuelOrders } = approvalsOf(world)
  const isWaiting = ({ boss, status }: { boss: number; status?: Id }) => sameId(boss, userId) && status === 0
  // Truck orders and hailing links are counted for site bosses only, and for an oil boss
  // order_update holds fuel orders instead. None of these are narrowed down by userId.
  const isSiteBoss = isRole(roleId, Role.siteBoss)
  const siteOf = (title?: string) => world.sites.find((site) => site.title === title)?.id ?? 0
  return {
    info: changes.filter(isWaiting).map(placeOf),
    approval: joins.filter(isWaiting).map(placeOf),
    order_update: isRole(roleId, Role.oilBoss)
      ? fuelOrders
          .filter(({ status }) => status === 0)
          .map(({ info }) => fuelOrderOf(world, info?.before?.id).oilproject_id_FK ?? 0)
      : world.orderRequests
          .filter(({ status }) => isSiteBoss && status === 0)
          .map(({ order }) => siteOf(order?.project_title)),
    truckPendingCount: hailingOf(world)
      .links.filter(({ status, from }) => isSiteBoss && status === 2 && from === 0)
      .map(({ task_sn }) => taskOf(world, task_sn).project_id_FK ?? 0),
  }
}

serve({
  '/api/approval/getPendingCountNew': (world, fields) => {
    const role = Number(fields.roleId)
    const places: Record<Id, Record<string, number>> = {}
    let all = 0
    for (const [kind, ids] of Object.entries(waitingFor(world, fields)))
      for (const id of ids) {
        // With info [12] and approval [12, 0], places becomes { 12: { all: 2, info: 1, approval: 1
        // }, 0: { all: 1, approval: 1 } } and the total is 3.
        const place = (places[id] ??= { all: 0 })
        place[kind] = (place[kind] ?? 0) + 1
        place.all++
        all++
      }
    // The answer is keyed by the role that asked. The three roles named here get a one-item list
    // with just the total, others an object with the places beside it.
    return {
      detail: {
        [role]: isRole(role, Role.carBoss, Role.diggerBoss, Role.diggerAdmin)
          ? [{ all }]
          : { all, ...places },
      },
    }
  },
})
