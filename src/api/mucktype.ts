/*
 * Builds the endpoint functions for a site's muck types, diggers and truck sources. Each sends its
 * record as a POST body to the main server and resolves with the whole envelope, even for a
 * failure, so a caller has to look at `status` before using `data`.
 */
import { post } from './request'

type Id = number | string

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

/**
 * The site goes out as `projectId` in some calls and as `project_id` in others; fields are sent
 * under the names given.
 */
export const mucktypeApi = {
  list: post<{ projectId: Id; status: 0 | 1; driverOutId?: Id }, SiteMuckType[]>('/api/mucktype/list'),
  add: post<{ userId: Id; projectId: Id; title: string; isBind?: 0 | 1; driverOutId?: Id }>(
    '/api/mucktype/add',
  ),
  select: post<{ projectId: Id; enableIdArr: Id[] }>('/api/mucktype/batchSet'),
  unbind: post<{ projectId: Id; disableIdArr: Id[] }>('/api/mucktype/unbind'),
  addDigger: post<{ projectId: Id; name: string }>('/api/digger/addDigger'),
  deleteDigger: post<{ diggerId: Id; projectId: Id }>('/api/digger/delDigger'),
  diggerInfoList: post<{ projectId: Id; status?: 1 }, SiteDigger[]>('/api/digger/diggerList'),
  getInMuckplace: post<{ project_id: Id }, InSource[]>('/api/muckplace/getInMuckplace'),
  addInMuckplace: post<{ project_id: Id; title: string }>('/api/muckplace/addInMuckplace'),
  editInMuckplace: post<{ id: Id; status: -1 }>('/api/muckplace/editInMuckplace'),
}
