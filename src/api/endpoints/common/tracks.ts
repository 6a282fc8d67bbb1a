import { post } from '@/api/request'
import type { Id } from '@/utils/loose'

/** A fleet boss's trucks, or those that have worked at a site in a period. */
interface CarListQuery {
  projectId?: Id
  teamUserId?: Id
  noProjectId?: 1
  roleId?: Id
  groupId?: Id
  startDate?: string
  endDate?: string
  /** Only those that this driver has let out. */
  driverOutId?: Id
}

export interface ListedCar {
  car_plate_number: string
  /** Its trips. */
  quantity?: Id
}

/** A point of a truck's track. */
export interface TrackPoint {
  /** Both in 1/600000 degree. */
  lon: Id
  lat: Id
  gtm: string
}

export interface TrackQuery {
  /** The plate. */
  vclN: string
  /** "YYYY-MM-DD HH:mm:ss", as `qryEtm`. */
  qryBtm: string
  qryEtm: string
  projectId?: Id
  orderSn?: string
}

/** What the reply holds beside the track's points. */
interface TrackSummary {
  /** Kilometres. */
  distance?: Id
  /** 1: positions may be shown. */
  trail_switch?: Id
}

type TrackData = { status?: Id; result?: TrackPoint[] } | null

export const tracksApi = {
  carList: post('/api/car/carList')<CarListQuery, ListedCar[]>,
  getCarHistory: post('/api/car/getCarHistory')<TrackQuery, TrackData, TrackSummary>,
  getCarHistoryNew: post('/api/car/getCarHistoryNew')<TrackQuery, TrackData, TrackSummary>,
  getCarHistoryList: post('/api/car/getCarHistoryList')<
    object,
    Record<string, { result?: TrackPoint[] }> | null
  >,
  getFenceListById: post('/api/muckplace/getFenceListById')<
    { placeId: Id },
    { title?: string; information?: string }[]
  >,
}
