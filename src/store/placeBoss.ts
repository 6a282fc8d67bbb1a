/*
 * Keeps a boss's dumping sites in display order and passes his site and ticket requests to the
 * API. A loaded list is sorted twice: the loading action puts sites with tickets today first, then
 * the setter moves idle sites to the end without disturbing the order within each group.
 */
import { defineStore } from 'pinia'
import { placeApi, type Asker, type PlaceProject } from '@/api/endpoints/place'
import { placeBossApi } from '@/api/endpoints/placeBoss'
import { latestOnly } from '@/utils/latestOnly'
import { isOn, listOf, toNumber, type Id } from '@/utils/loose'
import { passData, passThrough } from './passThrough'

const hasTickets = ({ todayCount }: PlaceProject) => toNumber(todayCount, 0) > 0

/**
 * A site with `todayCount` 0 and `trvCount` 2 is active, so it ends up below the sites with
 * tickets but above the idle ones.
 */
const isActive = (site: PlaceProject) =>
  hasTickets(site) || toNumber(site.today_one_order_related, 0) > 0 || toNumber(site.trvCount, 0) !== 0

/**
 * Compares the times as text; a site without a start time comes last.
 */
const latestFirst = (a: PlaceProject, b: PlaceProject) => (b.startTime ?? '').localeCompare(a.startTime ?? '')

const newestList = latestOnly()

export const usePlaceBossStore = defineStore('placeBoss', {
  state: () => ({ projectList: [] as PlaceProject[] }),

  actions: {
    MU_Place_setProjectList_boss(sites: PlaceProject[]) {
      this.projectList = [...sites.filter(isActive), ...sites.filter((site) => !isActive(site))]
    },
    async AC_Place_getProjectList_boss(asker: Asker) {
      // Taken before the request, so that the order of calls decides, not that of replies.
      const isNewest = newestList()
      const reply = await passThrough(placeApi.projectList)(asker)
      // Data that is not an array empties the list.
      const sites = Array.isArray(reply.data) ? listOf(reply.data) : []
      const others = sites.filter((site) => !hasTickets(site))
      if (isNewest())
        this.MU_Place_setProjectList_boss([...sites.filter(hasTickets).sort(latestFirst), ...others])
      // An overtaken call still gets its own reply; only the shared list stays untouched.
      return reply
    },
    /** Rejects for a user who may not create dumping sites. */
    async AC_Place_verifyWhiteUser(query: { userId: Id }) {
      const reply = await placeBossApi.verifyWhiteUser(query)
      if (reply.status !== 0 || !isOn(reply.data?.isWhite)) throw reply
      return reply
    },
    AC_Place_addPlace: passData(placeBossApi.addPlace),
    AC_Place_placedeleteList: passThrough(placeBossApi.placedeleteList),
    AC_Place_recycleBatchDelete: passData(placeBossApi.recycleBatchDelete),
    AC_Place_placeBossGetConfig: passData(placeBossApi.placeBossGetConfig),
    AC_Place_placeBossSetConfig: passData(placeBossApi.placeBossSetConfig),

    AC_Place_createTicket: passThrough(placeBossApi.createTicket),
    AC_Place_getByBatchNumber: passData(placeBossApi.getByBatchNumber),
    AC_Place_batchDelete: passThrough(placeBossApi.batchDelete),
  },
})
