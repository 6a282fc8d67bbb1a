/*
 * Builds the request for a new fuel order from what was entered. `orderFields` lets the function
 * of the chosen mode check and describe the vehicle, then checks amounts, reason and photos, and
 * finally merges everything. Each check throws an object with `errmsg`, so the first gap ends the
 * work and nothing partial is returned.
 */
import type { NewFuelOrder } from '@/api/endpoints/oil'
import type { emptyOrder } from '@/store/oil/orders'
import { amountFault, sentAmounts } from '../orderForm/fuelForm'

/** By a scanned plate, by a vehicle's number, or a supplementary order. */
export type EntryMode = 'scan' | 'serial' | 'extra'

type Entered = ReturnType<typeof emptyOrder>

function scanSubmit({ form, plateNumber, imgPath }: Entered): NewFuelOrder {
  // The scanned plate is lost when the app is reloaded.
  if (!plateNumber) throw { errmsg: '请返回重新扫描车牌' }
  return {
    type: 1,
    out_type: 0,
    carnumber_type: 0,
    oilcar_id_FK: 0,
    oilcar_plate_number: plateNumber,
    plate_img_path: imgPath,
    mileage: Number(form.mileage),
  }
}

/**
 * The vehicle must have a number of its own; a plate alone isn't enough in this mode.
 */
function serialSubmit({ form, choice }: Entered): NewFuelOrder {
  const vehicle = choice?.vehicle
  if (!vehicle?.car_sn) throw { errmsg: '请选择车辆编号' }
  return {
    type: 3,
    out_type: 0,
    carnumber_type: 1,
    oilcar_id_FK: vehicle.id,
    oilcar_plate_number: vehicle.car_plate_number,
    oilcar_sn: vehicle.car_sn,
    work_time: form.work_time || '0',
  }
}

function extraSubmit({ form, choice }: Entered): NewFuelOrder {
  // With no vehicle chosen, the empty object leaves all three undefined, and the check below
  // reports it.
  const { car_id_FK, car_sn, car_plate_number: plate } = choice?.vehicle ?? {}
  if (!plate && !car_sn) throw { errmsg: '请选择车辆信息' }
  // A plate takes precedence: the order is then of `carnumber_type` 0, even if the vehicle also
  // has a number. Without one it is 1, and the plate field is left out altogether. The id sent is
  // `car_id_FK`, not the `id` that the mode 'serial' uses.
  return {
    type: 2,
    out_type: 2,
    carnumber_type: plate ? 0 : 1,
    oilcar_id_FK: car_id_FK,
    ...(plate && { oilcar_plate_number: plate }),
    oilcar_sn: car_sn,
    mileage: Number(form.mileage),
    work_time: form.work_time || '0',
    replenish_reason: form.replenish_reason.trim(),
  }
}

/**
 * The keys must match `EntryMode`, as the mode is used directly as the index.
 */
const submits = { scan: scanSubmit, serial: serialSubmit, extra: extraSubmit }

/** What is sent of an order. Throws the first thing that is missing. */
export function orderFields(mode: EntryMode, entered: Entered): NewFuelOrder {
  const { form, gunImgInfo, signatureBase64 } = entered
  // Runs first, so a missing vehicle is reported before any fault in the amounts.
  const fields = submits[mode](entered)
  const fault = amountFault(form)
  if (fault) throw { errmsg: fault }
  // The reason is already trimmed here, so one of blanks alone counts as missing.
  if (mode === 'extra' && !fields.replenish_reason) throw { errmsg: '请填写补单原因' }
  if (!gunImgInfo.length) throw { errmsg: '请添加站内照片' }
  // The signature is optional and goes out as an empty string. Photos are joined by commas in
  // their order, so 'a' and 'b' become 'a,b'.
  return {
    ...fields,
    ...sentAmounts(form),
    remarks: form.remarks.trim(),
    sign_img_path: signatureBase64[0]?.path ?? '',
    gun_img_path: gunImgInfo.map(({ path }) => path).join(','),
  }
}
