import { is, type Id } from '@/utils/loose'
import type { HeldTruck, NativeSiteOrder } from './endpoints/order'

/** The one reply to a native call. A phone sends success as the text "0". */
export interface BridgeReply<Data = unknown> {
  status: number | string
  errmsg?: string
  data: Data
}

export interface NativeMethod<Params, Reply> {
  (params: Params, callback?: (reply: Reply) => void): void
  /** Milliseconds after which `ask` stops waiting. */
  deadline?: number
}

type BridgeObject = Record<string, (...args: unknown[]) => unknown>

function invoke(space: string, name: string, params: unknown, callback?: (reply: never) => void) {
  const { VITE_BRIDGE_OBJECT: object, VITE_BRIDGE_CALLBACK: register } = import.meta.env
  const bridge = (window as unknown as Record<string, BridgeObject | undefined>)[object]
  bridge?.invoke(space, name, { callback: callback && bridge[register](callback), params })
}

type Maker<Params, Reply> = (name: string) => NativeMethod<Params, Reply>

/** `Params` is what the method takes, `Data` what `data` of its reply holds, `More` members beside `data`. */
const method =
  <Params = object | void, Data = unknown, More = unknown>(): Maker<Params, BridgeReply<Data> & More> =>
  (name) =>
  (params, callback) =>
    invoke('system', name, params ?? {}, callback)

/** Gets a deadline. Never for what waits for the user, nor for a hand-over, which may still take place. */
const timed =
  <Params, Reply>(make: Maker<Params, Reply>, deadline = 3000): Maker<Params, Reply> =>
  (name) =>
    Object.assign(make(name), { deadline })

/** Only asks the phone what it knows. */
const read = <Params = object | void, Data = unknown>(deadline?: number) =>
  timed(method<Params, Data>(), deadline)

/** For reads that need a satellite or the network. */
const SLOW = 15000

/** Not even sent outside the native app. */
const onlyInApp =
  <Params, Data = unknown>(): Maker<Params, BridgeReply<Data>> =>
  (name) =>
  (params, callback) => {
    if (window.trv_app) invoke('system', name, params, callback)
  }

/** Opens a native page, which insists on a reply handler. */
const nativePage =
  <Params = object | void>(): Maker<Params, BridgeReply> =>
  (name) =>
  (params, callback = () => {}) =>
    invoke('system', name, params ?? {}, callback)

function named<Table extends object>(table: Table) {
  return Object.fromEntries(Object.entries(table).map(([name, make]) => [name, make(name)])) as {
    [Name in keyof Table]: Table[Name] extends (name: string) => infer Method ? Method : never
  }
}

type Flag = '0' | '1'

export interface PlateScan {
  plateNumber: string
  /** The photo as Base64. */
  pic?: string
  /** The cut-out plate. */
  image?: string
  /** Upload path of the photo. */
  path?: string
  angle?: number | string
}

export interface PickPhotoParams {
  /** "0" album, "1" phone camera, "3" and "4" site camera at entry and exit, 5 site camera without asking, "6" loading photo */
  source: string | number
  max?: number
  watermarkContent?: string
  projectId?: Id
  /** "1": the page draws the watermark and uploads the photo later. */
  notUploadnow?: Flag
}

export interface PickedAddress {
  province?: string
  city?: string
  area?: string
  township?: string
  city_path?: string
  address?: string
  longitude?: number | string
  latitude?: number | string
}

export interface LocationInfo {
  province?: string
  city?: string
  district?: string
  street?: string
  number?: string
  latitude: number
  longitude: number
}

export interface Printer {
  state: number
  name?: string
}

export interface NativeUser {
  token?: string
  id?: number
  mobile?: string
  username?: string
  avatar?: string
  roles?: number[] | string
  trail_switch?: number
}

export interface HeldPage<Row> {
  page: number
  list: Row[]
}

/** Records that the native app stores, uploads or prints as they are. */
type Whole = object

/** Every native method. A new one is one line: its name, what it takes, what it answers. */
export const jsbridge = named({
  // Key-value store
  saveData: timed(onlyInApp<{ key: string; value: string }>()),
  getData: timed(onlyInApp<{ key: string }, { value?: unknown }>()),
  removeData: timed(method<{ key: string }>()),

  // Camera, scans and photos
  ScanPlate: method<{ projectName?: string; notUploadnow?: Flag }, PlateScan>(),
  ScanQrCode: method<
    { nativeUrl?: number; type?: string },
    { content?: string; serialNumber?: string; batchNumber?: string; indexNumber?: string },
    { code?: number }
  >(),
  pickPhoto: method<PickPhotoParams, unknown, { path?: string }>(),
  uploadPic: method<{ userId: Id; pic: string; path: string }>(),
  drawWatermark: method<{ save: Flag; watermarksData: { ossPic: string; watermarks: unknown }[] }>(),
  getPic: read<{ path: string }, { pic?: string; path?: string }>(),
  downloadBase64: read<{ url: string }, { base64?: string }>(SLOW),

  // Speech
  speak: method<{ speakContent: string }>(),
  recordingText: method<{ index: 0 | 1 }>(),

  // Printer
  Print: method<Whole>(),
  NewPrint: method<{ data: { newdata: object[] }[] }>(),
  getBluetoothState: read<void, Printer>(),
  openBluetooth: method<void, Printer>(),

  // Position
  GetLocation: read<void, { latitude: number; longitude: number }>(SLOW),
  GetLocationInfo: read<void, LocationInfo>(SLOW),
  selectAddress: method<{ title: string } | void, PickedAddress[]>(),
  isGranted: read<{ permissionId: 0 }>(),

  // User, app and navigation
  GetApplyTokenInfo: read<object | void, NativeUser>(),
  needLogin: method(),
  getVersion: read<object | void, AppInfo>(),
  LoadingCompleted: method(),
  UMStatistics: method<{ eventID: string; map: object }>(),
  showTabBar: method<{ flag: Flag }>(),
  chageStatusBarColor: method<{ 2: { r: number; g: number; b: number; a: number } }>(),
  isBack: method<{ flag: boolean }>(),
  gohome: method(),
  finish: method(),
  openNewWebview: nativePage<{ url: string }>(),
  about: nativePage(),
  device: nativePage(),
  loginDevice: nativePage(),
  BackToMember: method<{ ispresent: '1' }>(),
  openurl: method<{ url: string }>(),
  call: method<{ mobile: string }>(),
  GetStaffList: method<{ flag: 1 }, { mobile?: string; name?: string }[]>(),
  showShareMenu: method<{ title: string; content: string; target_url: string }>(),

  // Files
  sendFileToWX: method<{ title: string; description: string; fileExtension: string; fileData: string }>(),
  sendFile: method<{ fileData: string; title: string; description: string }>(),

  // Site orders held on the phone
  inOrder: method<Whole>(),
  outOrder: method<Whole, Record<string, unknown>>(),
  queryOrderStatus: read<
    { plateNumber: string; projectId: Id },
    { index?: Id; orderInfo?: { createTime?: string; inWeight?: Id } & Record<string, unknown> }
  >(),
  queryLXDOrderOnly: read<{ projectId: Id; plateNumber: string; timeout: number }, { finishTime?: string }>(),
  carCount: read<
    { projectId: string },
    { in_img_path?: string; out_img_path?: string; extra_img_paths?: string }[]
  >(),
  carCountInfo: read<
    { projectId: Id; plate?: string; startTime?: string; endTime?: string },
    Record<string, unknown>[]
  >(),
  carCountByPage: read<{ projectId: string; page: number; pageSize: 10 }, HeldPage<HeldTruck>>(),
  carCountInfoFromSn: read<{ sn: string }, NativeSiteOrder>(),
  rePrintBySn: method<{ sn: string; config: object; type: 1 }>(),
  modifyOrder: method<Whole>(),
  getOrderHistory: read<{ order_sn: string }, Record<string, unknown>[]>(),
  updateLXDIsUpload: method<{ order_sn: string }>(),
  saveCount: method<{ data: string }>(),

  // Devices of the site
  cameraOpen: method<{ projectId: Id }>(),
  WT_isConnectCamera: read<object | void, Id>(),
  Scan_Simulation: method<{ projectId: Id }>(),
  deleteCameraData: method<{ id: number }>(),
  WagonConnect: method<{ type: 0 | 5 | 6; projectID?: Id }>(),
  getConfigServer: method<{ projectID: Id; configServers: string }>(),
  openRoadgate: method<{ projectID: Id }>(),
  closeRoadgate: method<{ projectID: Id }>(),

  // Material-yard orders held on the phone
  sgInOrder: method<Whole, Record<string, unknown>>(),
  sgOutOrder: method<Whole, Record<string, unknown>>(),
  sgInSupplyInfo: method<Whole, Record<string, unknown>>(),
  sgOutSupplyInfo: method<Whole, Record<string, unknown>>(),
  GetSupplyList: read<void, { type: Id; date: string; ID: Id; isUpload: Id }[]>(),
  GetSupplybyid: read<{ id: Id }, string>(),
  updateSupplyByid: method<{ id: Id; data: string }, string>(),

  // Loading orders of an excavator held on the phone
  uploadDiggerOrder: method<Whole>(),
  GetDiggerList: timed(onlyInApp<{ diggerId: number; projectId: number }, Record<string, unknown>[]>()),
  DiggerNumber: read<{ diggerId: string; userId: string }, unknown[]>(),
  DiggerDetailCount: read<
    { diggerId: string; userId: string; page: number; pageSize: number },
    HeldPage<Record<string, unknown>>
  >(),
  opencamera: method<
    {
      projectId: Id
      diggerId: Id
      type: 'add'
      diggerOrderSn: string
      plateNumber: string
      manual?: Id
      digger_user?: unknown
      inImg?: string
    },
    { plateNumber?: string; create_time?: string }
  >(),
  upload: method(),
})

export const succeeded = (reply: { status: number | string } | null | undefined) => is(reply?.status, 0)

const noAnswer: BridgeReply = { status: 'no answer', errmsg: '手机没有响应，请重试', data: undefined }

/** The deadline has passed. That is a failure, and says nothing about what the phone holds. */
export const isUnanswered = (reply: unknown) => reply === noAnswer

/**
 * The reply as a promise. Outside the native app, where none would ever come, it is null at once.
 * A reply that misses the method's deadline goes to `onLate`.
 */
export function ask<Params, Reply>(
  method: NativeMethod<Params, Reply>,
  params: Params,
  onLate?: (reply: Reply) => void,
) {
  return new Promise<Reply | null>((resolve) => {
    if (!window.trv_app) return resolve(null)
    let take: typeof onLate = resolve
    function giveUp() {
      take = onLate
      resolve(noAnswer as Reply)
    }
    const timer = method.deadline && setTimeout(giveUp, method.deadline)
    method(params, (reply) => {
      clearTimeout(timer)
      take?.(reply)
    })
  })
}

/** For a read that can't be done without: asks again at each deadline, and takes whichever answer comes first. */
export function insist<Params, Reply>(method: NativeMethod<Params, Reply>, params: Params, tries = 3) {
  return new Promise<Reply | null>((resolve, reject) => {
    let isAnswered = false
    function take(reply: Reply | null) {
      isAnswered = true
      resolve(reply)
    }
    async function askOn() {
      let reply = await ask(method, params, take)
      while (isUnanswered(reply) && !isAnswered && --tries) reply = await ask(method, params, take)
      take(reply)
    }
    askOn().catch(reject)
  })
}

/** One native call that rejects unless the phone answers "0". Outside the app it settles only with `isPC`. */
export function invokeNative<Data = unknown>({
  url,
  params = {},
  sysType = 'system',
  timeout = 6000,
  isPC = false,
  active = false,
}: {
  url: string
  params?: object
  sysType?: string
  timeout?: number
  isPC?: boolean
  /** Give up after `timeout`. */
  active?: boolean
}) {
  return new Promise<BridgeReply<Data>>((resolve, reject) => {
    if (!window.trv_app) {
      if (isPC) resolve({ status: 'pc', errmsg: 'pc端请求', data: undefined as Data })
      return
    }
    const timer = active
      ? setTimeout(() => reject({ status: 500, errmsg: '接口超时', data: params }), timeout)
      : undefined
    invoke(sysType, url, params, (reply: BridgeReply<Data>) => {
      clearTimeout(timer)
      if (reply.status === '0') resolve(reply)
      else reject(reply)
    })
  })
}

/** The plate scan as a promise: resolves only for the phone's "0". */
export const scanPlateAsync = (params: { projectName?: string; notUploadnow?: Flag } = {}) =>
  invokeNative<PlateScan>({ url: 'ScanPlate', params })
