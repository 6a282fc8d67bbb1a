import type { Id } from '@/utils/loose'

export type Flag = '0' | '1'

export interface PlateScan {
  plateNumber: string
  /** The photo as Base64. */
  pic?: string
  /** The cut-out plate. */
  image?: string
  /** Upload path of the photo. */
  path?: string
  angle?: number | string
}

export interface QrCode {
  content?: string
  serialNumber?: string
  batchNumber?: string
  indexNumber?: string
}

export interface PickPhotoParams {
  /** "0" album, "1" phone camera, "3" and "4" site camera at entry and exit, 5 site camera without asking, "6" loading photo */
  source: string | number
  max?: number
  watermarkContent?: string
  projectId?: Id
  /** "1": the page draws the watermark and uploads the photo later. */
  notUploadnow?: Flag
}

export interface PickedAddress {
  province?: string
  city?: string
  area?: string
  township?: string
  city_path?: string
  address?: string
  longitude?: number | string
  latitude?: number | string
}

export interface LocationInfo {
  province?: string
  city?: string
  district?: string
  street?: string
  number?: string
  latitude: number
  longitude: number
}

export interface Printer {
  state: number
  name?: string
}

export interface NativeUser {
  token?: string
  id?: number
  mobile?: string
  username?: string
  avatar?: string
  roles?: number[] | string
  trail_switch?: number
}

export interface HeldPage<Row> {
  page: number
  list: Row[]
}
