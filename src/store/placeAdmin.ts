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
import { bossRight } from './bossRight'

interface SeeDataLimit {
  siteId?: Id
  /** As they were stored with the site. */
  placeSeeData?: PlaceSeeData
  /** The boss has put this user under the limits. Absent until the server has said so. */
  isSeeDataAdmin?: boolean
  /** An answer is missing, and has to be asked for again. */
  hasFailed?: boolean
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

    /** What the boss hides from administrators at the site where this one works. */
    seeDataLimit: {} as SeeDataLimit,
    /** The same limits as the server has them now. Absent until they have been read. */
    limitsConfig: undefined as PlaceSeeData | undefined,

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
      void this.loadLimits()
      void place.AC_Place_get_DMC()
      void place.AC_Place_get_isWagon()
      this.MU_Place_Config(place.project.config)
    },
    /** Restores what going to work has set up, after a page reload or a failed request. */
    resumeWork() {
      const { id } = usePlaceStore().project
      const { siteId, hasFailed } = this.seeDataLimit
      if (id && (hasFailed || !sameId(id, siteId))) this.loadSettings()
    },

    // Data limits
    MU_PlaceAdmin_setIsSeeDataAdmin(fields: SeeDataLimit) {
      this.seeDataLimit = { ...this.seeDataLimit, ...fields }
    },
    MU_PlaceAdmin_placeBossGetConfig(limits?: PlaceSeeData) {
      this.limitsConfig = limits
    },
    async AC_PlaceAdmin_placeBossGetConfig(query: { placeId?: Id }) {
      const isNewest = newestConfig()
      this.MU_PlaceAdmin_placeBossGetConfig()
      const config = await passData(placeBossApi.placeBossGetConfig)(query)
      if (isNewest()) this.MU_PlaceAdmin_placeBossGetConfig(config?.placeSeeData ?? {})
      return config
    },
    /** Asks what is hidden at the selected site, and whether from this user. Never rejects. */
    async loadLimits() {
      const { id: siteId, config, create_user: boss } = usePlaceStore().project
      const isNewest = newestLimits()
      const learn = (fields: SeeDataLimit) => isNewest() && this.MU_PlaceAdmin_setIsSeeDataAdmin(fields)
      this.seeDataLimit = { siteId, placeSeeData: config?.placeSeeData }

      const limited = bossRight(boss?.id ?? '', specialRight.dumpingSiteAdmins, Role.placeBoss).then(
        (isSeeDataAdmin = false) => learn({ isSeeDataAdmin }),
      )
      await Promise.all([limited, this.AC_PlaceAdmin_placeBossGetConfig({ placeId: siteId })]).catch(() =>
        learn({ hasFailed: true }),
      )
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
