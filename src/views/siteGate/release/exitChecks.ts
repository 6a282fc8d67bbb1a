import type { ReleaseOrder } from '@/store/order/releaseOrder'
import { lacksPlace } from '@/store/order/choices'
import type { SelectedSite } from '@/store/project/siteConfig'
import { is, isOn, toNumber, type Id } from '@/utils/loose'
import { isLoadingLinked } from '@/components/releaseForm/loadings/isLoadingLinked'
import { needsHopperPhoto } from './exitFields'

export interface Release {
  order: ReleaseOrder
  site: SelectedSite
  customContents: unknown[]
  fleets: unknown[]
}

/** What can hold up a release. */
interface Check {
  message: string
  /** The field to fill in; without one the user is to take a photo. */
  anchor?: string
  fails(release: Release): boolean
  /** What the site offers for the field. */
  offered?(release: Release): unknown[] | undefined
}

/** An absent id means that the site has switched the field off, so it isn't required. */
const isUnchosen = (id?: Id | null) => id !== undefined && id !== null && toNumber(id, 0) <= 0

const isMeasuredBy = ({ order }: Release, unit: number) =>
  isOn(window.AppBaseConfig.isNewCarSize) && is(order.unitType, unit)

const hopperPhoto: Check = {
  message: '请添加车斗图片',
  fails: ({ order, site }) => needsHopperPhoto(site.projectConfig) && !order.extraImgPath.length,
}

const digger: Check = {
  message: '请选择挖机',
  anchor: 'diggerBox',
  fails: ({ order, site: { projectConfig } }) =>
    isOn(projectConfig.in_out.isDigger) &&
    !isLoadingLinked(projectConfig.in_out) &&
    isUnchosen(order.diggerId),
  offered: ({ site }) => site.managerDiggerList,
}

const hopper: Check = {
  message: '请先选择或输入有效的车斗大小',
  anchor: 'carhopperSize',
  fails: (release) => isMeasuredBy(release, 1) && toNumber(release.order.carhopper, 0) < 1,
}

const weight: Check = {
  message: '请输入进出场车重！',
  anchor: 'carhopperSize',
  // The entry weight may be a known tare: with it alone the empty truck would be paid.
  fails: (release) => isMeasuredBy(release, 2) && !toNumber(release.order.out_weight, 0),
}

const anyMuckType: Check = {
  message: '请先选择土类型',
  anchor: 'muck',
  fails: ({ order }) => isUnchosen(order.mucktypeId),
  offered: ({ site }) => site.muckTypeList,
}
const muckType: Check = {
  ...anyMuckType,
  fails: (release) => is(release.site.projectConfig.in_out.soil_type, 1) && anyMuckType.fails(release),
}

const signature: Check = {
  message: '请完成负责人签名',
  anchor: 'signature',
  fails: ({ order, site }) => is(site.projectConfig.in_out.orderSignature, 1) && !order.manageSign,
}

const customContent: Check = {
  message: '请先选择自定义内容',
  anchor: 'ScanOutDiyContent',
  fails: ({ order, site, customContents }) =>
    is(site.projectConfig.in_out.diyContentSwitch, 1) &&
    customContents.length > 0 &&
    isUnchosen(order.customizedId),
}

const anyPlace: Check = {
  message: '请选择倒土方式',
  anchor: 'place',
  fails: ({ order }) => lacksPlace(order),
  offered: ({ site }) => site.muckPlaceList,
}
const place: Check = {
  ...anyPlace,
  fails: (release) => is(release.site.projectConfig.in_out.slag_type, 1) && anyPlace.fails(release),
}
const placeOfSite: Check = {
  message: '请选择倒土方式',
  anchor: 'place',
  fails: ({ order, site }) => isOn(site.projectConfig.in_out.SelfDump) && isUnchosen(order.muckplaceId),
}

const fleet: Check = {
  message: '请选择车队名称',
  anchor: 'motorcade',
  fails: ({ order, site }) => !is(site.projectConfig.in_out.car_company, 0) && isUnchosen(order.carCompanyId),
  offered: ({ fleets }) => fleets,
}

const manualChecks = [
  hopperPhoto,
  digger,
  hopper,
  weight,
  muckType,
  signature,
  customContent,
  place,
  placeOfSite,
  fleet,
]
/** Without a gatekeeper nobody signs or takes photos. */
const automaticChecks = [hopper, weight, anyMuckType, customContent, anyPlace, digger]

/** The first reason that blocks the release. `isUnconfigured`: the site has nothing to choose from. */
export function findObstacle(release: Release, isAutomatic: boolean) {
  const check = (isAutomatic ? automaticChecks : manualChecks).find(({ fails }) => fails(release))
  if (!check) return
  const isUnconfigured = !isAutomatic && check.offered?.(release)?.length === 0
  return { message: check.message, anchor: check.anchor, isUnconfigured }
}
