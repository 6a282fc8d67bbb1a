import type { Id } from '@/utils/loose'
import type { BossWithPlaces, Contact } from './common'
import { post } from '@/api/request'

/** A material yard. */
export interface MaterialProject {
  id: Id
  /** The yard's own id, also where `id` is the one of its entry in a list. */
  project_id_FK: Id
  title: string
  create_user?: Contact
}

export const wareAdminApi = {
  /** Status -1: nobody has that number. */
  getProjectListByMobile: post('/api/user/getProjectListByMobile', { urlType: 'ware_API' })<
    { mobile: string; roleId: string },
    BossWithPlaces | null
  >,
}
