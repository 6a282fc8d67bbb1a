import type { Id } from '@/utils/loose'
import { post } from './request'

export const driverApi = {
  transferOrder: post('/api/driver/transferOrder')<{ userId: Id; orderId: Id; mobile: string }>,
  /** `img`: picture paths, joined by commas. */
  unloading: post('/api/muckorder/unloading')<{
    orderSn: string
    addr: string
    lat: Id
    lng: Id
    img: string
  }>,
  /** Tells the site of an unloading; the position is in BD-09. */
  pushnotify: post('/api/pushnotify')<{
    lat: Id
    lng: Id
    order_id: Id
    nickname: string
    muckplace_id?: Id
  }>,
}
