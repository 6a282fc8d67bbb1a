import type { Id } from '@/utils/loose'
import { method, named, nativePage, onlyInApp, read, SLOW, timed } from './bridge/methods'
import { plateScan } from './bridge/plateScan'
import type {
  Flag,
  HeldPage,
  LocationInfo,
  NativeUser,
  PickedAddress,
  PickPhotoParams,
  Printer,
  QrCode,
} from './bridge/records'
import type { HeldTruck, NativeSiteOrder } from './endpoints/order'

export * from './bridge/asking'
export { receivedScanPath } from './bridge/plateScan'
export type { BridgeReply, NativeMethod } from './bridge/methods'
export type * from './bridge/records'

/** Records that the native app stores, uploads or prints as they are. */
type Whole = object

/** Every native method. A new one is one line: its name, what it takes, what it answers. */
export const jsbridge = named({
  // Key-value store
  saveData: timed(onlyInApp<{ key: string; value: string }>()),
  getData: timed(onlyInApp<{ key: string }, { value?: unknown }>()),
  removeData: timed(method<{ key: string }>()),

  // Camera, scans and photos
  ScanPlate: plateScan(),
  ScanQrCode: method<{ nativeUrl?: number; type?: string }, QrCode, { code?: number }>(),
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
