import { post } from './request'

type Id = number | string

interface NewSite {
  title: string
  lng: Id
  lat: Id
  address: string
  province: string
  city: string
  area: string
  dumperCompanyId: Id
  /** The boss for whom an administrator creates it. */
  userId?: string
  isManager?: 1
}

export const siteBossApi = {
  createBuildingProject: post<NewSite, { projecId: Id }>('/api/project/createBuildingProject'),
  /** `config` is the whole configuration as JSON text. */
  setProjectConfig: post<{ projectId: Id; config: string }>('/api/projectConfig/set'),
}
