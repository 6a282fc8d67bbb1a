import type { Id } from '@/utils/loose'
import { post } from '@/api/request'

/** A place where the trucks of a site unload. */
export interface SiteMuckPlace {
  id: Id
  title: string
  /** 1: on the site itself. */
  type?: Id
  /** 1: the site added it, with a location. */
  create_site?: Id
  address?: string
  /** Above 0: assigned by the site boss. */
  boss_muckplace_id_FK?: Id
}

/** A place that a boss keeps for all his sites. */
export interface BossMuckPlace {
  id: Id
  title: string
  city?: string
  address?: string
  /** Not empty once the site uses the place. */
  apply_muckplace?: unknown[]
}

export interface Price {
  id?: Id
  /** Yuan. */
  price?: number | string
}

/** Place title or "自倒" → muck type → hopper size → the price of one trip. */
export type VolumePrices = Record<string, Record<string, Record<string, Price>>>

/** Place title or "自倒" → muck type → the price per ton. */
export type TonPrices = Record<string, Record<string, Price>>

export interface SitePrices {
  1?: VolumePrices
  2?: TonPrices
}

/** A price of the older scheme: for a place, or for a muck type that the driver unloads where he likes. */
export interface PriceRow extends Price {
  muckplace?: { id: Id; title: string }
  mucktype?: { id: Id; title: string }
  carhopper?: number | string
}

interface PriceItem extends Price {
  id?: Id
  carhopper: number | string
}

interface NewMuckPlace {
  userId: Id
  projectId: Id
  title: string
  isSite?: 1
  isBind?: 0 | 1
  lng?: Id
  lat?: Id
  address?: string
  /** "1": on the site itself. */
  type?: Id
  driverOutId?: Id
}

interface MuckPlaceAudit {
  /** 2 agreed, 3 refused */
  status: 2 | 3
  /** The id of the request to change the place. */
  id: Id
  userId: Id
  projectId: Id
  title?: string
  lon?: Id
  lat?: Id
  cityPath?: string
  address?: string
  manageCompany?: string
  dumper_company_id_FK?: Id
}

export const muckplaceApi = {
  list: post('/api/muckplace/list')<{ projectId: Id; status: 0 | 1; driverOutId?: Id }, SiteMuckPlace[]>,
  add: post('/api/muckplace/add')<NewMuckPlace>,
  select: post('/api/muckplace/batchSet')<{ projectId: Id; enableIdArr: Id[] }>,
  unbind: post('/api/muckplace/unbind')<{ projectId: Id; disableIdArr: Id[] }>,
  getPriceList: post('/api/price/getPriceList')<
    { projectId: Id; status: 1; type?: 1; isAssign: 0 | 1 },
    PriceRow[]
  >,
  getPriceListByMuck: post('/api/price/getPriceListByMuck')<{ projectId: Id; driverOutId?: Id }, SitePrices>,
  /** The table of one unit: 1 per trip, 2 per ton. */
  getUnitPriceList: post('/api/price/getPriceListByMuck')<
    { projectId: Id; type: 1 | 2 },
    VolumePrices | TonPrices
  >,
  setPriceListByMuck: post('/api/price/addMuckPrice')<{ projectId: Id; type: 1 | 2; arr: Price[] }>,
  batchAddPrice: post('/api/price/batchAddPrice')<{
    projectId: Id
    placeArr?: PriceItem[]
    typeArr: PriceItem[]
    /** Only the self-dump prices are replaced. */
    isAssign?: 0
  }>,
  auditModifyMuckPlace: post('/api/muckplace/auditModifyMuckPlace')<MuckPlaceAudit>,
  getBossMuckPlaceList: post('/api/muckplace/getBossMuckPlaceList')<
    { projectId: Id; bossId: Id; driverOutId?: Id },
    BossMuckPlace[]
  >,
  addBossMuckPlace: post('/api/muckplace/addBossMuckPlace')<{ id: Id; projectId: Id; driverOutId?: Id }>,
}
