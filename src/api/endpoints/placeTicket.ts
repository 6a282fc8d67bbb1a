import { post, request, type Address, type PagedList } from '@/api/request'
import type { Id } from '@/utils/loose'
import type { BossWithPlaces, Contact, ShiftCounts } from './common'
import type { SiteOrder } from './order'
import type { PlaceConfig, PlaceDays, SoilTicket, UnloadingArea } from './place'

/** A truck that has unloaded with the ticket of its building site. */
export interface PlaceUnloading {
  id?: Id
  muckorder?: SiteOrder
  /** Tons. */
  weight_in?: Id
  unloading_area?: UnloadingArea
  manager_user?: Contact
  create_time?: string
}

/** Weights in tons; pictures as JSON texts of lists of paths. */
export interface NewPlaceOrder {
  unloadingAreaId: Id
  ticketId: string
  muckplaceId: string
  buildingOrderSn?: string
  weightLoad: Id
  weightIn: Id
  carPlateNumber?: string
  imgPaths?: string
  hopperImg?: string
}

const areaList = '/api/unloadingPlace/getList'

/** Builds the query string by hand, because `params` would get the web version added. */
const getAreas = ({ isPage, muck_place_id = '' }: { isPage: 0; muck_place_id?: Id }) =>
  request<UnloadingArea[]>({
    method: 'get',
    url: `${areaList}?isPage=${isPage}&muck_place_id=${encodeURIComponent(muck_place_id)}`,
  })

export const placeTicketApi = {
  ticketGetOne: post('/api/ticket/getOne')<{ serialNumber: string }, SoilTicket | null>,
  ticketManualGetOne: post('/api/ticket/manualGetOne')<
    { batchNumber?: Id; ticketNumber?: Id },
    SoilTicket | null
  >,
  /** Status -4: the site's order is linked already. */
  scanMuckOrder: post('/api/placeorder/scanMuckOrder')<{ orderSn: string }>,
  ticketUsed: post('/api/ticket/used')<object>,
  getListByOwnMobile: post('/api/place/getListByOwnMobile')<
    { mobile: string; roleId: string },
    BossWithPlaces | null
  >,
  createOrderByPlate: post('/api/placeorder/createOrderByPlate')<object>,
  placeCreateOrder: post('/api/placeorder/createOrder')<NewPlaceOrder>,
  muckplaceUnLoading: post('/api/muckplace/muckplaceUnLoading')<{
    order_sn?: string
    weight_in: Id
    muck_place_id: string
    user_id: Id
    unloading_area_id: Id
  }>,
  getPlaceUnLoadingList: post('/api/muckplace/getPlaceUnLoadingList')<
    PlaceDays & { page: number; pageSize: number },
    PagedList<PlaceUnloading>
  >,
  placegetConfig: post('/api/place/getConfig')<{ placeId?: Id }, PlaceConfig | null>,
  /** One day at a time, and an empty list after the last. */
  muckplaceorderGroup: post('/api/unmanned/muckplaceorder-group')<
    { roleId: Id; muckplaceIds: Id[]; dateTime?: string },
    ShiftCounts | []
  >,
  unloadingPlaceCreate: post('/api/unloadingPlace/create')<{ place_name: string; muck_place_id?: Id }>,
  unloadingPlaceDelete: post('/api/unloadingPlace/delete')<{ muck_place_id?: Id; id: Id }>,
  unloadingPlaceGetList: getAreas as typeof getAreas & Address<typeof areaList, undefined>,
}
