import type { Id } from '@/utils/loose'
import { post } from '@/api/request'

export interface SiteMuckType {
  id: Id
  title: string
}

/** An excavator that the exit form offers. */
export interface SiteDigger {
  id: Id
  digger_name: string
}

/** Where the trucks that enter a site come from. */
export interface InSource {
  id: Id
  title: string
}

export const mucktypeApi = {
  list: post('/api/mucktype/list')<{ projectId: Id; status: 0 | 1; driverOutId?: Id }, SiteMuckType[]>,
  add: post('/api/mucktype/add')<{
    userId: Id
    projectId: Id
    title: string
    isBind?: 0 | 1
    driverOutId?: Id
  }>,
  select: post('/api/mucktype/batchSet')<{ projectId: Id; enableIdArr: Id[] }>,
  unbind: post('/api/mucktype/unbind')<{ projectId: Id; disableIdArr: Id[] }>,
  addDigger: post('/api/digger/addDigger')<{ projectId: Id; name: string }>,
  deleteDigger: post('/api/digger/delDigger')<{ diggerId: Id; projectId: Id }>,
  diggerInfoList: post('/api/digger/diggerList')<{ projectId: Id; status?: 1 }, SiteDigger[]>,
  getInMuckplace: post('/api/muckplace/getInMuckplace')<{ project_id: Id }, InSource[]>,
  addInMuckplace: post('/api/muckplace/addInMuckplace')<{ project_id: Id; title: string }>,
  editInMuckplace: post('/api/muckplace/editInMuckplace')<{ id: Id; status: -1 }>,
}
