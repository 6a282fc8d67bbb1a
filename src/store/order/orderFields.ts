/*
 * Writes what the guard enters, and what is found out about a truck, into `orderInfo`, the record
 * of the order in hand. Plain fields are assigned by functions that `set` and `add` make; several
 * choices go through `fillIn`, which is also told who made them. The functions reach the record
 * through `this`, so they work only as members of the order store. Nothing is sent or saved here,
 * but a changed weight can set off a new price.
 */
import type { TruckDriver } from '@/api/endpoints/order'
import { is, toNumber, type Id } from '@/utils/loose'
import { fillIn, type Filler } from './choices'
import type { LinkedLoading, LoadingDetails, OrderPhoto, PlaceDetails, ReleaseOrder } from './releaseOrder'

interface Choice {
  id: Id
  title: string
}

/** A loading order that the site's excavators made themselves. */
interface SiteLoading {
  id: Id
  urlList?: unknown[]
  img_url?: string
  digger_related?: { number?: string }
  driver_related?: { username?: string; mobile?: string }
}

/**
 * `orderInfo` is looked up at the moment of each call. A late answer would therefore land in the
 * next truck's order, unless its caller checks first that the truck is still the same.
 */
interface InHand {
  orderInfo: ReleaseOrder
}

/**
 * Returns an ordinary function, since an arrow function couldn't take the store as its `this`.
 */
const set = <Field extends keyof ReleaseOrder>(field: Field) =>
  function (this: InHand, value: ReleaseOrder[Field]) {
    this.orderInfo[field] = value
  }

const add = (list: 'extraImgPath' | 'sceneImg' | 'modifyImgPath') =>
  function (this: InHand, photo: OrderPhoto) {
    // Builds a new list: the old one may be absent, and whoever still holds it doesn't see it
    // change.
    this.orderInfo[list] = [...(this.orderInfo[list] ?? []), photo]
  }

/** The price of a load in tons follows its weights, whoever changes them. */
function setWeight(
  this: InHand & { priceUnlessTyped(): void },
  { type, data }: { type: 'in' | 'out'; data?: Id },
) {
  const { orderInfo } = this
  const field = type === 'in' ? 'in_weight' : 'out_weight'
  // Read before the field is overwritten. Weights are compared as numbers, so replacing '12.5' by
  // 12.5 doesn't set off a new price.
  const before = toNumber(orderInfo[field], 0)
  // A weight of 0 is stored as an empty text, just like a missing one.
  orderInfo[field] = data || ''
  if (is(orderInfo.unitType, 2) && toNumber(data, 0) !== before) this.priceUnlessTyped()
}

function setHopper(this: InHand, size: Id, by: Filler = 'guard') {
  return fillIn(this.orderInfo, 'carhopper', by, { id: size })
}

/** Sets only the title: with "自倒" the id of the previously chosen place stays. */
function setPlaceTitle(this: InHand, title: string) {
  // With "自倒" the former title stays in `muckplace` too, so that field alone doesn't tell where
  // the load goes: `isAssign` has to be read with it.
  this.orderInfo.isAssign = title === '自倒' ? 0 : 1
  if (title !== '自倒') this.orderInfo.muckplace = title
}

/**
 * Copies only the listed fields, so anything else in the reply stays out of the order. A missing
 * or empty driver name becomes '-'.
 */
const linkedLoading = (loading: LinkedLoading): LinkedLoading => ({
  digger_related: { number: loading.digger_related?.number },
  img_url: loading.img_url,
  path_url: loading.path_url,
  driver_related: { username: loading.driver_related?.username || '-' },
  digger_loading_number: loading.digger_loading_number,
  create_time: loading.create_time,
})

/**
 * Missing details become empty texts, so that each field can be shown or sent without a check.
 */
const loadingDetails = ({ digger_related, driver_related, img_url }: SiteLoading): LoadingDetails => ({
  diggerNumber: digger_related?.number ?? '',
  diggerDriver: driver_related?.username ?? '',
  diggerDriverMobile: driver_related?.mobile ?? '',
  loadingImg: img_url ?? '',
})

function setLinkedLoading(this: InHand, loading?: LinkedLoading | null) {
  // Null, undefined and an empty object all mean that no loading is linked, and all are stored as
  // an empty object.
  const isLinked = loading && Object.keys(loading).length > 0
  this.orderInfo.diggerLoadingInfo = isLinked ? linkedLoading(loading) : {}
}

/** The mutations that only fill in the current order. A choice is the guard's unless they are told whose it is. */
export const orderFields = {
  MU_set_plate_number: set('plateNumber'),
  CHANG_INOUT_TYPE: set('type'),
  changInOutType: set('type'),

  MU_set_order_unitType: set('unitType'),
  SET_ORDER_CARHOPPER: setHopper,
  setOrderCarHopper: setHopper,
  SET_ODRER_CARHOPPER_STATUS: set('carhopperstatus'),
  setOrderCarHopperStatus: set('carhopperstatus'),
  SET_ORDER_TONS: setWeight,
  setOrderCarTons: setWeight,
  MU_set_order_price: set('price'),

  MU_set_car_company(this: InHand, { id, title }: Choice, by: Filler = 'guard') {
    // The id is kept as text: 2 becomes '2', and a missing id an empty text, not 'undefined'.
    return fillIn(this.orderInfo, 'car_company', by, { id: String(id ?? ''), title })
  },
  MU_set_order_customizedId(this: InHand, { id, title }: Choice) {
    Object.assign(this.orderInfo, { customizedId: String(id ?? ''), customizedTitle: title })
  },
  SET_ORDER_DIYCONTENT: set('customizedTitle'),
  setOrderDiyContent: set('customizedTitle'),

  MU_set_order_mucktype(this: InHand, type: Choice, by: Filler = 'guard') {
    return fillIn(this.orderInfo, 'soil_type', by, type)
  },
  SET_ORDER_MUCKTYPE: set('mucktype'),
  setOrderMuckType: set('mucktype'),
  MU_set_order_muckplace(
    this: InHand,
    { id, title, muckplace_related }: Choice & { muckplace_related?: PlaceDetails },
  ) {
    fillIn(this.orderInfo, 'slag_type', 'guard', { id, title })
    // The details belong to the place. Without a real id they are emptied, so that those of the
    // place chosen before don't stay with the new title.
    this.orderInfo.muckplace_related = toNumber(id, 0) ? muckplace_related : {}
  },
  SET_ORDER_MUCKPLACETYPE: setPlaceTitle,
  setOrderMuckPlaceType: setPlaceTitle,

  MU_set_order_in_mucktype(this: InHand, { id, title }: Choice) {
    Object.assign(this.orderInfo, { in_mucktypeId: id, in_mucktype: title })
  },
  MU_set_order_in_muckplace(this: InHand, { id, title }: Choice) {
    // Derived from the id, so the two can't disagree: 8 or '8' gives 1, while 0 or a missing id
    // gives 0.
    const in_isAssign = toNumber(id, 0) > 0 ? 1 : 0
    Object.assign(this.orderInfo, { in_muckplaceId: id, in_muckplace: title, in_isAssign })
  },

  MU_set_order_captainId(
    this: InHand,
    { captainId, name, carRemark }: { captainId: Id; name: string; carRemark: string },
  ) {
    Object.assign(this.orderInfo, { captainId, captainName: name, carRemark })
  },
  MU_set_order_driver(this: InHand, { user_id, username, mobile }: TruckDriver) {
    Object.assign(this.orderInfo, { driverId: user_id, driverName: username, driverMobile: mobile })
  },
  // All three fields go together, or the name of one driver could stay with the number of another.
  MU_clear_order_driver(this: InHand) {
    Object.assign(this.orderInfo, { driverId: 0, driverName: '', driverMobile: '' })
  },

  MU_set_order_digger(this: InHand, { id, name }: { id?: Id; name: string }) {
    // The id becomes a whole number: a missing or unreadable one counts as 0, and 12.7 as 12.
    fillIn(this.orderInfo, 'isDigger', 'guard', { id: Math.trunc(toNumber(id, 0)), title: name })
  },
  MU_SET_LINK_DIGGER: set('diggerLoadingId'),
  setOrderLinkDigger: set('diggerLoadingId'),
  MU_SET_BIND_TYPE: set('bindType'),
  setOrderBindType: set('bindType'),
  MU_SER_LINK_DIGGER_INFO: setLinkedLoading,
  setOrderLinkDiggerInfo: setLinkedLoading,
  // Called without a loading, it clears all three fields, so nothing of a loading chosen earlier
  // stays in the order.
  MU_set_order_diggerLoading(this: InHand, loading?: SiteLoading | null) {
    this.orderInfo.loadingId = loading?.id
    this.orderInfo.loadingImgList = loading?.urlList ?? []
    this.orderInfo.extra_digger_info = loading ? loadingDetails(loading) : undefined
  },
  Mu_set_loadingSn: set('loadingSn'),
  Mu_del_loadingSn(this: InHand) {
    this.orderInfo.loadingSn = undefined
  },

  MU_set_order_extraImgPath: add('extraImgPath'),
  MU_set_order_sceneImg: add('sceneImg'),
  MU_set_order_manageSign: set('manageSign'),
  MU_set_order_minmanageSign: set('minmanageSign'),
  // Replaces the list where `add` would extend it: a new signature takes the place of the old one.
  MU_set_order_manageSignPath(this: InHand, photo: OrderPhoto) {
    this.orderInfo.manageSignPath = [photo]
  },

  SET_ORDER_REMARK: set('remark'),
  setOrderRemark: set('remark'),
  SET_OUT_REMARK: set('remark'),
  MU_set_modify_remark: set('modify_remark'),
  MU_set_modify_modifyImgPath: add('modifyImgPath'),

  MU_order_shortTime(
    this: InHand,
    { isShortTime, shortTimeTitle }: Pick<ReleaseOrder, 'isShortTime' | 'shortTimeTitle'>,
  ) {
    Object.assign(this.orderInfo, { isShortTime, shortTimeTitle })
  },
  // Called without a time, it clears the field. `AC_latestTime` does so first, since it then keeps
  // the later of the noted time and each answer.
  MU_set_lastReleaseTime(this: InHand, time?: string) {
    this.orderInfo.lastReleaseTime = time ?? ''
  },
}
