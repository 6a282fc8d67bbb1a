import type { Id } from '@/utils/loose'
import type { BossWithPlaces, Contact } from './common'
import { get, post } from '@/api/request'

/** A dumping site. */
export interface PlaceProject {
  id: Id
  title: string
  create_user?: Contact
}

/** A truck that has passed the unmanned gate of a dumping site. */
export interface UnmannedCar {
  car_plate_number?: string
  order_sn?: string
  car_company?: { title?: string }
  work_type?: Id
  finish_time?: string
  is_unmanned?: Id
  /** JSON texts of lists of picture paths. */
  img_paths?: string
  hopper_img?: string
  /** The number of the building site's order for the same trip. */
  building_order_sn?: string
}

export const placeAdminApi = {
  muckplaceCalendarOrderCount: get('/api/count/muckplaceCalendarOrderCount')<
    { startDate: string; endDate: string; roleId: Id; userId: Id; muckplace_id?: Id },
    { date: string; orderAmount: Id }[]
  >,
  getListByOwnMobile: post('/api/place/getListByOwnMobile')<
    { mobile: string; roleId: string },
    BossWithPlaces | null
  >,
}
