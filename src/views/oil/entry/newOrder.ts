import type { NewFuelOrder, StationVehicle } from '@/api/endpoints/oil'
import { amountFault, sentAmounts, type FuelForm } from '../orderForm/fuelForm'

/** By a scanned plate, by a vehicle's number, or a supplementary order. */
export type EntryMode = 'scan' | 'serial' | 'extra'

export interface Entry {
  mode: EntryMode
  form: FuelForm
  vehicle?: StationVehicle
  /** The store's record of the scan and the photos. */
  taken: {
    plateNumber: string
    imgPath: string
    gunImgInfo: { path: string }[]
    signatureBase64: { path: string }[]
  }
}

function scanSubmit({ form, taken }: Entry): NewFuelOrder {
  // The scanned plate is lost when the app is reloaded.
  if (!taken.plateNumber) throw { errmsg: '请返回重新扫描车牌' }
  return {
    type: 1,
    out_type: 0,
    carnumber_type: 0,
    oilcar_id_FK: 0,
    oilcar_plate_number: taken.plateNumber,
    plate_img_path: taken.imgPath,
    mileage: Number(form.mileage),
  }
}

function serialSubmit({ form, vehicle }: Entry): NewFuelOrder {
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

function extraSubmit({ form, vehicle }: Entry): NewFuelOrder {
  const { car_id_FK, car_sn, car_plate_number: plate } = vehicle ?? {}
  if (!plate && !car_sn) throw { errmsg: '请选择车辆信息' }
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

const submits = { scan: scanSubmit, serial: serialSubmit, extra: extraSubmit }

/** What is sent of an entry. Throws the first thing that is missing. */
export function orderFields(entry: Entry): NewFuelOrder {
  const { mode, form, taken } = entry
  const fields = submits[mode](entry)
  const fault = amountFault(form)
  if (fault) throw { errmsg: fault }
  if (mode === 'extra' && !fields.replenish_reason) throw { errmsg: '请填写补单原因' }
  if (!taken.gunImgInfo.length) throw { errmsg: '请添加站内照片' }
  return {
    ...fields,
    ...sentAmounts(form),
    remarks: form.remarks.trim(),
    sign_img_path: taken.signatureBase64[0]?.path ?? '',
    gun_img_path: taken.gunImgInfo.map(({ path }) => path).join(','),
  }
}
