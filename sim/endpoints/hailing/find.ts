import { sameId, type Id } from '../../../src/utils/loose.ts'
import { withPlates } from '../../data/fleet.ts'
import { hailingOf, type Link } from '../../data/hailing.ts'
import type { ReleasedOrder } from '../../data/orders.ts'
import { contactOf } from '../../data/people.ts'
import { refuse } from '../../server/reply.ts'
import type { World } from '../../world.ts'
import { ordersOf } from '../find.ts'

export function taskOf(world: World, taskSn?: string) {
  const task = hailingOf(world).tasks.find(({ task_sn }) => task_sn === taskSn)
  if (!task) throw refuse('订单不存在')
  return task
}

export function contactWith(world: World, id: Id) {
  const person = world.people.find((one) => sameId(one.id, id))
  return person && contactOf(person)
}

/** Who works on what: of one order, of one fleet boss, or both. */
export const agreedLinks = (world: World, { task_sn, boss_id_FK }: { task_sn?: string; boss_id_FK?: Id }) =>
  hailingOf(world).links.filter(
    (link) =>
      link.status === 3 &&
      (!task_sn || link.task_sn === task_sn) &&
      (!boss_id_FK || sameId(link.boss_id_FK, boss_id_FK)),
  )

/** What the named trucks have carried from the order's site in its period. */
export function releasesOf(world: World, { task_sn, plates }: Link) {
  const { project_id_FK: projectId, start_time: startDate, end_time: endDate } = taskOf(world, task_sn)
  return withPlates(ordersOf(world, { projectId, startDate, endDate }), plates)
}

export const isSettled = ({ finance_done }: ReleasedOrder) => Number(finance_done) === 1

/** All, settled, open. */
export function countsOf(releases: ReleasedOrder[]) {
  const settled = releases.filter(isSettled).length
  return [releases.length, settled, releases.length - settled]
}

export function bossCounts(world: World, link: Link) {
  const [orderCount, settledCount, unsettlementCount] = countsOf(releasesOf(world, link))
  const user_related = contactWith(world, link.boss_id_FK)
  return { task_sn: link.task_sn, user_related, orderCount, settledCount, unsettlementCount }
}
