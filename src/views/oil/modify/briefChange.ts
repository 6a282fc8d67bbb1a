/*
 * Supports the short correction form: `briefForm` fills it from an order, `problemOf` compares it
 * with a fresh copy of those values, and `changeOf` turns it into the fields to send. All three
 * choose between plate and number through `hasPlate`, so a value returns to the field it came
 * from.
 */
import type { FuelOrder } from '@/api/endpoints/oil'
import { hasPlate, vehicleOf } from '../details/fuelRecord'

/** The few values of an order that the attendant's short form changes. `usage` is the mileage or the run time. */
export const briefForm = (order: Partial<FuelOrder>) => ({
  vehicle: vehicleOf(order),
  manager: { id: order.manage_user_id_FK ?? '', title: order.manage_name ?? '' },
  fuel: String(order.oil_amount || 0),
  urea: String(order.urea_amount || 0),
  usage: String((hasPlate(order) ? order.mileage : order.work_time) || 0),
  reason: '',
})

type BriefForm = ReturnType<typeof briefForm>

const numbers = ['fuel', 'urea', 'usage'] as const

export function problemOf(form: BriefForm, order: Partial<FuelOrder>) {
  const before = briefForm(order)
  // The numbers are strings here, so '0' counts as filled and only an empty one fails.
  const isFilled = form.vehicle.trim() && form.manager.title.trim() && numbers.every((key) => form[key])
  // Numbers are compared by value: '100.0' for an order of 100 is no change.
  const isSame =
    form.vehicle === before.vehicle &&
    form.manager.title === before.manager.title &&
    numbers.every((key) => Number(form[key]) === Number(before[key]))

  // The first problem wins. Fuel '0' without a reason is therefore answered with the missing
  // reason, and only then with the missing amounts.
  if (!isFilled) return '内容不能为空'
  if (isSame) return '没有修改任何数据'
  if (!form.reason.trim()) return '请输入修改原因'
  if (!Number(form.fuel) && !Number(form.urea)) return '请输入加油数量或尿素数量'
}

/**
 * The vehicle and the usage share one field each in the form; the order's kind decides whether
 * they go out as plate and mileage or as number and run time.
 */
export const changeOf = (form: BriefForm, order: Partial<FuelOrder>) => ({
  oil_amount: form.fuel,
  urea_amount: form.urea,
  oilcar_id_FK: 1,
  manage_user_id_FK: form.manager.id,
  manage_name: form.manager.title,
  update_remark: form.reason,
  ...(hasPlate(order)
    ? { oilcar_plate_number: form.vehicle, mileage: form.usage }
    : { oilcar_sn: form.vehicle, work_time: form.usage }),
})
