import type { BossWithPlaces, Contact } from './common'
import { post } from './request'

type Id = number | string

/** A dumping site. */
export interface PlaceProject {
  id: Id
  title: string
  create_user?: Contact
}

export const placeAdminApi = {
  getListByOwnMobile: post<{ mobile: string; roleId: string }, BossWithPlaces | null>(
    '/api/place/getListByOwnMobile',
  ),
}
