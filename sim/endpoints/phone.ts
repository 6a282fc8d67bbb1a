import type { HandedOver } from '../data/handedOver.ts'
import { changeOrder, type Changes } from '../data/orderChange.ts'
import { enteredOrder, fromEntry, releasedOrder } from '../data/orders.ts'
import { serveNativeApp } from '../server/serve.ts'
import { openEntry, siteOf } from './find.ts'
import { holdLoading } from './site/loadings.ts'

serveNativeApp({
  '/native/picture': (world, { path, pic }: { path: string; pic: string }) => {
    world.pictures.set(path, pic.startsWith('data:') ? pic : `data:image/png;base64,${pic}`)
  },
  '/native/order': (world, record: HandedOver) => {
    const { index, projectId, plateNumber, orderSn } = record
    // The phone may send an order twice: keep only one.
    const isOther = ({ order_sn }: { order_sn: string }) => order_sn !== orderSn
    if (index === 0) {
      world.entries = [enteredOrder(record), ...world.entries.filter(isOther)]
      return
    }
    const entry = openEntry(world, { projectId, plateNumber })
    if (entry) entry.is_out = 1
    const order = { ...releasedOrder(siteOf(world, projectId), record), ...(entry && fromEntry(entry)) }
    holdLoading(world, order, record.loadingId)
    world.orders = [order, ...world.orders.filter(isOther)]
  },
  '/native/orderChange': (world, { orderSn, changed }: { orderSn: string; changed: Changes }) => {
    const order = world.orders.find(({ order_sn }) => order_sn === orderSn)
    if (order) changeOrder(order, changed)
  },
})
