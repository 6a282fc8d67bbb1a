import type { Id } from '@/utils/loose'
import { post } from '@/api/request'

/** Whose supplementary trips are counted, and of which days. */
export interface LoadingPeriod {
  userId: Id
  roleId: Id
  startTime: string
  endTime: string
}

interface LoadingTotals {
  plateCount?: Id
  loadingCount?: Id
}

/** Supplementary trips by where they began, and by where they ended. */
export interface LoadingCounts extends LoadingTotals {
  head?: { head?: { title?: string }; count?: Id }[]
  end?: { end?: { title?: string }; count?: Id }[]
}

/** The same by plate, and below it by the name of either place. */
export interface PlateLoadings extends LoadingTotals {
  list?: Record<string, Record<string, { count?: Id }>>
}

/** An application for a trip that nobody has recorded. */
interface ExtraTrip {
  userId: Id
  roleId: Id
  carPlateNumber: string
  captainUserId?: Id
  groupGlobalId?: Id
  /** Ids of the places where it began and ended. */
  driverHead: string
  driverEnd: string
  remark: string
  price?: string
  mileage?: string
  loadingAddr: string
  loadingTime: string
  /** Picture paths, joined by commas. */
  img: string
}

export const driverApi = {
  overLoading: post('/api/driver/overLoading')<ExtraTrip>,
  driverLoadingCount: post('/api/driver/driverLoadingCount')<LoadingPeriod, LoadingCounts>,
  driverLoadingPlateCount: post('/api/driver/driverLoadingPlateCount')<
    LoadingPeriod & { groupGlobalId: string },
    PlateLoadings
  >,
  transferOrder: post('/api/driver/transferOrder')<{ userId: Id; orderId: Id; mobile: string }>,
  /** `img`: picture paths, joined by commas. */
  unloading: post('/api/muckorder/unloading')<{
    orderSn: string
    addr: string
    lat: Id
    lng: Id
    img: string
  }>,
  /** Tells the site of an unloading; the position is in BD-09. */
  pushnotify: post('/api/pushnotify')<{
    lat: Id
    lng: Id
    order_id: Id
    nickname: string
    muckplace_id?: Id
  }>,
}
