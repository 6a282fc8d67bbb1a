import type { PlateScan } from '@/api/jsbridge'

/** A truck that was captured at the gate. */
export interface CarInfo extends PlateScan {
  /** 1 entry camera, 2 exit camera */
  type?: 1 | 2
  /** A camera of the site has read the plate by itself. */
  isAutoCarame?: boolean
}

/** Asks to confirm a plate that was read from a picture. */
export interface PlateQuestion {
  carInfo: CarInfo
  /** Plates that it may be instead. */
  plateList?: string[]
  /** Chosen beforehand: the plate that was read, or none. */
  preselected?: string
  /** Opens with the boxes. */
  isCorrection?: boolean
}

/** Stands in for a scan where there is no phone, so that the forms can be tried in any browser. */
export const sampleScan: CarInfo = { plateNumber: '粤B12345', angle: 45 }
