/*
 * Builds the steps of a truck's trip, from entry through loading and exit to the unloading.
 * `orderSteps` decides which steps apply and in what order; the functions above it each fill one
 * step or work out a part of it. A loading can be recorded in two places, so its values are taken
 * from whichever record has them. Missing names read "-", while optional lines stay falsy in
 * `lines`.
 */
import type { DriverUnloading } from '@/api/endpoints/common'
import type { DiggerLoading, NativeSiteOrder, SiteOrder } from '@/api/endpoints/order'
import { pathsOf } from '@/components/orders/pictures/pictures'
import { dumpWay, loadingInfoOf } from '@/components/orders/siteOrder'
import { getDistance } from '@/utils/format'
import { parseJson } from '@/utils/json'
import { is, isOn } from '@/utils/loose'
import { isEntryOnly } from './orderFacts'
import type { Step } from './step'

/**
 * `morePictures` is handed in because the held list keeps its additional photos in another field.
 */
export const entryStep = (order: SiteOrder, morePictures?: string[]): Step => ({
  badge: '进',
  title: '进场放行',
  time: order.create_time,
  lines: [
    `放行人：${order.manage_in_name || '-'}`,
    `进场来源：${order.in_muckplace || '-'}`,
    `进场土类型：${order.in_mucktype || '-'}`,
  ],
  pictures: pathsOf(order.in_img_path, morePictures),
})

/** Both records of a loading; either may be absent, and what one lacks the other may have. */
const loadingsOf = (order: SiteOrder): DiggerLoading[] => [
  loadingInfoOf(order) ?? {},
  order.digger_loading ?? {},
]

/**
 * The first non-empty value wins: the number in the loading info, then in the linked loading, then
 * the digger's name in `ext_related`, then the name on the order.
 */
export function diggerOf(order: NativeSiteOrder) {
  const [info, linked] = loadingsOf(order)
  const chosen = order.ext_related?.digger_list?.digger_name || order.digger_name
  return info.digger_related?.number || linked.digger_related?.number || chosen
}

function loadingPictures(order: SiteOrder) {
  const [info, linked] = loadingsOf(order)
  // The linked record is asked first, and an empty list counts as none. If its `path_url` can't be
  // parsed, the fallback `{}` has no lists and the other record is tried.
  const list = (name: 'diggerIn' | 'weightometerUrl') =>
    [linked, info]
      .map(({ path_url }) => pathsOf(parseJson<Record<string, string[]>>(path_url, {})[name]))
      .find((paths) => paths.length)
  // A single `img_url` stands in only when neither record lists `diggerIn` photos. The weighbridge
  // photos come last in any case.
  return pathsOf(list('diggerIn') ?? (linked.img_url || info.img_url), list('weightometerUrl'))
}

export function loadingStep(order: NativeSiteOrder): Step {
  const [info, linked] = loadingsOf(order)
  const digger = diggerOf(order)
  // Plate and car type prefer the linked record, whereas time and driver prefer the loading info.
  // Neither record has to exist: the step is then made with "-" for the driver.
  const plate = linked.car_plate_number || info.car_plate_number
  const carType = linked.car_type_related?.title || info.car_type_related?.title
  return {
    badge: '装',
    title: digger ? `挖机装车 （${digger}） ` : '挖机装车',
    time: info.create_time || linked.create_time,
    lines: [
      `挖机司机：${info.driver_related?.username || linked.driver_related?.username || '-'}`,
      plate && `输入车牌：${plate}`,
      carType && `车型：${carType}`,
    ],
    pictures: loadingPictures(order),
  }
}

export function exitStep(order: SiteOrder, morePictures?: string[]): Step {
  const { manager_out, car_company, captain, captain_name } = order
  // The captain is named only if the order has a number and a `captain_name`, though the linked
  // captain's user name is preferred as the text.
  const boss = order.order_sn && captain_name ? `（${captain?.username || captain_name}）` : ''
  return {
    badge: '签',
    title: '出场放行',
    time: order.finish_time,
    lines: [
      `放行人：${(manager_out ? manager_out.username : order.manage_out_name) || '-'}`,
      `出场土类型：${order.mucktype || '-'}`,
      car_company && `车队：${car_company}${boss}`,
    ],
    pictures: pathsOf(order.out_img_path, morePictures, order.scene_img_paths),
  }
}

/** Only a place that was added at the site has an address of its own. */
export const placeAddress = ({ muckplace_related: place }: SiteOrder) =>
  isOn(place?.create_site) ? place?.address || '-' : undefined

/**
 * Gives no state at all if the unloading isn't followed. With `unloading_off` 1 or 2 and no record
 * it reads "运输中", and a record by the driver or the dumping site makes it "已卸土". A dumping site's
 * record is enough by itself.
 */
function progress({ ext_related, order_unloading, muckplace_unloading }: SiteOrder) {
  const isFollowed = is(ext_related?.unloading_off, 1) || is(ext_related?.unloading_off, 2)
  if (isFollowed || muckplace_unloading) return order_unloading || muckplace_unloading ? '已卸土' : '运输中'
}

const destinationStep = (order: SiteOrder): Step => ({
  badge: '卸',
  title: '预计泥尾',
  state: progress(order),
  lines: [`倒土方式：${dumpWay(order)}`],
  place: placeAddress(order),
})

/**
 * The distance comes from the order and not from the report: `is_out_range` "1" with
 * `out_range_distance` "1250" warns "超出围栏1.25km". The report's photos are one comma-separated
 * text, so "a,b" means two paths.
 */
const driverUnloadingStep = (order: SiteOrder, report: DriverUnloading): Step => ({
  title: '司机卸土',
  warning: is(report.is_out_range, 1) ? `超出围栏${getDistance(order.ext_related?.out_range_distance)}` : '',
  time: report.create_time,
  lines: [`泥头车司机：${report.nickname || order.order_unloading?.driver_user?.username || '-'}`],
  place: report.addr || '-',
  pictures: pathsOf(report.img?.split(',')),
})

/**
 * Shows the area within the dumping site as its place, since the site itself is already among the
 * lines.
 */
const placeUnloadingStep = (unloading: NonNullable<SiteOrder['muckplace_unloading']>): Step => ({
  title: '渣土场卸土',
  time: unloading.create_time,
  lines: [
    `卸土人：${unloading.manager_user?.username || '-'}`,
    `渣土场：${unloading.muck_place?.title || '-'}`,
  ],
  place: `卸土区域：${unloading.unloading_area?.place_name || '-'}`,
})

interface Trip {
  /**
   * Switches the entry and the exit to the shared list of additional photos, and hides the loading
   * step of a truck that has only entered.
   */
  isHeldList?: boolean
  /** What the driver has reported of his unloading. */
  report?: DriverUnloading | null
  /** The site wants a loading order for each release. */
  expectsLoading?: boolean
}

/**
 * The order of the array is the order on the card. The exit and the planned destination need a
 * finish time, but the two unloading steps depend on their own records alone.
 */
export function orderSteps(order: NativeSiteOrder, { isHeldList, report, expectsLoading }: Trip = {}) {
  const { in_img_path, finish_time, extra_img_paths: heldExtras, muckplace_unloading } = order
  // Only the loading step gets this placeholder. It appears when there are no pictures, and says
  // that data is lacking if the site expects a loading order.
  const placeholder = expectsLoading
    ? { icon: 'warning-o', text: '缺装车数据', isLacking: true }
    : { icon: 'photo-o', text: '暂无照片' }
  const steps = [
    in_img_path && entryStep(order, isHeldList ? heldExtras : order.in_extra_img_paths),
    !isEntryOnly(order, { isHeldList }) && { ...loadingStep(order), placeholder },
    finish_time && exitStep(order, isHeldList ? heldExtras : order.out_extra_img_paths),
    finish_time && destinationStep(order),
    report && driverUnloadingStep(order, report),
    muckplace_unloading && placeUnloadingStep(muckplace_unloading),
  ]
  // Unmet conditions have left empty texts, false, null or undefined in the array. The type guard
  // tells TypeScript that only steps remain.
  return steps.filter((step): step is Step => !!step)
}
