import { post } from '@/api/request'
import type { Switch } from '@/utils/config'
import type { Id } from '@/utils/loose'
import type { Asker, PlaceConfig, PlaceDraft, SoilTicket } from './place'
import type { RecycledItem } from './siteBoss'

export interface NewBatch {
  purchaserId: 0
  projectId: 0
  plateNumber: ''
  status: 1
  muckPlaceId?: Id
  muckTypeId: Id
  muckTypeName: string
  projectTitle: string
  purchaserName: string
  mobile: string
  carHopper: Id
  count: Id
  /** The price of one ticket. */
  money: Id
  ticketRemark?: string
}

export const placeBossApi = {
  placeBossGetConfig: post('/api/place/getConfig')<{ placeId?: Id }, PlaceConfig | null>,
  /** Replaces the whole configuration. */
  placeBossSetConfig: post('/api/place/setConfig')<{ placeId?: Id; config: PlaceConfig }>,
  /** Restores sites; their ids are joined by ",". */
  recycleBatchDelete: post('/api/place/batchDelete')<Asker & { status: 1; muckPlaceIds: string }>,
  addPlace: post('/api/place/add')<PlaceDraft & Asker>,
  /** The unused tickets from the first number to the last. */
  getByBatchNumber: post('/api/ticket/getByBatchNumber')<
    { printRemark: string; batchNumber: string; ticketNumber: [Id, Id] },
    SoilTicket[]
  >,
  /** Voids a batch. */
  batchDelete: post('/api/ticket/batchDelete')<{ batchNumber: string }>,
  createTicket: post('/api/ticket/create')<NewBatch>,
  placedeleteList: post('/api/place/deleteList')<Asker, { list?: RecycledItem[] }[]>,
  verifyWhiteUser: post('/api/ticket/getUserAccess')<{ userId: Id }, { isWhite?: Switch } | null>,
}
