import type { PlateScan } from '@/api/jsbridge'
import type { DiggerLoading } from '@/api/endpoints/order'
import { makeUploadPath, uploadNativeImage } from '@/api/upload'
import { toNumber, type Id } from '@/utils/loose'
import type { ChoiceName, Filler } from './choices'

/** A photo as the page shows it, and where it is stored. */
export interface OrderPhoto {
  url: string
  isImage?: boolean
  path?: string
}

export interface PlaceDetails {
  type?: Id
  create_site?: Id
  address?: string
}

/** What an order tells about the loading order of its excavator. */
export type LinkedLoading = Pick<
  DiggerLoading,
  'digger_related' | 'img_url' | 'path_url' | 'driver_related' | 'digger_loading_number' | 'create_time'
>

/** What an order holds of its loading, at sites that manage their excavators themselves. */
export interface LoadingDetails {
  diggerNumber: string
  diggerDriver: string
  diggerDriverMobile: string
  loadingImg: string
}

/**
 * The one order that is being released or modified. An absent field is not asked for at this site; an id
 * of 0 or an empty text is still to be chosen.
 *
 * An order has two more shapes. `format_Out_Order` makes the phone's out of this one. From that the server makes
 * its own, the `SiteOrder`; `recordOfOrder` turns it into this one again.
 */
export interface ReleaseOrder {
  /** 0 exit, 1 entry */
  type?: 0 | 1
  projectId: Id
  projectTitle: string
  /** Who releases the truck. */
  userId: Id
  username: string

  plateNumber: string
  /** The photo of the scan, and where it is stored. */
  scan_plant_pic?: string
  path: string
  /** The cut-out plate. */
  image?: string
  angle?: Id
  /** The shift chosen at going to work: 0 day, 1 night */
  workType?: Id

  carCompanyId?: Id
  carCompanyTitle?: string
  driverId?: Id
  driverName?: string
  driverMobile?: string
  /** The truck's owner. */
  captainId: Id
  captainName: string
  carRemark: string

  /** 1 by volume, 2 by weight */
  unitType: number
  /** Cubic metres. */
  carhopper: Id
  /** 0 not given; at entry 1 empty, 2 with residue; at exit 1 level, 2 not full */
  carhopperstatus: Id
  /** Tons, empty when not weighed. */
  in_weight: Id
  out_weight: Id

  mucktype?: string
  mucktypeId?: Id
  /** 1 a dumping place of the site, 0 the driver's own choice ("自倒"), -1 not chosen */
  isAssign?: Id
  /** The order's dumping place has been deleted: it needs another, or a tap on "自倒". */
  hasLostPlace?: boolean
  muckplace?: string
  muckplaceId?: Id
  muckplace_related?: PlaceDetails
  customizedId?: Id
  customizedTitle?: string

  /** What an entering truck brings, and from where. */
  in_mucktype?: string
  in_mucktypeId?: Id
  in_isAssign?: 0 | 1
  in_muckplace?: string
  in_muckplaceId?: Id

  diggerId?: Id
  diggerName?: string
  diggerLoadingId?: Id
  /** 1: the only loading order of this plate; 0: chosen among several */
  bindType?: Id
  diggerLoadingInfo: LinkedLoading
  /** Sites that manage their excavators themselves link this loading order instead. */
  loadingId?: Id
  loadingImgList?: unknown[]
  extra_digger_info?: LoadingDetails

  /** Photos of the hopper. */
  extraImgPath: OrderPhoto[]
  /** Photos on the site. */
  sceneImg: OrderPhoto[]
  /** The signature of the person in charge: its path, the picture, and a small one for the ticket. */
  manageSign?: string
  manageSignPath?: OrderPhoto[]
  minmanageSign?: string
  remark: string
  price?: Id

  /** The price by the site's table: another one was typed. */
  listPrice?: number
  /** Who has made each choice. */
  filledBy?: Partial<Record<ChoiceName, Filler>>

  isShortTime: boolean
  shortTimeTitle: string
  lastReleaseTime: string

  /** Set while a released order is modified. */
  orderId?: Id
  modify_order_finishTime?: string
  /** 1: the phone still holds the order. */
  type_system?: Id
  loadingSn?: string
  modify_remark?: string
  modifyImgPath?: OrderPhoto[]
}

/** Whether the record is that of an order which is being modified. */
export const isReleased = ({ orderId, type_system }: ReleaseOrder) => Boolean(orderId || type_system)

export const zeroRecord = (): ReleaseOrder => ({
  projectId: 0,
  projectTitle: '',
  userId: 0,
  username: '',
  plateNumber: '',
  path: '',
  carCompanyId: 0,
  carCompanyTitle: '',
  driverId: 0,
  driverName: '',
  driverMobile: '',
  captainId: 0,
  captainName: '',
  carRemark: '',
  unitType: 1,
  carhopper: 0,
  carhopperstatus: 0,
  in_weight: '',
  out_weight: '',
  mucktype: '',
  mucktypeId: 0,
  isAssign: 0,
  muckplace: '',
  muckplaceId: 0,
  customizedId: '',
  customizedTitle: '',
  diggerId: 0,
  diggerName: '',
  diggerLoadingInfo: {},
  extraImgPath: [],
  sceneImg: [],
  remark: '',
  price: 0,
  isShortTime: false,
  shortTimeTitle: '',
  lastReleaseTime: '',
})

interface Surroundings {
  site: { id: Id; title: string }
  user: { id: Id; name: string }
  workType?: string
}

/** Where the scan's photo is stored. The phone uploads only one that it has given a path. */
function photoPath({ path, pic }: PlateScan, userId: Id) {
  if (path) return path
  return pic ? uploadNativeImage(userId, pic, makeUploadPath()) : makeUploadPath()
}

export const recordOfScan = (scan: PlateScan, { site, user, workType }: Surroundings): ReleaseOrder => ({
  ...zeroRecord(),
  projectId: site.id,
  projectTitle: site.title,
  userId: user.id,
  username: user.name,
  plateNumber: scan.plateNumber,
  scan_plant_pic: scan.pic,
  path: photoPath(scan, user.id),
  image: scan.image,
  angle: scan.angle,
  workType,
})

/** "18.00" → "18", as hopper sizes stand in price tables and lists. */
export const plainNumber = (value: Id | undefined) => String(toNumber(value, 0))
