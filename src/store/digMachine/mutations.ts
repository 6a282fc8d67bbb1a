/*
 * Supplies the store's plain state changes, to be spread into its actions. Most are made by
 * setting or emptying, which return a function for one member; the rest are written out because
 * they merge, convert or fill in values. They run with the store as this, so they must stay
 * ordinary functions and not arrow functions. Nothing here waits or sends a request.
 */
import type { Id } from '@/utils/loose'
import { useUserStore } from '@/store/user'
import { withTotal, type MachineWorkInfo } from './machineWork'
import type { LoadingOption } from './picks'
import type { LoadingPhoto, State, TiltSample } from './state'

/**
 * The type ties the value to the member's own type. The value is stored as given, so a caller who
 * changes the object later changes the state too.
 */
const setting = <Member extends keyof State>(member: Member) =>
  function (this: State, value: State[Member]) {
    this[member] = value
  }

const emptying = (member: 'scenePicture' | 'weighPicture' | 'uploadPhotoArr') =>
  function (this: State) {
    this[member] = []
  }

/** The changes that need nothing but the state. */
export const mutations = {
  Mu_set_diggerListCount(this: State, counts: State['diggerListCount'] | null) {
    // Listed machines start with an empty entry, so a lookup doesn't meet undefined: with 701 and
    // 702 listed and counts for 701 alone, 702 keeps {}. Null counts leave just the empty entries.
    const uncounted = Object.fromEntries(this.diggerList.map(({ digger_id }) => [digger_id, {}]))
    this.diggerListCount = { ...uncounted, ...counts }
  },
  MU_set_driverlocationData: setting('driverlocationData'),
  MU_DIGGER_INFO_driver: setting('work_status_related'),
  MU_DIG_GER_ID: setting('diggerId'),
  MU_Dig_Ger_Name: setting('diggerName'),

  SetDataFlag: setting('getDataFlag'),
  setWorkOffTime: setting('workOffTime'),
  SetTimeCounter: setting('timeCounter'),
  setsupportSensor: setting('supportSensor'),
  setworkStatus(
    this: State,
    { type, data }: { type: 'start'; data: TiltSample } | { type: 'stop'; data: [] },
  ) {
    this.workStatus = type === 'start' ? [...this.workStatus, data] : []
  },
  MU_Dig_setUploadPhotoArr(this: State, photo: LoadingPhoto) {
    this.uploadPhotoArr.push(photo)
  },
  MU_Dig_removeUploadPhotoArr: emptying('uploadPhotoArr'),

  // Replaces the whole orderInfo, so remark, extra pictures and plate of an earlier loading don't
  // slip into the next. A missing path becomes an empty string.
  MU_set_digger_order_Init(this: State, { path = '' }: Partial<LoadingPhoto>) {
    this.orderInfo = { remark: '', extraImgPath: [], imgUrl: path, userId: useUserStore().info.id }
  },
  MU_set_digorder_extraImgPath(this: State, photo: LoadingPhoto) {
    this.orderInfo = { ...this.orderInfo, extraImgPath: [...this.orderInfo.extraImgPath, photo] }
  },
  AC_setphoneInfo: setting('phoneInfo'),
  AC_setScenePicture: setting('scenePicture'),
  AC_setWeighPicture: setting('weighPicture'),
  AC_resetScenePicture: emptying('scenePicture'),
  AC_resetWeighPicture: emptying('weighPicture'),
  MU_DIG_picToPlate: setting('picToPlate'),
  MU_DIG_voiceToPlate: setting('voiceToPlate'),
  // With no plate here, buildLoadingOrder falls back on the one in orderInfo.
  MU_DIG_getPlateInit(this: State) {
    this.picToPlate = {}
    this.voiceToPlate = {}
  },
  Mu_set_IsInputPlate: setting('isInputPlate'),
  // Type 1 replaces the server's released plates, type 2 those typed on this phone.
  Mu_set_PlateRelease(this: State, { type, plate }: { type: 1 | 2; plate: string[] }) {
    this[type === 1 ? 'onLinePlateRelease' : 'appPlateRelease'] = plate
  },
  Mu_set_weigh: setting('weight'),
  Mu_set_on_site_transport(this: State, isMarked: unknown) {
    // Reduced to 1 or 0 because buildLoadingOrder tests for exactly 1; true itself would not pass.
    this.on_site_transport = isMarked ? 1 : 0
  },
  Mu_set_bossConfig: setting('bossConfig'),
  Mu_set_isLoadingOk: setting('isLoadingOk'),

  MU_Dig_companyList(this: State, companies: LoadingOption[] | null) {
    // Null becomes an empty list, so readers can go through it without a test.
    this.companyList = companies ?? []
  },
  MU_Dig_setCompanyId(this: State, { id, title }: LoadingOption) {
    this.companyId = id
    this.companyName = title
  },
  MU_Dig_setDiggerId(this: State, { id, title }: { id: Id; title: string }) {
    this.diggerNumberId = id
    this.diggerNumberName = title
  },
  Mu_remove_Radio(this: State) {
    this.companyId = this.companyName = this.diggerNumberId = this.diggerNumberName = ''
  },
  setRefuelingDetails: setting('refuelingDetails'),

  MU_STATISTICS_TIME: setting('statisticsTime'),
  Mu_set_realTimeMachinesRecords: setting('realTimeMachinesRecords'),
  SetMachineWorkInfo(this: State, days: Partial<MachineWorkInfo>) {
    // The total is worked out anew, replacing the one passed in unless both days are empty.
    this.machineWorkInfo = withTotal(days)
  },
}
