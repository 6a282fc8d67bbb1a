import type { HandedOver } from '../data/handedOver.ts'
import { enteredOrder, releasedOrder } from '../data/orders.ts'
import { openEntry, siteOf } from './find.ts'
import { taking, type Endpoints } from './table.ts'

/** What the native app itself sends to the main server. */
export const phoneEndpoints: Endpoints = {
  '/native/picture': (world, { path, pic }) => {
    const picture = String(pic)
    world.pictures.set(String(path), picture.startsWith('data:') ? picture : `data:image/png;base64,${pic}`)
  },
  '/native/order': taking<HandedOver>((world, record) => {
    const { index, projectId, plateNumber, orderSn } = record
    // The phone may send an order again.
    const isOther = ({ order_sn }: { order_sn: string }) => order_sn !== orderSn
    if (index === 0) {
      world.entries = [enteredOrder(record), ...world.entries.filter(isOther)]
      return
    }
    const entry = openEntry(world, { projectId, plateNumber })
    if (entry) entry.is_out = 1
    world.orders = [releasedOrder(siteOf(world, projectId), record), ...world.orders.filter(isOther)]
  }),
  '/native/orderChange': taking<{ orderSn: string; changed: object }>((world, { orderSn, changed }) => {
    Object.assign(world.orders.find(({ order_sn }) => order_sn === orderSn) ?? {}, changed)
  }),
  '/native/yardOrder': () => null,
  '/native/loading': () => null,
}
