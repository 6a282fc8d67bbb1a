/*
 * Keeps the counts shown on the home pages in one table per role, keyed by site id, and merges new
 * answers into them. The fetching action asks the server only on a matching home route, then
 * passes the answer through the same merge that `MU_setCountByProject` offers to other callers.
 */
import { projectApi, type SiteCount } from '@/api/endpoints/project'
import { currentRoute } from '@/utils/currentRoute'
import { useUserStore } from '@/store/user'
import type { Id } from '@/utils/loose'

type SiteCounts = Record<Id, SiteCount>

/** Part of the site store: what the cards of the home pages count, by role and site. Absent until answered. */
export const siteCountsState = () => ({
  countBoss: {} as SiteCounts,
  countCarBoss: {} as SiteCounts,
  countDriver: {} as SiteCounts,
  countAdmin: {} as SiteCounts,
  countDiggerBoss: {} as SiteCounts,
  countDiggerAdmin: {} as SiteCounts,
})

type Counts = ReturnType<typeof siteCountsState>

const fields: Record<number, keyof Counts | undefined> = {
  1: 'countBoss',
  2: 'countCarBoss',
  3: 'countDriver',
  4: 'countAdmin',
  13: 'countDiggerBoss',
  14: 'countDiggerAdmin',
}

const homeWithCounts = /\/(siteAdmin|siteBoss|carBoss|diggerBoss|diggerAdmin|siteCarDriver)\/home/i

function addCounts(this: Counts, { roleId, count }: { roleId: number; count: SiteCounts }) {
  const field = fields[roleId]
  // Merged per site: an entry in `count` replaces the old one whole, and sites it doesn't name
  // keep theirs.
  if (field) this[field] = { ...this[field], ...count }
}

export const siteCountsActions = {
  MU_setCountByProject: addCounts,
  async AC_getCountByProject(this: Counts, ids: Id[]) {
    if (!ids.length || !homeWithCounts.test(currentRoute.path)) return
    // Read before the request, so the answer goes to the role that asked even if the user switches
    // meanwhile.
    const { id: userId, selectedRole: roleId } = useUserStore().info
    const reply = await projectApi.getCountByProject({ ids, roleId, userId })
    if (reply.status !== 0) throw reply
    // Sites missing from the answer get an empty entry and so count as answered: ids 1 and 2 with
    // an answer for 1 leave {} for 2.
    const uncounted = Object.fromEntries(ids.map((id) => [id, {}]))
    addCounts.call(this, { roleId, count: { ...uncounted, ...reply.data } })
    return reply
  },
}
