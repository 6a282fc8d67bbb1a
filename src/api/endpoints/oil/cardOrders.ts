import type { Contact } from '@/api/endpoints/common'
import { post } from '@/api/request'
import type { Id } from '@/utils/loose'
import type { Asker, DayCounts, OilPage, StationDays } from './records'

/** An order that a driver has paid. */
export interface FuelCardOrder {
  id: Id
  order_sn?: string
  /** 0 waiting, 1 done, 2 refunded, 3 sent back, -1 deleted */
  status?: Id
  /** 1 main card, 2 sub card, 3 cash, 4 WeChat, 5 Alipay, 6 other */
  pay_type?: Id
  create_time?: string
  price?: Id
  unit_price?: Id
  volume?: Id
  fee_hike?: Titled
  card?: Titled
  project?: Titled
  card_project_related?: Titled
  manager?: Contact | null
  we_chat?: Contact | null
  driver_user?: { driver_name?: string } | null
  car_plate_number?: string
  machine_number?: string
  remark?: string
  /** The mileage in km. */
  kilogram?: Id
  /** The vehicle's last refuelling, and its trips since. */
  before_volume?: Id
  before_time?: string
  before_count?: Id
  /** JSON text of `carPlateImg` and `sceneIng`. */
  img?: string | null
  print_history?: { user?: Contact | null; create_time?: string }[] | null
  /** 2: the truck is not of the card owner's fleet. */
  checkPlateSetting?: Id
  muck_user_id?: Id
}

type Titled = { title?: string } | null

export type CardFigures = Partial<
  Record<'volumeDateCount' | 'orderDateCount' | 'volumeCount' | 'priceDateCount' | 'price' | 'stock', Id>
>

export const cardOrdersApi = {
  getCardOrderCount: post('/oilapi/oilorder/getCardOrderCount')<StationDays, CardFigures | null>,
  getCardOrderLists: post('/oilapi/oilorder/getCardOrderLists')<
    StationDays & { page: number },
    OilPage<FuelCardOrder> | null
  >,
  getOrderDetail: post('/oilapi/oilorder/getOrderDetail')<{ id?: Id }, FuelCardOrder | null>,
  updateCardOrder: post('/oilapi/oilorder/updateCardOrder')<{ id: Id; img: string }>,
  /** `status`: 2 refunds, 3 sends it back to the driver. */
  refund: post('/oilapi/oilorder/refund')<{ id: Id; status: Id }>,
  addCheckPlate: post('/oilapi/oilorder/addCheckPlate')<{ bossId?: Id; carPlate?: string }>,
  /** `type`: 2 card order, 3 loading order */
  addPrintHistory: post('/api/order/addPrintHistory')<Asker & { orderId?: Id; type: Id; printCount: Id }>,

  getCalendarOrder: post('/oilapi/oilorder/getCalendarOrder')<StationDays, DayCounts>,
}
