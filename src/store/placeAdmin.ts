import { defineStore } from 'pinia'
import { dualRead } from '@/api/dualRead'
import {
  placeApi,
  type Asker,
  type GateSettings,
  type PlaceConfig,
  type PlaceProject,
  type PlaceSeeData,
  type SoilTicket,
} from '@/api/endpoints/place'
import { placeBossApi } from '@/api/endpoints/placeBoss'
import { placeTicketApi } from '@/api/endpoints/placeTicket'
import { specialRight } from '@/api/endpoints/user'
import type { PlateScan } from '@/api/jsbridge'
import type { ApiReply } from '@/api/request'
import { latestOnly } from '@/utils/latestOnly'
import { listOf, sameId, toNumber, type Id } from '@/utils/loose'
import { Role } from '@/utils/roles'
import { passData, passThrough } from './passThrough'
import { storedPlace, usePlaceStore } from './place'
import { useUserStore } from './user'

interface SeeDataLimit {
  placeSeeData?: PlaceSeeData
  /** The boss has put this user under the limits. */
  isSeeDataAdmin?: boolean
}

export interface HopperPhoto {
  path?: string
  url: string
  isImage?: boolean
}

const gateOf = (config?: PlaceConfig | null): GateSettings => ({
  plateScan: false,
  camera: 0,
  ...config?.InAndOutConfig,
})

const newestLimits = latestOnly()
const newestConfig = latestOnly()
const newestTicket = latestOnly()

/** Resolves with the ticket, and makes it the current one unless another truck has come since. */
const lookUpTicket = <Query>(endpoint: (query: Query) => Promise<ApiReply<SoilTicket | null>>) =>
  async function (this: { MU_Place_setUseTicketInfo(ticket: Partial<SoilTicket>): void }, query: Query) {
    const isNewest = newestTicket()
    const ticket = await passData(endpoint)(query)
    if (isNewest()) this.MU_Place_setUseTicketInfo(ticket ?? {})
    return ticket
  }

export const usePlaceAdminStore = defineStore('placeAdmin', {
  state: () => ({
    projectList: [] as PlaceProject[],
    /** The selected site's gate settings, restored from localStorage after a page reload. */
    config: gateOf(storedPlace().config),

    seeDataLimit: {} as SeeDataLimit,
    /** The site whose limits were asked for last; empty when that has failed. */
    limitsAskedFor: '' as Id | undefined,
    /** The site whose `seeDataLimit` the server has confirmed; empty while it is being asked. */
    limitsKnownFor: '' as Id | undefined,
    /** The limits in the configuration that was read last. */
    limitsConfig: {} as PlaceSeeData,
    /** The site of that configuration; empty while it is being read. */
    limitsConfigFor: '' as Id | undefined,

    // The truck at the gate
    useTicketInfo: {} as Partial<SoilTicket>,
    plateCheck: {} as Partial<PlateScan>,
    extraImgPath: [] as HopperPhoto[],
    /** The id of its unloading area. */
    place_id: '' as Id,
  }),

  actions: {
    // Sites
    MU_Place_setProjectList_admin(sites: PlaceProject[]) {
      this.projectList = sites
    },
    /** Loads the sites, and ends the user's duty if the server no longer lists its site. */
    AC_Place_getProjectList_admin(asker: Asker) {
      const place = usePlaceStore()
      const isOnDuty = ({ id }: PlaceProject) => sameId(id, place.working.projectId)
      const rank = (site: PlaceProject) => (isOnDuty(site) ? 0 : toNumber(site.todayCount, 0) > 0 ? 1 : 2)
      return dualRead({
        key: `placeProjectList${asker.userId}`,
        server: () => placeApi.projectList(asker),
        apply: (list, from) => {
          const sites = listOf(list)
          if (from === 'server') {
            sites.sort((a, b) => rank(a) - rank(b))
            if (!sites.some(isOnDuty)) void place.AC_Place_toWork({})
          }
          this.MU_Place_setProjectList_admin(sites)
        },
      })
    },
    AC_Place_getListByOwnMobile: passThrough(placeTicketApi.getListByOwnMobile),
    AC_Place_placegetConfig: passThrough(placeTicketApi.placegetConfig),
    MU_Place_Config(config?: PlaceConfig | null) {
      this.config = gateOf(config)
    },
    /** Reads how the selected site works, and the switches that this phone keeps for it. */
    loadSettings() {
      const place = usePlaceStore()
      this.AC_PlaceAdmin_placeBossGetConfig({ placeId: place.project.id }).catch(() => {
        this.limitsAskedFor = ''
      })
      void place.AC_Place_get_DMC()
      void place.AC_Place_get_isWagon()
      this.MU_Place_Config(place.project.config)
    },
    /** Restores what going to work has set up, after a page reload or a failed request. */
    resumeWork() {
      const { project } = usePlaceStore()
      if (!project.id || sameId(project.id, this.limitsAskedFor)) return
      void this.loadLimits(project)
      this.loadSettings()
    },

    // Data limits
    MU_PlaceAdmin_setIsSeeDataAdmin(fields: SeeDataLimit) {
      this.seeDataLimit = { ...this.seeDataLimit, ...fields }
    },
    MU_PlaceAdmin_placeBossGetConfig(limits: PlaceSeeData) {
      this.limitsConfig = limits
    },
    async AC_PlaceAdmin_placeBossGetConfig(query: { placeId?: Id }) {
      const isNewest = newestConfig()
      this.limitsConfigFor = ''
      const config = await passData(placeBossApi.placeBossGetConfig)(query)
      if (isNewest()) {
        this.MU_PlaceAdmin_placeBossGetConfig(config?.placeSeeData ?? {})
        this.limitsConfigFor = query.placeId
      }
      return config
    },
    /** Takes the limits of a site, and asks its boss whether they hold for this user. Never rejects. */
    async loadLimits({ id, config, create_user: boss }: Partial<PlaceProject>) {
      const user = useUserStore()
      const isNewest = newestLimits()
      this.limitsAskedFor = id
      this.limitsKnownFor = ''
      this.MU_PlaceAdmin_setIsSeeDataAdmin({ placeSeeData: config?.placeSeeData ?? {} })

      const query = {
        userId: boss?.id ?? '',
        roleId: `${Role.placeBoss}`,
        type: specialRight.dumpingSiteAdmins,
      }
      const reply = await user.AC_getSpecialUser(query).catch(() => null)
      if (!isNewest()) return
      if (!reply) return void (this.limitsAskedFor = '')
      const ids = reply.data?.ids
      if (Array.isArray(ids))
        this.MU_PlaceAdmin_setIsSeeDataAdmin({ isSeeDataAdmin: ids.some((one) => sameId(one, user.info.id)) })
      this.limitsKnownFor = id
    },

    // The truck at the gate
    MU_Place_setUseTicketInfo(ticket: Partial<SoilTicket>) {
      newestTicket()
      this.useTicketInfo = ticket
    },
    Mu_Place_plateCheck(check: Partial<PlateScan>) {
      this.plateCheck = check
    },
    MU_Place_place_id(id: Id) {
      this.place_id = id
    },
    MU_Set_Place_ExtraImgPath(photo: HopperPhoto) {
      this.extraImgPath.push(photo)
    },
    MU_Clear_Place_ExtraImgPath() {
      this.extraImgPath = []
    },
    AC_Place_ticketGetOne: lookUpTicket(placeTicketApi.ticketGetOne),
    AC_Place_ticketManualGetOne: lookUpTicket(placeTicketApi.ticketManualGetOne),
    AC_Place_ticketUsed: passThrough(placeTicketApi.ticketUsed),
    AC_Place_checkSiteOrderUsed: passThrough(placeTicketApi.scanMuckOrder),
    AC_Place_CreateOrder: passThrough(placeTicketApi.placeCreateOrder),
    AC_Place_createOrderByPlate: passThrough(placeTicketApi.createOrderByPlate),

    // Unloading areas
    AC_Place_unloadingPlaceGetList: passThrough(placeTicketApi.unloadingPlaceGetList),
    AC_Place_unloadingPlaceCreate: passThrough(placeTicketApi.unloadingPlaceCreate),
    AC_Place_unloadingPlaceDelete: passThrough(placeTicketApi.unloadingPlaceDelete),
  },
})
