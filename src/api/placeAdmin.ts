/*
 * Declares the endpoint that posts a mobile number and a role id; its `data` may be null.
 */
import type { Id } from '@/utils/loose'
import type { BossWithPlaces, Contact } from './common'
import { post } from './request'

/** A dumping site. */
export interface PlaceProject {
  id: Id
  title: string
  create_user?: Contact
}

export const placeAdminApi = {
  getListByOwnMobile: post('/api/place/getListByOwnMobile')<
    { mobile: string; roleId: string },
    BossWithPlaces | null
  >,
}
