/*
 * Supports the full correction form of an order. `formOf` turns the order into strings, `contrast`
 * tells whether they still match it, `vertify` names the first problem, and `changeOf` builds what
 * is sent. Numbers and texts are prepared separately because `contrast` compares them differently.
 */
import type { FuelOrder } from '@/api/endpoints/oil'
import { is, isOn, toNumber, type Id } from '@/utils/loose'
import { amountFault, normalise, sentAmounts } from '../orderForm/fuelForm'

/** An order's `type`. */
export const Kind = { scanned: 1, supplementary: 2, numbered: 3 }

const text = (value?: Id | null) => String(value ?? '')
/**
 * A zero reading becomes an empty field rather than a "0" to be deleted before typing.
 */
const unlessZero = (value?: Id | null) => (isOn(toNumber(value, 0)) ? text(value) : '')

/**
 * Amounts and prices keep their zeros, unlike the two readings. What belongs here is compared by
 * value, so a field such as the vehicle's number must stay with the texts to keep '01' apart from
 * '1'.
 */
const numbersOf = (order: Partial<FuelOrder>) => ({
  oil_amount: text(order.oil_amount),
  oil_price: text(order.oil_price),
  oil_total: text(order.oil_total),
  urea_amount: text(order.urea_amount),
  urea_price: text(order.urea_price),
  urea_total: text(order.urea_total),
  mileage: unlessZero(order.mileage),
  work_time: unlessZero(order.work_time),
})

const textsOf = (order: Partial<FuelOrder>) => ({
  oilcar_plate_number: text(order.oilcar_plate_number),
  oilcar_sn: text(order.oilcar_sn),
  replenish_reason: text(order.replenish_reason),
  remarks: text(order.remarks),
})

export const formOf = (order: Partial<FuelOrder>) => ({ ...numbersOf(order), ...textsOf(order) })

type ChangeForm = ReturnType<typeof formOf>

/** Whether the form still equals the order; "7.50" is the same as 7.5. */
export function contrast(form: ChangeForm, order: FuelOrder) {
  const typed = (key: string) => form[key as keyof ChangeForm]
  // Empty and "0" are both 0 to `Number`, so typing 0 into an empty mileage is no change. Text
  // that isn't a number gives NaN, which equals nothing, and so counts as changed.
  return (
    Object.entries(numbersOf(order)).every(([key, value]) => Number(typed(key)) === Number(value)) &&
    Object.entries(textsOf(order)).every(([key, value]) => typed(key) === value)
  )
}

/**
 * Returns undefined when the form may be sent. The amounts are checked first, and a supplementary
 * order also has to keep a reason of its own.
 */
export function vertify(form: ChangeForm, reason: string, order: FuelOrder) {
  const fault = amountFault(form)
  if (fault) return fault
  if (!reason.trim()) return '修改原因不能为空'
  if (is(order.type, Kind.supplementary) && !form.replenish_reason.trim()) return '补录原因不能为空'
}

/**
 * Later entries win, so `sentAmounts` and the two defaults replace what `normalise` made of the
 * same fields. The attendant is taken from the order, as this form has no field for him.
 */
export const changeOf = (form: ChangeForm, reason: string, order: FuelOrder) => ({
  ...normalise(form),
  ...sentAmounts(form),
  work_time: form.work_time || '0',
  mileage: form.mileage || 0,
  id: order.id,
  oilcar_id_FK: 1,
  manage_user_id_FK: order.manage_user_id_FK,
  manage_name: order.manage_name,
  update_remark: reason,
})
