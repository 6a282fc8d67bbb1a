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
import { bossRight } from './bossRight'

/** What the boss hides from an administrator at one site. Until the server has answered, that is everything. */
interface SeeDataLimit {
  state: 'asking' | 'free' | 'limited'
  placeSeeData?: PlaceSeeData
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

    /** By user and site. */
    seeDataLimit: {} as Record<string, SeeDataLimit | undefined>,

    // The truck at the gate
    useTicketInfo: {} as Partial<SoilTicket>,
    plateCheck: {} as Partial<PlateScan>,
    extraImgPath: [] as HopperPhoto[],
    /** The id of its unloading area. */
    place_id: '' as Id,
  }),

  getters: {
    limitKey: () => `${useUserStore().info.id} ${usePlaceStore().project.id}`,
  },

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
            // He may have chosen it from the phone's copy, with its old settings.
            const selected = sites.find(({ id }) => sameId(id, place.project.id))
            if (selected) {
              place.MU_Place_setSelectedProject(selected)
              this.MU_Place_Config(selected.config)
            }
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
      void this.loadLimits()
      void place.AC_Place_get_DMC()
      void place.AC_Place_get_isWagon()
      this.MU_Place_Config(place.project.config)
    },
    /** Restores what going to work has set up, after a page reload or a failed request. */
    resumeWork() {
      if (usePlaceStore().project.id && !this.seeDataLimit[this.limitKey]) this.loadSettings()
    },

    // Data limits
    AC_PlaceAdmin_placeBossGetConfig: passData(placeBossApi.placeBossGetConfig),
    /** Asks whether anything is hidden from this user at the selected site, and what. Never rejects. */
    async loadLimits() {
      const { id: placeId, create_user: boss } = usePlaceStore().project
      const [limits, key] = [this.seeDataLimit, this.limitKey]
      limits[key] ??= { state: 'asking' }
      // Asked for at once. Without a limit its failure doesn't matter.
      const config = this.AC_PlaceAdmin_placeBossGetConfig({ placeId })
      config.catch(() => {})
      try {
        const isLimited = await bossRight(boss?.id ?? '', specialRight.dumpingSiteAdmins, Role.placeBoss)
        limits[key] = isLimited
          ? { state: 'limited', placeSeeData: (await config)?.placeSeeData }
          : { state: 'free' }
      } catch {
        // What was known before stays; otherwise the next page asks again.
        if (limits[key]?.state === 'asking') delete limits[key]
      }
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
