import { is } from '@/utils/loose'
import type { HeldTruck } from './order'

/** The one reply to a native call. A phone sends success as the text "0". */
export interface BridgeReply<Data = unknown> {
  status: number | string
  errmsg?: string
  data: Data
}

export type NativeMethod<Params, Reply> = (params: Params, callback?: (reply: Reply) => void) => void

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
  projectId?: number | string
  /** "1": the page draws the watermark and uploads the photo later. */
  notUploadnow?: Flag
}

export interface PickedAddress {
  province?: string
  city?: string
  area?: string
  township?: string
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

type Id = number | string
/** Records that the native app stores, uploads or prints as they are. */
type Whole = object

/** Every native method. A new one is one line: its name, what it takes, what it answers. */
export const jsbridge = named({
  // Key-value store
  saveData: onlyInApp<{ key: string; value: string }>(),
  getData: onlyInApp<{ key: string }, { value?: unknown }>(),
  removeData: method<{ key: string }>(),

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
  getPic: method<{ path: string }, { pic?: string; path?: string }>(),
  downloadBase64: method<{ url: string }, { base64?: string }>(),

  // Speech
  speak: method<{ speakContent: string }>(),
  recordingText: method<{ index: 0 | 1 }>(),

  // Printer
  Print: method<Whole>(),
  NewPrint: method<{ data: { newdata: object[] }[] }>(),
  getBluetoothState: method<void, Printer>(),
  openBluetooth: method<void, Printer>(),

  // Position
  GetLocation: method<void, { latitude: number; longitude: number }>(),
  GetLocationInfo: method<void, LocationInfo>(),
  selectAddress: method<{ title: string } | void, PickedAddress[]>(),
  isGranted: method<{ permissionId: 0 }>(),

  // User, app and navigation
  GetApplyTokenInfo: method<object | void, NativeUser>(),
  needLogin: method(),
  getVersion: method<object | void, AppInfo>(),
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
  queryOrderStatus: method<
    { plateNumber: string; projectId: Id },
    { index?: Id; orderInfo?: { createTime?: string; inWeight?: Id } & Record<string, unknown> }
  >(),
  queryLXDOrderOnly: method<
    { projectId: Id; plateNumber: string; timeout: number },
    { finishTime?: string }
  >(),
  carCount: method<
    { projectId: string },
    { in_img_path?: string; out_img_path?: string; extra_img_paths?: string }[]
  >(),
  carCountInfo: method<
    { projectId: Id; plate?: string; startTime?: string; endTime?: string },
    Record<string, unknown>[]
  >(),
  carCountByPage: method<{ projectId: string; page: number; pageSize: 10 }, HeldPage<HeldTruck>>(),
  carCountInfoFromSn: method<{ sn: string }, Record<string, unknown>>(),
  rePrintBySn: method<{ sn: string; config: object; type: 1 }>(),
  modifyOrder: method<Whole>(),
  getOrderHistory: method<{ order_sn: string }, Record<string, unknown>[]>(),
  updateLXDIsUpload: method<{ order_sn: string }>(),
  saveCount: method<{ data: string }>(),

  // Devices of the site
  cameraOpen: method<{ projectId: Id }>(),
  WT_isConnectCamera: method<object | void, Id>(),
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
  GetSupplyList: method<void, { type: Id; date: string; ID: Id; isUpload: Id }[]>(),
  GetSupplybyid: method<{ id: Id }, string>(),
  updateSupplyByid: method<{ id: Id; data: string }, string>(),

  // Loading orders of an excavator held on the phone
  uploadDiggerOrder: method<Whole>(),
  GetDiggerList: onlyInApp<{ diggerId: number; projectId: number }, Record<string, unknown>[]>(),
  DiggerNumber: method<{ diggerId: string; userId: string }, unknown[]>(),
  DiggerDetailCount: method<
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

/** The reply as a promise. Outside the native app, where none would ever come, it is null at once. */
export function ask<Params, Reply>(method: NativeMethod<Params, Reply>, params: Params) {
  return new Promise<Reply | null>((resolve) => {
    if (window.trv_app) method(params, resolve)
    else resolve(null)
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
