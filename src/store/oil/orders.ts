import dayjs from 'dayjs'
import { oilApi, type FuelOrder, type StationVehicle } from '@/api/endpoints/oil'
import { passThrough } from '@/store/passThrough'
import { parseJson } from '@/utils/json'
import { listOf, sameId } from '@/utils/loose'
import { dayText } from '@/utils/time'

export interface PhotoItem {
  url: string
  isImage: true
  path: string
}

/** What is typed of a fuel order, under the order's own names. */
export const emptyForm = () => ({
  oil_amount: '',
  oil_price: '',
  oil_total: '',
  urea_amount: '',
  urea_price: '',
  urea_total: '',
  mileage: '',
  work_time: '',
  replenish_reason: '',
  remarks: '',
})

export type FuelForm = ReturnType<typeof emptyForm>

/** One of the station's vehicles, chosen by its number (1) or by its plate (0). */
export interface VehicleChoice {
  vehicle: StationVehicle
  kind: 0 | 1
}

/** All that is entered of one order. */
export const emptyOrder = (time = '') => ({
  imgPath: '',
  image: '',
  plateNumber: '',
  time,
  signatureBase64: [] as PhotoItem[],
  gunImgInfo: [] as PhotoItem[],
  form: emptyForm(),
  choice: undefined as VehicleChoice | undefined,
  isSaved: false,
})

export type SentOrder = Parameters<typeof oilApi.oilorderCreate>[0]

const key = 'unsavedFuelOrders'

export const keptOrders = () => parseJson<SentOrder[]>(localStorage.getItem(key), [])
export const keepOrders = (orders: SentOrder[]) => localStorage.setItem(key, JSON.stringify(orders))

type Identity = Pick<SentOrder, 'userId' | 'timestamp'>

/** An order keeps its time, however often it is sent. */
export const isSame = (a: Identity) => (b: Identity) =>
  a.timestamp === b.timestamp && sameId(a.userId, b.userId)

export const without = (orders: SentOrder[], order: SentOrder) =>
  orders.filter((other) => !isSame(order)(other))

const listOrders = passThrough(oilApi.oilorderList)

/** Looks for an order whose answer was lost, by its own photos. */
export async function findOrder(order: SentOrder): Promise<FuelOrder | undefined> {
  const query = {
    oilproject_id_FK: order.oilproject_id_FK,
    carnumber_type: order.carnumber_type ?? 0,
    // The phone's date may be wrong by a day or two.
    start_date: dayText(dayjs(order.timestamp).subtract(2, 'day')),
    end_date: dayText(dayjs().add(2, 'day')),
    isPage: 1,
    pageSize: 200,
  } as const
  for (let page = 1, last = 1; page <= last; page++) {
    const { data } = await listOrders({ ...query, page })
    const found = listOf(data?.data).find(({ gun_img_path }) => gun_img_path === order.gun_img_path)
    if (found) return found
    last = data?.last_page ?? 1
  }
}
