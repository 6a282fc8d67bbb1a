/*
 * Holds the order of the truck in hand together with its prices, numbers and open questions, and
 * takes it from the plate scan to the native app. A scan replaces the record, lookups then fill in
 * fleet, hopper, last choices and price as they arrive, and the finished order goes out as an
 * entry or a release. Late replies are dropped when the truck or site has changed, which relies on
 * each scan creating a new `orderInfo` object. What must outlast the wait for the phone is
 * captured before it begins.
 */
import { defineStore } from 'pinia'
import { showDialog, showToast } from 'vant'
import type { ReleaseTemplate } from '@/api/endpoints/admin'
import type { PlateCarInfo } from '@/api/endpoints/car'
import type { DriverUnloading } from '@/api/endpoints/common'
import { ask, jsbridge, succeeded, type PlateScan } from '@/api/jsbridge'
import { orderApi, type NativeSiteOrder } from '@/api/endpoints/order'
import { projectApi } from '@/api/endpoints/project'
import { chosenShift } from '@/utils/chosenShift'
import { currentRoute } from '@/utils/currentRoute'
import { outcomeOf } from '@/utils/failure'
import { parseJson } from '@/utils/json'
import { is, toNumber, type Id } from '@/utils/loose'
import { shiftCodeAt } from '@/utils/shift'
import { tons } from '@/utils/tons'
import { handOverEntryPhotos, printReleaseTicket, reportRelease } from './afterRelease'
import { useCarStore } from '@/store/car'
import { applyTemplate, blankSwitchedOff } from './choices'
import { noteExitPhotos } from './exitPhotos'
import { forThisTruck } from './forThisTruck'
import { outdateKeptScan } from './keptScan'
import {
  GetMomeryInfo,
  modeActions,
  outConfigOption,
  SaveMomeryInfo,
  type Memory,
  type MemoryMode,
} from './memery_data'
import { forgetEntry, format_In_Order, format_Out_Order } from './order_data'
import { openQuestionsActions, openQuestionsState } from './openQuestions'
import { orderFields } from './orderFields'
import { orderNumbersActions, orderNumbersState } from './orderNumbers'
import { recordOfOrder } from './orderToModify'
import { passData } from '@/store/passThrough'
import { useProjectStore } from '@/store/project'
import { offerHopperSize } from '@/store/project/siteConfig'
import { setterOf } from '@/store/setter'
import { recordOfScan, zeroRecord } from './releaseOrder'
import { useUserStore } from '@/store/user'
import { isRole, Role } from '@/utils/roles'
import { lastReleaseActions, lastReleaseState, truckKey } from './lastRelease'
import { pricesActions, pricesState } from './prices'
import { hasWatermark, vehicleCountActions, vehicleCountState } from './watermark'

type CarFleet = NonNullable<PlateCarInfo['carTeam']>

/** Forms that take a weight from the site's weighbridge. */
const weighingForms: Record<string, 'in' | 'out'> = {
  scanIn: 'in',
  scanOut: 'out',
  SiteCarDriverScanOut: 'out',
}

/**
 * Shows only real `Error` objects; a thrown string or reply passes silently. It returns normally,
 * so a chain that catches with it goes on.
 */
const alertError = (error: unknown) => {
  if (error instanceof Error) void showDialog({ message: error.message })
}

/**
 * Compares as numbers, so '18' counts as offered where the list has 18. A failed save is ignored:
 * the order keeps its hopper size either way.
 */
function offerHopper(size: Id) {
  const project = useProjectStore()
  const sizes = project.Selected.projectConfig.in_out.carhopperList
  if (sizes.some((offered) => is(offered, Number(size)))) return
  project.saveSiteConfig(offerHopperSize(size)).catch(() => {})
}

/**
 * The stored release mode is spread after the defaults, so its title and id win over them.
 */
const initialState = () => ({
  orderInfo: zeroRecord(),
  ...orderNumbersState(),
  ...pricesState(),
  ...lastReleaseState(),
  ...openQuestionsState(),
  /** How much new orders take over from the last release. */
  outConfigOptionId: 1 as MemoryMode,
  outConfigOption,
  outConfigOptionType: 'outConfigOptionType',
  /** For the analytics: how long this release took, and what the user corrected. */
  sysMonitor: { orderFinishTimeStart: 0, clickChangePlate: 0, clickPrint: 0 },
  ...vehicleCountState(),
  /** Excavator and plate of the linked loading order. */
  orderLinkdiggerName: '',
  orderLinkcarplate: '',

  releaseMode: { title: '在线', id: 0 as Id, ...parseJson<object>(localStorage.getItem('releaseMode'), {}) },
  /** Shift by the clock: 3 day, 4 night */
  controlWorkType: 3 as Id,
  /** Link of the weighbridge: 0 connected */
  WagonStatus: 1 as Id,
  /** The plate was changed on the page that modifies a released order. */
  modifyplate: false,
  /** Where the order that the map shows was unloaded. */
  uoloadingInfo: {} as DriverUnloading,
})

type State = ReturnType<typeof initialState>

const set = setterOf<State>()

export const useOrderStore = defineStore('order', {
  state: initialState,

  actions: {
    ...orderFields,
    ...openQuestionsActions,
    ...modeActions,
    ...orderNumbersActions,
    ...pricesActions,
    ...lastReleaseActions,
    ...vehicleCountActions,

    // Starts a new order from a scan. Anything typed or looked up for the previous truck is gone
    // afterwards, so whatever belongs to the new one must be set after this call.
    SET_ORDER_INFO_BY_SCAN(scan: PlateScan) {
      const { Selected: site } = useProjectStore()
      const isShiftChosen = is(site.projectConfig.work.showWorkType, 1)
      // Without the site's setting a chosen shift is ignored, and an empty choice becomes
      // undefined as well.
      const workType = (isShiftChosen && chosenShift.get()) || undefined
      forgetEntry()
      this.openQuestions = []
      void outdateKeptScan()
      // This has to be a new object, not an update of the old one: `thisTruck` compares by
      // identity, so replies meant for the earlier scan are dropped even when the same plate is
      // scanned again.
      this.orderInfo = recordOfScan(scan, { site, user: useUserStore().info, workType })
      // Comes after the record is built, since it empties fields of that record.
      this.MU_set_DIY_OrederOption()
    },
    setOrderInfoByScan(scan: PlateScan) {
      this.SET_ORDER_INFO_BY_SCAN(scan)
    },
    // Switched-off choices are not emptied here, unlike after a scan: a released order may hold
    // values that the site no longer asks for.
    MU_set_order_update(order: NativeSiteOrder) {
      this.orderInfo = recordOfOrder(order)
      this.modifyplate = false
    },

    /** Fills a new record with what is known: the truck's fleet and hopper, the last release, the price. */
    MU_set_memory_data() {
      // The lookups run side by side and may answer in any order. The rank of each filler settles
      // who wins, so a remembered choice that comes late doesn't replace one from the register.
      const { Selected: site, releaseplateConfig } = useProjectStore()
      const truck = { bossId: site.create_user_id_FK ?? '', carPlate: this.orderInfo.plateNumber }
      if (!is(site.projectConfig.in_out.add_motorcade, 1)) this.awaitAnswer(this.fillFleet(), 3000)
      if (releaseplateConfig.plateNumberBind) this.awaitAnswer(this.AC_getCarHopperInfo(truck))
      // Must be made before the request, because it remembers the truck and site of this moment.
      // As the failure is caught before `then`, the price is also set when the memory can't be
      // read.
      const setPrice = forThisTruck(() => this.priceUnlessTyped())
      this.awaitAnswer(GetMomeryInfo(this).catch(alertError).then(setPrice))
    },
    SUBMIT_ORDER(release: Memory) {
      // The phone has already replied when `submitOrder` gets here. An error that escaped would
      // skip the ticket and the handover of the photos.
      try {
        SaveMomeryInfo(release)
      } catch (error) {
        alertError(error)
      }
    },
    MU_set_DIY_OrederOption() {
      blankSwitchedOff(this.orderInfo, useProjectStore().Selected.projectConfig.in_out)
    },
    MU_set_DIY_option(template: Partial<ReleaseTemplate>) {
      applyTemplate(this.orderInfo, template, useProjectStore().Selected.projectConfig.in_out)
    },
    async fillFleet() {
      // Created ahead of the request, so that a fleet found for the previous truck never lands in
      // the next one's order. As 'register' it ranks above the last release and below template,
      // lookup and guard.
      const setFleet = forThisTruck(({ id, car_company: title }: CarFleet) =>
        this.MU_set_car_company({ id, title }, 'register'),
      )
      const { plateNumber, projectId } = this.orderInfo
      const { data } = await useCarStore().GetCarInfoByPlant({ plateNumber, projectId })
      if (data?.carTeam) setFleet(data.carTeam)
    },

    /** The weight arrives in kilograms. */
    MU_get_carWeight({ type, value }: { type: 'in' | 'out'; value: Id }) {
      // A weight counts only on a form for its direction: on `scanIn` an 'out' weight is ignored,
      // and on a page that isn't listed both are.
      if (weighingForms[currentRoute.name] === type) this.SET_ORDER_TONS({ type, data: tons(value) })
    },
    MU_get_WagonStatus: set('WagonStatus'),
    MU_control_work_type() {
      this.controlWorkType = shiftCodeAt(new Date())
    },

    MU_init_sysMonitor() {
      // Puts in a new object instead of resetting the old one, so the snapshot of a release under
      // way keeps its own counts.
      this.sysMonitor = { orderFinishTimeStart: Date.now(), clickChangePlate: 0, clickPrint: 0 }
    },
    MU_set_clickChangePlate() {
      this.sysMonitor.clickChangePlate++
    },
    MU_set_clickPrint() {
      this.sysMonitor.clickPrint++
    },

    MU_SET_ORDERLINKDIGGERANME: set('orderLinkdiggerName'),
    setOrderLinkdiggerName: set('orderLinkdiggerName'),
    MU_SET_LINK_ORDERLINKCARPLATE: set('orderLinkcarplate'),
    MU_set_releaseMode(mode: { title: string; id: Id }) {
      this.releaseMode = mode
      // Read back by `initialState` when the page is loaded again.
      localStorage.setItem('releaseMode', JSON.stringify(mode))
    },
    MU_set_modify_plate: set('modifyplate'),
    SET_ORDER_UPLOADINGINFO: set('uoloadingInfo'),

    /** Hands the order to the native app, once: a second try might release the truck twice. */
    async submitOrder() {
      const { info: user } = useUserStore()
      const project = useProjectStore()
      // A snapshot: the next truck may be scanned, or another site chosen, before the phone answers.
      const release = { ...this.$state }
      const { projectConfig, create_user: siteCreator } = project.Selected
      const printing = { siteConfig: { ...projectConfig }, logoBase64: project.logoBase64, siteCreator }

      // Formatted before the first wait, while the store still holds this truck.
      const order = format_Out_Order(this, project)
      if (isRole(user.selectedRole, Role.driver)) Object.assign(order, { type: 1, unloadingOff: 1 })
      this.MU_Site_delSn({ projectId: release.orderInfo.projectId, orderSn: order.orderSn })

      // Has to come before the order goes out, so that the note exists if the app is killed during
      // the wait.
      const photos = noteExitPhotos(release, projectConfig.in_out)
      // Taken from the snapshot once, as `this.orderInfo` may belong to another truck by the time
      // the entry is deleted.
      const truck = truckKey(release.orderInfo)
      // Marks the release as sent but unanswered. The mark goes whether the phone answers or the
      // call fails; after a failure `giveUp` also drops the photo note and rethrows.
      this.unconfirmed[truck] = order.finishTime
      const reply = await ask(jsbridge.outOrder, order)
        .catch(photos.giveUp)
        .finally(() => delete this.unconfirmed[truck])
      // With an empty reply nothing is remembered or printed, and the photo note stays for the
      // next start.
      if (!reply) throw '请在App中放行'
      // Runs before success is checked, so the choices are remembered for a refused release too.
      this.SUBMIT_ORDER(release)
      if (succeeded(reply)) {
        this.releaseTimes[truck] = order.finishTime
        showToast('放行成功！')
        // Falls back to the order as it was sent when the phone returns no data.
        printReleaseTicket(reply.data ?? order, release, printing)
        reportRelease(user.id, release.sysMonitor)
      }
      // Not awaited, so the photos don't delay the user. It stands before the throw because a
      // refused release hands its photos over as well.
      void photos.handOver()
      if (!succeeded(reply)) throw reply.errmsg ?? ''
    },
    /** `pass` is 1 once the user has accepted the server's warning. */
    async initOrder(pass?: 1) {
      // Without `pass` the field is absent from the entry, not undefined.
      const entry = { ...format_In_Order(this), ...(pass && { pass }) }
      const truck = truckKey(this.orderInfo)
      this.unconfirmedEntries[truck] = entry.createTime
      const answer = ask(jsbridge.inOrder, entry)
      // Before the answer, which may never come.
      void handOverEntryPhotos(this.orderInfo, hasWatermark(useProjectStore().Selected.projectConfig.in_out))
      const held = await answer
      // If the phone doesn't accept the entry, it goes straight to the server. A failure there is
      // turned into a value, so that the next step can tell a refusal from silence.
      const reply = succeeded(held) ? held : await orderApi.initOrder(entry).catch((failure) => failure)
      // What went unanswered may have arrived.
      if (outcomeOf(reply) !== 'unanswered') delete this.unconfirmedEntries[truck]
      // Throws the whole reply, not just its message, so the caller can see what the server said
      // and try again with `pass`.
      if (!succeeded(reply)) throw reply
      this.entryTimes[truck] = entry.createTime
    },

    /** The hopper that the server knows of a plate. A size that the site doesn't offer yet is added. */
    async AC_getCarHopperInfo(query: { bossId: Id; carPlate: string }) {
      const setHopper = forThisTruck((size: Id) => {
        // If a stronger choice already holds the hopper, the size is neither added to the site's
        // list nor used for a new price.
        if (!this.SET_ORDER_CARHOPPER(size, 'register')) return
        offerHopper(size)
        this.priceUnlessTyped()
      })
      const reply = await projectApi.getCarHopper(query)
      const car = reply.status === 0 ? reply.data?.[0] : undefined
      // A truck may be known only by its tare, without a hopper size.
      if (car?.hopper && toNumber(car.hopper, 0)) setHopper(car.hopper)
      // The caller gets the car even without a hopper size, and undefined when the request was
      // refused or found nothing.
      return car
    },

    AC_getDriverList_api: passData(orderApi.getDriverList),
  },
})
