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
  /** Opens directly in correction mode, with the input boxes. */
  isCorrection?: boolean
}

/** A sample scan for browsers, which have no scanner, so that the forms can be tried there. */
export const sampleScan: CarInfo = { plateNumber: '粤B12345', angle: 45 }
