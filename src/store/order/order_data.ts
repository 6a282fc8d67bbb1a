/*
 * Turns the order in the store into the flat records that the native app takes for an exit and an
 * entry. Ids and sizes that the forms hold as texts become numbers, and the site's settings decide
 * which weights and excavator fields are filled. An exit also reads the truck's open entry from
 * localStorage, so forgetEntry must not run before the exit has been formatted.
 */
import type { BuildingProject } from '@/api/endpoints/project'
import type { SiteConfig } from '@/utils/config'
import { is, isOn, toNumber } from '@/utils/loose'
import { makeLocalOrderSn } from '@/utils/orderNumber'
import { randomString } from '@/utils/randomString'
import { timeText } from '@/utils/time'
import type { OrderPhoto, ReleaseOrder } from './releaseOrder'

type Value = number | string | null | undefined
type FollowedPlates = NonNullable<SiteConfig['plateConfigList']>

/**
 * The numbers in snList are keyed by site id, as the store of order numbers keeps them.
 */
interface OrderInHand {
  orderInfo: ReleaseOrder
  snList: Record<string, string>
}

interface Site {
  Selected: Pick<BuildingProject, 'dumper_company'> & { projectConfig: SiteConfig }
  plateConfigList: FollowedPlates
  deviant: number
}

/** JSON has no NaN, so an absent or non-numeric value is sent as null. */
const decimal = (value: Value) => {
  const number = toNumber(value, NaN)
  return Number.isNaN(number) ? null : number
}
const integer = (value: Value) => {
  const number = decimal(value)
  // Null and 0 pass through as they are; Math.trunc alone would turn null into 0, and "absent"
  // would be lost. "5.9" gives 5.
  return number && Math.trunc(number)
}

/**
 * A photo without a path is dropped, because the empty array vanishes in flatMap.
 */
const pathsOf = (photos: OrderPhoto[]) => photos.flatMap(({ path }) => path || [])

/** The truck's open entry at the site, noted while the gate decides between entry and exit. */
const entryKeys = { time: 'tempCreateTime', source: 'tempMuckplace' }

/**
 * What is left here would be sent with the next exit, as the entry time and source of another
 * truck.
 */
export function forgetEntry() {
  for (const key of Object.values(entryKeys)) localStorage.removeItem(key)
}

/** Whether the truck is followed to the place where it unloads. */
export const isFollowedPlate = ({ plateConfig, plateList }: FollowedPlates, plate: string) =>
  is(plateConfig, 1) && (!plateList?.length || plateList.includes(plate))

/**
 * With isNewCarSize an order has either a hopper size or weights, unless show_weight asks for
 * both: 18 m³ with 12.1 and 30 tons is sent as 18, 0 and 0. Without isNewCarSize the three values
 * are sent as they stand.
 */
function weights(order: ReleaseOrder, settings: SiteConfig['in_out']) {
  const { isNewCarSize } = window.AppBaseConfig
  const isByWeight = is(order.unitType, 2)
  const isWeighed = !isNewCarSize || isByWeight || is(settings.show_weight, 1)
  return {
    carhopper: isNewCarSize && isByWeight ? 0 : decimal(order.carhopper),
    inWeight: isWeighed ? toNumber(order.in_weight, 0) : 0,
    outWeight: isWeighed ? toNumber(order.out_weight, 0) : 0,
  }
}

function abnormalities(order: ReleaseOrder, kilometresFromSite: number) {
  // NaN fails both comparisons below, so a scan without an angle is not marked, while an angle of
  // 0 is. With 0 as the fallback, a missing angle would be marked too.
  const angle = toNumber(order.angle, NaN)
  const found = [
    { code: '2', remark: '可能上错工地', isFound: kilometresFromSite > 2 },
    { code: '3', remark: '扫描车牌可能存在异常', isFound: angle >= 0 && angle <= 40 },
    { code: '0', remark: order.shortTimeTitle, isFound: order.isShortTime },
  ].filter(({ isFound }) => isFound)
  // An empty object adds no members when it is spread, so an ordinary exit has no normal at all.
  // At 2.1 kilometres and an angle of 40, normal is "2,3" and the remarks follow in the same
  // order.
  if (!found.length) return {}
  return {
    normal: found.map(({ code }) => code).join(),
    abnormalRemark: found.map(({ remark }) => remark),
  }
}

/**
 * Where the site manages its excavators, the order's own excavator is blanked and the loading
 * order stands for it. A bindType of 0 with loading order 9 is sent as 2, meaning chosen among
 * several; without a loading order it stays 0.
 */
function excavator(order: ReleaseOrder, settings: SiteConfig['in_out']) {
  // These sites manage their excavators through loading orders.
  const isManaged = is(settings.diggerManage, 1)
  const loadingId = integer(order.loadingId) || 0
  const diggerLoadingId = integer(order.diggerLoadingId) || 0
  return {
    diggerName: isManaged ? '' : order.diggerName,
    diggerId: isManaged ? 0 : integer(order.diggerId) || 0,
    loadingId,
    diggerLoadingId,
    bindType: integer(order.bindType) || (diggerLoadingId ? 2 : 0),
    extra_digger_info: isManaged && loadingId > 0 ? JSON.stringify(order.extra_digger_info) : undefined,
  }
}

/** The exit of a truck, as the native app stores and uploads it. */
export function format_Out_Order({ orderInfo: order, snList }: OrderInHand, site: Site) {
  const { projectConfig, dumper_company } = site.Selected
  const { muckplace_related } = order
  const hasPlaceDetails = Object.keys(muckplace_related ?? {}).length > 0
  // The day shift is 0, so a missing shift needs a value of its own: ?? keeps the 0, and −1 leaves
  // workType out further down.
  const workType = integer(order.workType) ?? -1

  // Members set to undefined vanish when the record becomes JSON, which is how optional ones are
  // left out. Without a fetched number for the site, or with an emptied one, the phone makes its
  // own.
  return {
    index: 1,
    amount: 0,
    ignoreNormal: 1,
    printCount: integer(projectConfig.print.printCount),
    orderSn: snList[order.projectId] || makeLocalOrderSn(order.projectId),
    projectId: integer(order.projectId),
    projectTitle: order.projectTitle,
    manageOutId: integer(order.userId),
    manageOutName: order.username,
    dumper_company: dumper_company?.title ?? '',
    finishTime: timeText(),
    workType: workType >= 0 ? String(workType) : undefined,
    tempCreateTime: localStorage.getItem(entryKeys.time) ?? '',
    in_muckplace: localStorage.getItem(entryKeys.source) ?? '',

    plateNumber: order.plateNumber,
    driverId: integer(order.driverId),
    driverName: order.driverName,
    driverMobile: order.driverMobile,
    captainId: integer(order.captainId),
    captainName: order.captainName,
    carRemark: order.carRemark,
    carCompanyId: integer(order.carCompanyId),
    carCompany: order.carCompanyTitle,

    sizeType: integer(order.unitType),
    ...weights(order, projectConfig.in_out),
    outHopperStatus: integer(order.carhopperstatus),
    mucktype: order.mucktype,
    mucktypeId: integer(order.mucktypeId),
    isAssign: integer(order.isAssign),
    muckplace: order.muckplace,
    muckplaceId: integer(order.muckplaceId),
    customizedId: integer(order.customizedId),
    customizedTitle: order.customizedTitle,
    price: String(order.price ?? ''),
    orderRemark: String(order.remark ?? '').trim(),

    ...excavator(order, projectConfig.in_out),
    diggerLoadingInfo: JSON.stringify({
      ...order.diggerLoadingInfo,
      ...(hasPlaceDetails && { muckplace_related }),
    }),
    unloadingOff: isFollowedPlate(site.plateConfigList, order.plateNumber) ? 1 : undefined,

    outImg: order.path,
    extraImg: pathsOf(order.extraImgPath),
    sceneImg: pathsOf(order.sceneImg),
    imgPaths: order.manageSign ? { manageSign: order.manageSign } : undefined,
    ...abnormalities(order, site.deviant),
  }
}

/** The entry of a truck, for the native app or, when it refuses, for the server. */
export function format_In_Order({ orderInfo: order }: Pick<OrderInHand, 'orderInfo'>) {
  const { in_mucktype, in_mucktypeId, in_muckplace, in_muckplaceId, in_isAssign } = order
  // If a part is missing, this is a falsy value instead of an object, and spreading it adds
  // nothing.
  const muck = in_mucktype &&
    isOn(in_mucktypeId) && { mucktype: in_mucktype, mucktypeId: integer(in_mucktypeId) }
  // An in_isAssign of 0 drops the source as a whole, name and id included.
  const source = in_muckplace &&
    isOn(in_muckplaceId) &&
    in_isAssign && { muckplace: in_muckplace, muckplaceId: integer(in_muckplaceId), isAssign: in_isAssign }

  // The zeros for mucktypeId and isAssign must stand before the two spreads; after them they would
  // wipe out what the truck brings.
  return {
    index: 0,
    orderSn: randomString(8),
    projectId: integer(order.projectId),
    projectTitle: order.projectTitle,
    manageInId: integer(order.userId),
    manageInName: order.username,
    userId: integer(order.userId),
    createTime: timeText(),

    carId: 0,
    plateNumber: order.plateNumber,
    driverId: 0,
    driverName: order.driverName,
    driverMobile: order.driverMobile,
    captainId: order.captainId,

    inWeight: toNumber(order.in_weight, 0),
    inHopperStatus: integer(order.carhopperstatus),
    mucktypeId: 0,
    isAssign: 0,
    ...muck,
    ...source,

    inImg: order.path,
    extraImg: pathsOf(order.extraImgPath),
  }
}
