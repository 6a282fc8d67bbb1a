import type { StationVehicle } from '@/api/endpoints/oil'

export interface PhotoItem {
  url: string
  isImage: true
  path: string
}

/** What is typed of a fuel order, under the order's own names. */
export const emptyForm = () => ({
  oil_amount: '',
  oil_price: '',
  oil_total: '',
  urea_amount: '',
  urea_price: '',
  urea_total: '',
  mileage: '',
  work_time: '',
  replenish_reason: '',
  remarks: '',
})

export type FuelForm = ReturnType<typeof emptyForm>

/** One of the station's vehicles, chosen by its number (1) or by its plate (0). */
export interface VehicleChoice {
  vehicle: StationVehicle
  kind: 0 | 1
}

/** All that is entered of one order. */
export const emptyOrder = (time = '') => ({
  imgPath: '',
  image: '',
  plateNumber: '',
  time,
  signatureBase64: [] as PhotoItem[],
  gunImgInfo: [] as PhotoItem[],
  form: emptyForm(),
  choice: undefined as VehicleChoice | undefined,
  /** How its last submission ended. */
  outcome: undefined as 'saved' | 'unanswered' | undefined,
})
