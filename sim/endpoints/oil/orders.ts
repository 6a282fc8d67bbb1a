/*
 * Records new fuel orders and serves a single order with its stock records. Creating an order also
 * books its amounts out of the tanks and remembers its prices and vehicle on the station, from
 * where they are offered again for later orders.
 */
import dayjs from 'dayjs'
import { is, sameId, toNumber, type Id } from '../../../src/utils/loose.ts'
import { type Station } from '../../data/fuel.ts'
import { newId } from '../../data/sites.ts'
import { serve, type Sent } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { bookOrder, fuelOf, fuelOrderOf, stationOf } from './world.ts'

function keepPrice({ priceTags }: Station, type: number, given?: Id) {
  // A missing or zero price is not kept. Others are stored once per type as text with two
  // decimals, so 7.5 becomes 7.50.
  const price = toNumber(given, 0)
  if (price && !priceTags.some((tag) => tag.type === type && is(tag.price, price)))
    priceTags.push({ id: newId(), type, price: price.toFixed(2) })
}

function keepVehicle({ vehicles }: Station, car_sn = '', car_plate_number = '') {
  // The car number decides when there is one; the plate is compared only without it.
  const isKnown = vehicles.some((one) =>
    car_sn ? one.car_sn === car_sn : one.car_plate_number === car_plate_number,
  )
  if (!isKnown) vehicles.push({ id: newId(), car_sn, car_plate_number })
}

function create(world: World, { userId, ...fields }: Sent<'/oilapi/Oilorder/create'>) {
  const station = stationOf(world, fields.oilproject_id_FK)
  const { orders } = fuelOf(world)
  // A phone may send the same order again. The same user and timestamp return the first order's
  // id, before anything is booked a second time.
  const resent = orders.find(
    (order) => sameId(order.manage_user_id_FK, userId) && order.timestamp === fields.timestamp,
  )
  if (resent) return { id: resent.id }

  // Deleted orders stay in the list, so its length keeps growing and the number is not reused:
  // with 12 orders the next ends in 2013. It must be read before the new order is added.
  const order_sn = `JY${dayjs().format('YYMMDD')}${2001 + orders.length}`
  const order = { ...fields, id: newId(), order_sn, status: 1, create_time: timeText() }
  orders.unshift(order)
  bookOrder(station, order)
  keepPrice(station, 1, order.oil_price)
  keepPrice(station, 2, order.urea_price)
  keepVehicle(station, order.oilcar_sn, order.oilcar_plate_number)
  return { id: order.id }
}

serve({
  '/oilapi/Oilorder/create': create,
  '/oilapi/Oilorder/get': (world, { id }) => {
    const order = fuelOrderOf(world, id)
    const { stock } = stationOf(world, order.oilproject_id_FK)
    // Records are kept newest first; the reply gives them oldest first. The filter makes a new
    // array, so reversing it leaves the station's own list alone.
    return { ...order, stock: stock.filter((record) => sameId(record.oilorder_id_FK, id)).reverse() }
  },
  '/oilapi/Oilcar/getCarList': (world, { carnumber_type, oilproject_id_FK }) =>
    stationOf(world, oilproject_id_FK)
      .vehicles.filter((vehicle) => (is(carnumber_type, 1) ? vehicle.car_sn : vehicle.car_plate_number))
      .map((vehicle) => ({ ...vehicle, car_id_FK: vehicle.id })),
  '/oilapi/Oilorder/priceConfig': (world, { OilProjectId, type }) =>
    stationOf(world, OilProjectId).priceTags.filter((tag) => is(type, tag.type)),
  '/oilapi/Oilorder/delPriceConfig': (world, { id }) => {
    // The request names no station, so the tags are looked for in all of them.
    for (const station of fuelOf(world).stations)
      station.priceTags = station.priceTags.filter((tag) => !id.includes(tag.id))
  },
})
