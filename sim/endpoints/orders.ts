/*
 * Serves the releases of trucks to the phones: order numbers, open entries, plate checks,
 * printing, lists with their dump places, and the details of trucks and drivers. Entries and
 * orders live in the world and are read through the shared finders, so the counts and lists rest
 * on the same selection by ordersOf.
 */
import dayjs from 'dayjs'
import { sameId } from '../../src/utils/loose.ts'
import type { HandedOver } from '../data/handedOver.ts'
import { enteredOrder } from '../data/orders.ts'
import { Reply, pageOf, refuse } from '../server/reply.ts'
import { serve } from '../server/serve.ts'
import type { World } from '../world.ts'
import { groupBy, openEntry, ordersOf, siteOf, truckOf } from './find.ts'
import { note, orderOf } from './orderChanges.ts'

const now = () => dayjs().format('YYYY-MM-DD HH:mm:ss')

/** Plates with the most characters in common with the one that was read. */
function similarPlates(world: World, plate: string) {
  // Characters are compared position by position, so a character lost at the front shifts the rest
  // and usually spoils the match, while one lost at the end does not.
  const likeness = (other: string) => Array.from(other).filter((sign, i) => sign === plate[i]).length
  // Two characters may differ: a reading of seven needs five matches. A reading of two characters
  // or fewer matches every truck.
  return world.trucks.map((truck) => truck.plate).filter((other) => likeness(other) >= plate.length - 2)
}

serve({
  '/api/order/sn': (_world, { projectId }) => `${dayjs().format('YYMMDDHHmmssSSS')}${projectId}`,
  '/api/order/latestTime': (world, { projectId, plateNumber }) => ({
    serverTime: now(),
    time: ordersOf(world, { projectId, plateNumber })[0]?.finish_time,
  }),
  '/api/order/carInOutStatus': (world, fields) => openEntry(world, fields) ?? refuse('车辆未进场', -3),
  '/api/order/plateNumberCheck': (world, { plateNumber }) => {
    const similar = similarPlates(world, plateNumber)
    // An exact plate matches in all positions and so is among the similar ones; no second search
    // is needed.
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
    // Copied before the count goes up, so the reply shows the prints made before this one: an
    // amount of 0 is returned as 0 and stored as 1.
    const printed = { ...order }
    order.amount = Number(order.amount) + 1
    note(order, 15, user, { content: { printCount } })
    return printed
  },
  '/api/order/getOrderList': (world, { status, ...fields }) =>
    pageOf(
      ordersOf(world, fields).filter((order) => !status || sameId(order.status, status)),
      fields,
    ),
  '/api/count/projectOrderCountList': (world, fields) => {
    const orders = ordersOf(world, fields)
    // Places are gathered from all matching orders and not just the page, so the choice stays
    // complete on every page. The first order of each group lends its place id.
    const places = Object.values(groupBy(orders, (order) => order.muckplace)).map(([order]) => ({
      muckplace: order.muckplace,
      muckplace_id_FK: order.muckplace_id_FK,
    }))
    return { ...pageOf(orders, fields), muckplace: places, placeList: places }
  },

  '/api/car/carInfo': (world, { plateNumber, projectId }) => {
    const truck = truckOf(world, plateNumber)
    // The truck's fleet must also work at this site, matched by title. Otherwise the reply holds
    // no details, even for a known truck.
    const fleet = siteOf(world, projectId).fleets.find(({ title }) => title === truck?.fleet)
    return truck && fleet && { carTeam: { id: fleet.id, car_company: fleet.title }, driver: truck.driver }
  },
  '/api/driver/getDriverList': (world, { plateNumber }) =>
    world.trucks
      .filter(({ plate }) => !plateNumber || plate === plateNumber)
      .map(({ driver: { id, ...driver } }) => ({ ...driver, user_id: id, work_status: 1, isSys: 1 })),
})
