/*
 * Compares the form with the order it came from and collects what differs, in three maps: new
 * values under two sets of keys, and old values. Every rule looks at one concern and answers false
 * or its share of the maps; `findChanges` runs them all over one comparison and merges the shares.
 * Some rules compare with the freshly derived `loaded` form, others with the raw order. Callers
 * count the keys of the result to see whether anything changed, so a rule must not report an equal
 * value.
 */
import type { NativeSiteOrder } from '@/api/endpoints/order'
import { recordOfOrder } from '@/store/order/orderToModify'
import type { ReleaseOrder } from '@/store/order/releaseOrder'
import { is, isOn, toNumber, type Id } from '@/utils/loose'

type Value = Id | null | undefined
export type Values = Record<string, Value>

/** The changed fields under the server's keys and under the phone's, and what they were before. */
export interface Changes {
  apiChanges: Values
  recordChanges: Values
  beforeValues: Values
}

/** The current form, the form as it was loaded, and the order that it was loaded from. */
interface Comparison {
  form: ReleaseOrder
  loaded: ReleaseOrder
  order: NativeSiteOrder
}

/**
 * False means unchanged. A part that is left out, such as `record` in `loadingLink`, adds nothing
 * to its map.
 */
type Rule = (comparison: Comparison) => { api?: Values; record?: Values; before?: Values } | false

/** 4 equals "4" and 0 equals "", but an absent value equals neither. */
function differs(a: Value, b: Value) {
  const [isAbsent, isOtherAbsent] = [a, b].map((value) => value === undefined || value === null)
  // Two absent values are equal; one absent value differs from anything present, even 0 or "".
  if (isAbsent || isOtherAbsent) return isAbsent !== isOtherAbsent
  // Equal types are compared strictly, so the texts "1" and "1.0" differ. Mixed types are compared
  // as numbers, and text that isn't numeric becomes NaN, which counts as different.
  return typeof a === typeof b ? a !== b : Number(a) !== Number(b)
}
/**
 * Here an absent value does equal "", unlike in `differs`, but 0 and "" are different.
 */
const textDiffers = (a: Value, b: Value) => String(a ?? '') !== String(b ?? '')
/**
 * For quantities, whose notation doesn't matter: "18.00" equals 18.
 */
const amountDiffers = (a: Value, b: Value) => toNumber(a, 0) !== toNumber(b, 0)
/**
 * Absent, empty and 0 ids all become "0"; id 12 becomes "12".
 */
const idText = (id: Value) => String(id || 0)

/**
 * The `isOn` test comes first, so an id that it rejects is never reported, whatever was loaded.
 */
const digger: Rule = ({ form: { diggerId, diggerName }, loaded, order }) =>
  isOn(diggerId) &&
  textDiffers(diggerId, loaded.diggerId) && {
    api: { diggerId, digger_name: diggerName },
    record: { digger_id_FK: idText(diggerId), digger_name: diggerName },
    before: {
      digger_name: order.ext_related?.digger_list?.digger_name || '',
      diggerId: loaded.diggerId || '0',
    },
  }

const remark: Rule = ({ form, loaded }) =>
  textDiffers(form.remark, loaded.remark) && {
    api: { orderRemark: form.remark },
    record: { order_remark: form.remark },
    before: { orderRemark: loaded.remark },
  }

const plate: Rule = ({ form: { plateNumber }, loaded }) =>
  textDiffers(plateNumber, loaded.plateNumber) && {
    api: { plateNumber },
    record: { car_plate_number: plateNumber },
    before: { plateNumber: loaded.plateNumber },
  }

const hopper: Rule = ({ form: { carhopper }, order }) => {
  // One weight is enough: with 0 in and 30 out, both old weights accompany the old size. If
  // neither is set, `weights` is false, and spreading that adds no keys.
  const isWeighed = amountDiffers(order.in_weight, 0) || amountDiffers(order.out_weight, 0)
  const weights = isWeighed && { inWeight: order.in_weight, outWeight: order.out_weight }
  return (
    amountDiffers(carhopper, order.carhopper) && {
      api: { carhopper },
      record: { carhopper },
      before: { carhopper: order.carhopper, ...weights },
    }
  )
}

/**
 * An emptied weight is written as "0": clearing a 30 gives "0" as the new value and 30 as the old
 * one.
 */
const weight =
  (field: 'in_weight' | 'out_weight', key: string): Rule =>
  ({ form, order }) =>
    amountDiffers(form[field], order[field]) && {
      api: { [key]: form[field] || '0' },
      record: { [field]: form[field] || '0' },
      before: { [key]: order[field] },
    }

const driver: Rule = ({ form: { driverId, driverName }, loaded }) =>
  differs(driverId, loaded.driverId) && {
    api: { driverId, driverName },
    record: { driver_user_id_FK: idText(driverId), driver_name: driverName },
    before: { driverName: loaded.driverName },
  }

const muckType: Rule = ({ form: { mucktypeId, mucktype }, loaded }) =>
  differs(mucktypeId, loaded.mucktypeId) && {
    api: { muckTypeId: mucktypeId, muckType: mucktype },
    record: { mucktype_id_FK: idText(mucktypeId), mucktype },
    before: { muckType: loaded.mucktype },
  }

const customContent: Rule = ({ form: { customizedId, customizedTitle }, loaded }) =>
  differs(customizedId, loaded.customizedId) && {
    api: { customizedId, customizedTitle },
    record: { customizedId, customizedTitle },
    before: { customizedTitle: loaded.customizedTitle ?? '', customizedId: loaded.customizedId },
  }

const dumpWay: Rule = ({ form: { isAssign }, loaded }) =>
  differs(isAssign, loaded.isAssign) && {
    api: { isAssign: idText(isAssign) },
    record: { is_assign: idText(isAssign) },
    before: { isAssign: loaded.isAssign },
  }

/** For "自倒" (id 0) the place's name is cleared too. */
const place: Rule = ({ form, order }) => {
  // The id is compared with the order's own, not with the loaded form's. A self dump whose order
  // still names place 11 is therefore reported even if nobody touched the form: "" against 11.
  const { muckplaceId, muckplace } = is(form.muckplaceId, 0) ? { muckplaceId: '', muckplace: '' } : form
  return (
    amountDiffers(muckplaceId, order.muckplace_id_FK) && {
      api: { muckplaceId, muckplace },
      record: { muckplace_id_FK: idText(muckplaceId), muckplace },
      before: { muckplace: order.muckplace },
    }
  )
}

/** Fleets are told apart by their names. */
const fleet: Rule = ({ form: { carCompanyTitle, carCompanyId }, loaded }) =>
  textDiffers(carCompanyTitle, loaded.carCompanyTitle) && {
    api: { carCompany: carCompanyTitle },
    record: { car_company: carCompanyTitle, car_company_id_FK: carCompanyId },
    before: { carCompany: loaded.carCompanyTitle },
  }

const price: Rule = ({ form, loaded }) => {
  // Normalises what was typed: 12.50 becomes "12.5" and an empty price "0". The old price keeps
  // its notation, such as "260.00".
  const yuan = { price: String(toNumber(form.price, 0)) }
  return (
    amountDiffers(form.price, loaded.price) && { api: yuan, record: yuan, before: { price: loaded.price } }
  )
}

const shift: Rule = ({ form: { workType }, loaded }) =>
  differs(workType, loaded.workType) && {
    api: { workType: String(workType) },
    record: { work_type: String(workType) },
    before: { workType: loaded.workType },
  }

/** An empty number removes the link; an absent one leaves it unchanged. */
const loadingLink: Rule = ({ form: { loadingSn }, loaded }) =>
  textDiffers(loadingSn, loaded.loadingSn) && {
    api: loadingSn === undefined ? {} : { loadingSn },
    before: { loadingSn: loaded.loadingSn || '-' },
  }

/**
 * The sequence doesn't affect the result: the old weights are the only keys that two rules can
 * both write, and both take them from the order.
 */
const rules = [
  ...[digger, remark, plate, hopper, weight('in_weight', 'inWeight'), weight('out_weight', 'outWeight')],
  ...[driver, muckType, customContent, dumpWay, place, fleet, price, shift, loadingLink],
]

export function findChanges(form: ReleaseOrder, order: NativeSiteOrder): Changes {
  const comparison = { form, loaded: recordOfOrder(order), order }
  const found = rules.flatMap((rule) => rule(comparison) || [])
  // Merges into a new object, so `changesToSend` can write its zeros there without touching a
  // rule's result. `Object.assign` skips the undefined maps of rules that left one out.
  const joined = (map: 'api' | 'record' | 'before'): Values =>
    Object.assign({}, ...found.map((one) => one[map]))
  return { apiChanges: joined('api'), recordChanges: joined('record'), beforeValues: joined('before') }
}
