import dayjs from 'dayjs'
import { projectApi, type BuildingProject } from '@/api/endpoints/project'
import type { PagedList } from '@/api/request'
import { isOn, listOf, sameId, type Id } from '@/utils/loose'
import { dateSites } from './moments'
import { useUserStore } from '@/store/user'

export interface SiteListQuery {
  isCount?: 0 | 1
  isPage?: 0 | 1
  page?: number
  title?: string
  /** 0: the server may not answer from its cache. */
  isCache?: 0 | 1
}

const allDetails = { isMuckPlace: 1, isMuckType: 1, isProjectConfig: 1 } as const

const listSites: typeof projectApi.projectList = async (query) => {
  const date = dateSites()
  const reply = await projectApi.projectList(query)
  date(rowsOf(reply.data))
  return reply
}

/** The sites of the user in his role. */
export const findSites = ({ isCount = 0, isPage, page, title, isCache }: SiteListQuery) =>
  listSites({
    roleId: useUserStore().info.selectedRole,
    ...allDetails,
    isCount,
    isPage,
    page,
    title: title || undefined,
    isCache: isCache === 0 ? 0 : undefined,
  })

/** Like `findSites`, with everything that the gate needs without a network. */
export const findSitesForGate = () =>
  listSites({
    roleId: useUserStore().info.selectedRole,
    ...allDetails,
    isCount: 0,
    isPage: 0,
    isManagerDigger: 1,
    isQuickSelect: 1,
    isInMuckPlace: 1,
  })

/** The sites in an answer, paged or not. */
export const rowsOf = (sites: BuildingProject[] | PagedList<BuildingProject> | null) =>
  listOf(Array.isArray(sites) ? sites : sites?.data)

export const idsOf = (sites: BuildingProject[]) => sites.map(({ id }) => id)

const hasReleases = (site: BuildingProject) => isOn(site.count?.finish)

/** The site where the user works, then those with releases, then the rest. */
export function orderSites(sites: BuildingProject[], workingId?: Id) {
  const rank = (site: BuildingProject) => {
    if (sameId(site.id, workingId)) return 0
    return hasReleases(site) ? 1 : 2
  }
  return [...sites].sort((a, b) => rank(a) - rank(b))
}

const startOf = ({ startTime }: BuildingProject) => (startTime ? dayjs(startTime).valueOf() || 0 : 0)

/** Sites with releases first; within both groups the one that started last. */
export function orderBossSites(sites: BuildingProject[]) {
  return sites
    .map((site) => ({ site, rank: hasReleases(site) ? 0 : 1, start: startOf(site) }))
    .sort((a, b) => a.rank - b.rank || b.start - a.start)
    .map(({ site }) => site)
}
