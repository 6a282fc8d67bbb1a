/*
 * Keeps the state of a user at a dumping site: the selected site, the duty, the barrier and weight
 * switches, the weighbridge readings and the records handed between pages. The site, the duty and
 * the switches are also written to the phone under keys that contain a site or user id where they
 * belong to one, so the id must be set before they are read. The weighbridge link takes its
 * address from the selected site and passes its readings to window.getWeight. Most server calls
 * are passed straight on.
 */
import { defineStore } from 'pinia'
import type { SiteOrder } from '@/api/endpoints/order'
import { placeApi, type PlaceProject, type UnmannedCar } from '@/api/endpoints/place'
import type { PlaceUnloading } from '@/api/endpoints/placeTicket'
import { ask, jsbridge } from '@/api/jsbridge'
import { readNativeText } from '@/api/nativeStore'
import type { Switch } from '@/utils/config'
import { parseJson } from '@/utils/json'
import { latestOnly } from '@/utils/latestOnly'
import { DMC_CUT, IS_PLACE_WAGON } from '@/utils/local_key'
import { isOn, listOf, type Id } from '@/utils/loose'
import { tons } from '@/utils/tons'
import { connectWeighbridge, newDeviceLink, readOffSwitches, saveOffSwitch } from './admin/deviceLink'
import { passData, passThrough } from './passThrough'
import { useUserStore } from './user'

interface Duty {
  projectId?: Id
  worktime?: string
}

const SITE_KEY = 'selected.placeProjectInfo'
/**
 * Built at each call, as the user can change while the app runs; each user id then has its own
 * duty on a shared phone.
 */
const dutyKey = () => `placeWork_${useUserStore().info.id}`
const offSwitchesKey = (siteId?: Id) => `placeadminColseConnectDevice_${siteId}`

export const storedPlace = () => parseJson<Partial<PlaceProject>>(localStorage.getItem(SITE_KEY), {})

/** The actions of a switch that this phone keeps for each site, in the browser and in the native store. */
function releaseSwitch<Name extends string>(name: Name, prefix: string) {
  type Store = Record<Name, boolean> & { project: { id?: Id } }
  const keyOf = ({ project }: Store) => `${prefix}_${project.id}`
  // Number(null) and Number('') are 0 and other text gives NaN, so an absent or unreadable value
  // shows as off.
  const show = (store: Record<Name, boolean>, value: string | null) => (store[name] = Number(value) > 0)
  // Shared by set and get of one switch, so that either makes an earlier read stale. The two
  // switches made below have a counter each and do not disturb one another.
  const newest = latestOnly()

  return {
    async set(this: Store, value: '0' | '1') {
      const key = keyOf(this)
      // Without this turn, a read still under way would put the older native value over the user's
      // choice.
      newest()
      show(this, value)
      localStorage.setItem(key, value)
      await ask(jsbridge.saveData, { key, value })
    },
    async get(this: Store) {
      const key = keyOf(this)
      const isNewest = newest()
      // The browser's copy shows at once, before the slower native store answers; outside the
      // native app it is the final value.
      show(this, localStorage.getItem(key))
      if (!window.trv_app) return
      const value = await readNativeText(key)
      // The key is compared again because the site may have changed during the read, and site 1's
      // value must not show for site 2. An undefined value keeps what the browser's copy has
      // shown.
      if (value === undefined || !isNewest() || key !== keyOf(this)) return
      show(this, value)
      // An empty value turns the switch off for now but leaves the browser's copy as it was.
      if (value) localStorage.setItem(key, value)
    },
  }
}

const barrier = releaseSwitch('DMC_status', DMC_CUT)
const grossWeight = releaseSwitch('isWagon', IS_PLACE_WAGON)

export const usePlaceStore = defineStore('place', {
  state: () => ({
    /** The selected dumping site; empty before one is chosen. */
    project: storedPlace(),
    working: { projectId: '' as Id, worktime: '' },
    /** The barrier is raised after a release. */
    DMC_status: false,
    /** A release shows the gross weight. */
    isWagon: false,

    /** The page's own link to the weighbridge. */
    placeWagonIn: newDeviceLink(),
    /** The user has switched it off on this phone. */
    isColseConnect: { placeWagonIn: false } as Record<string, boolean>,
    /** Links of the two weighbridges: 1 not connected */
    WagonStatus: 1 as Switch,
    newWagonStatus: 1,
    /** Tons, empty without a reading */
    carWeight: '' as number | '',
    newcarWeight: '' as number | string,

    /** What a list or a scan hands to the next page. */
    unmannedCarInfo: {} as UnmannedCar,
    orderDetail: {} as Partial<SiteOrder> & PlaceUnloading,
  }),

  getters: {
    /** Compared as text: the page's own link reports `true` while it works; only the native 1 means lost. */
    isScaleLost: ({ WagonStatus }) => String(WagonStatus) === '1',
    /** The address of the selected site's weighbridge. */
    scaleAddress: ({ project }) =>
      listOf(project.config?.equipConfig)
        .filter(({ mode }) => mode === 'approachBridge')
        .map(({ IP }) => String(IP ?? '').trim())
        .pop(),
  },

  actions: {
    // Site and duty
    MU_Place_setSelectedProject(site: Partial<PlaceProject>) {
      // The whole site is stored, settings included, and becomes the starting state of the store
      // after a restart.
      this.project = site
      localStorage.setItem(SITE_KEY, JSON.stringify(site))
    },
    MU_Place_EditProject(site: Partial<PlaceProject>) {
      // Changes the site in memory alone; a restart brings back the one last stored by
      // MU_Place_setSelectedProject.
      this.project = site
    },
    MU_Place_toWork({ projectId, worktime }: Duty) {
      // Absent members become '', so leaving duty is done by passing an empty object.
      this.working = { projectId: projectId ?? '', worktime: worktime ?? '' }
    },
    async AC_Place_toWork(duty: Duty) {
      localStorage.setItem(dutyKey(), JSON.stringify(duty))
      this.MU_Place_toWork(duty)
      return duty
    },
    async AC_Place_get_toWorkState() {
      // Without a stored duty this yields {}, which also clears a duty left in the store by
      // another user.
      const duty = parseJson<Duty>(localStorage.getItem(dutyKey()), {})
      this.MU_Place_toWork(duty)
      return duty
    },
    AC_Place_goToWork: passThrough(placeApi.placeGoToWork),
    AC_Place_goOffWork: passThrough(placeApi.placeGoOffWork),
    AC_Place_Edit: passThrough(placeApi.placeEdit),
    AC_Place_ManagerModifyMuckplaceProject: passThrough(placeApi.managerModifyMuckplaceProject),
    AC_Place_placeDelete: passThrough(placeApi.placeDelete),

    // Barrier and weighbridge
    AC_Place_set_DMC: barrier.set,
    AC_Place_get_DMC: barrier.get,
    AC_Place_set_isWagon: grossWeight.set,
    AC_Place_get_isWagon: grossWeight.get,
    AC_place_admin_get_colseConnect() {
      // Has to run again after a change of site, since the key contains the site's id and the
      // flags in the store stay those of the former one.
      this.isColseConnect = readOffSwitches(offSwitchesKey(this.project.id))
    },
    AC_place_admin_set_colseConnect({ key, value }: { key?: 'placeWagonIn'; value: boolean }) {
      if (!key) return
      this.isColseConnect = saveOffSwitch(offSwitchesKey(this.project.id), key, value)
      // Clears the last reading, which would otherwise stay on show. The link itself learns of the
      // switch at the next AC_place_admin_connect_wagonIn, which passes it as isOff.
      this[key].weight = 0
    },
    AC_place_admin_connect_wagonIn() {
      // The address is fixed here for the life of this link, while this.scaleAddress below follows
      // the selected site.
      const { placeWagonIn: link, scaleAddress: ip } = this
      connectWeighbridge(link, {
        siteId: this.project.id ?? 0,
        type: 'placeWagonIn',
        ip,
        isOff: this.isColseConnect.placeWagonIn,
        onWeight: (weight) => {
          // A reading that comes as text goes out as type '6', one that comes as a number as type
          // '7'.
          const type = typeof weight === 'string' ? '6' : '7'
          // After a change to a site with another weighbridge, late readings of the old link are
          // dropped instead of being shown for the new site.
          if (ip === this.scaleAddress) window.getWeight({ type, weight, connect: link.status })
        },
      })
    },
    MU_Place_get_WagonStatus(connect: Switch) {
      this.WagonStatus = connect
    },
    /** This scale reports 1 while it is connected. */
    MU_Place_get_new_WagonStatus(connect: Switch) {
      // Turned round so that 1 means not connected here too, as in WagonStatus.
      this.newWagonStatus = isOn(connect) ? 0 : 1
    },
    /** Both take kilograms. */
    MU_Place_get_carWeight(weight: unknown) {
      this.carWeight = tons(weight)
    },
    MU_Place_new_get_carWeight(weight: unknown) {
      // Zero, a negative weight and an absent reading all become '', so a page can test for a
      // weight by its truth.
      this.newcarWeight = tons(weight) > 0 ? tons(weight) : ''
    },
    /** Tons, as they are typed. */
    MU_Place_new_set_carWeight(weight?: number | string) {
      // The number 0 and an emptied input both become '', but a typed '0' is text and stays.
      this.newcarWeight = weight || ''
    },

    // Soil tickets
    AC_Place_getMuckTypeList: passData(placeApi.muckTypeList),
    AC_Place_addType: passThrough(placeApi.addType),
    AC_Place_unbindType: passThrough(placeApi.unbindType),
    AC_Place_batchList: passThrough(placeApi.batchList),
    AC_Place_ticketListByBatch: passThrough(placeApi.ticketListByBatch),
    AC_Place_getBatchHistory: passThrough(placeApi.getBatchHistory),

    // What has come through the gate
    MU_Place_unmannedCarInfo(truck: UnmannedCar) {
      // Held in the store alone; nothing here writes it to the phone, so the next page has to cope
      // with an empty object after a reload.
      this.unmannedCarInfo = truck
    },
    MU_Place_get_orderDetail(record: Partial<SiteOrder> & PlaceUnloading) {
      this.orderDetail = record
    },
    AC_Place_placeorderTicketOrderList: passThrough(placeApi.placeorderTicketOrderList),
    AC_Place_placeorderPlaceCarLogList: passThrough(placeApi.placeorderPlaceCarLogList),
    AC_Place_placeorderGetTicketOrderById: passThrough(placeApi.placeorderGetTicketOrderById),
    AC_Place_placeorderGetPlaceCarLogById: passThrough(placeApi.placeorderGetPlaceCarLogById),
    AC_Place_muckplaceorderlist: passThrough(placeApi.muckplaceorderlist),
    AC_Place_muckplaceCalendarOrderCount: passThrough(placeApi.muckplaceCalendarOrderCount),
  },
})
