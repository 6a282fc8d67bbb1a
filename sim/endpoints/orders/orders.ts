import dayjs from 'dayjs'
import { sameId } from '../../../src/utils/loose.ts'
import type { HandedOver } from '../../data/handedOver.ts'
import { enteredOrder } from '../../data/orders.ts'
import { Reply, pageOf, refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { openEntry, ordersOf, siteOf, truckOf } from '../find.ts'
import { note, orderOf } from './orderChanges.ts'

/** Plates with the most characters in common with the one that was read. */
function similarPlates(world: World, plate: string) {
  const likeness = (other: string) => Array.from(other).filter((sign, i) => sign === plate[i]).length
  return world.trucks.map((truck) => truck.plate).filter((other) => likeness(other) >= plate.length - 2)
}

serve({
  '/api/order/sn': (_world, { projectId }) => `${dayjs().format('YYMMDDHHmmssSSS')}${projectId}`,
  '/api/order/latestTime': (world, { projectId, plateNumber }) => ({
    serverTime: timeText(),
    time: ordersOf(world, { projectId, plateNumber })[0]?.finish_time,
  }),
  '/api/order/carInOutStatus': (world, fields) => openEntry(world, fields) ?? refuse('车辆未进场', -3),
  '/api/order/plateNumberCheck': (world, { plateNumber }) => {
    const similar = similarPlates(world, plateNumber)
    const isKnown = similar.includes(plateNumber)
    return new Reply({ status: isKnown ? 1 : 0, data: similar, is_perfect_match: isKnown ? 1 : 0 })
  },
  '/api/order/plateNumberStatistics': (world, fields) => ordersOf(world, fields).length,

  /** Entries that the phone could not keep. */
  '/api/order/inRecord': (world, record: HandedOver) => {
    world.entries.unshift(enteredOrder(record))
  },
  '/api/order/print': (world, { orderId, printCount }, user) => {
    const order = orderOf(world, orderId)
    const { driverReport: _report, ...printed } = order
    order.amount = Number(order.amount) + 1
    note(order, 15, user, { content: { printCount } })
    order.printFill = order.operate_related?.filter(({ operation_type }) => operation_type === 15)
    return printed
  },
  '/api/order/getOrderList': (world, { status, ...fields }) => {
    const page = pageOf(ordersOf(world, fields, { deleted: sameId(status, -1) }), fields)
    const waiting = world.orderRequests.filter((request) => sameId(request.status, 0))
    const data = page.data.map((order) => ({
      ...order,
      apply_related: waiting.find((request) => request.order?.order_sn === order.order_sn),
      // Here the newest step of the history comes last.
      operate_related: [...(order.operate_related ?? [])].reverse(),
    }))
    return { ...page, data }
  },

  '/api/car/carInfo': (world, { plateNumber, projectId }) => {
    const truck = truckOf(world, plateNumber)
    const fleet = siteOf(world, projectId).fleets.find(({ title }) => title === truck?.fleet)
    return truck && fleet && { carTeam: { id: fleet.id, car_company: fleet.title }, driver: truck.driver }
  },
  '/api/driver/getDriverList': (world, { plateNumber }) =>
    world.trucks
      .filter(({ plate }) => !plateNumber || plate === plateNumber)
      .map(({ driver: { id, ...driver } }) => ({ ...driver, user_id: id, work_status: 1, isSys: 1 })),
})
