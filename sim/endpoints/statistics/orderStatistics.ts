/*
 * Shows orders as filtered, paged streams, offers the choices for the filter box, counts orders
 * per truck and hands an order to another driver. `stream` does the filtering for a project and,
 * limited to plates, for a group of trucks. The transfer is the one request here that changes an
 * order.
 */
import type { OrderStreamQuery } from '@/api/endpoints/admin'
import { is, sameId, type Id } from '../../../src/utils/loose.ts'
import { Role } from '../../../src/utils/roles.ts'
import { fleetOrders, fleetPlates, withPlates } from '../../data/fleet.ts'
import type { ReleasedOrder } from '../../data/orders.ts'
import { pageOf, refuse, Reply } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { groupBy, isAbnormal, ordersOf, siteOf, wasChanged } from '../find.ts'
import { orderOf } from '../orders/orderChanges.ts'
import { listedOrders, type ListFilter } from '../orders/orderRecords.ts'

/** One order for each value of a member. */
const onePer = (orders: ReleasedOrder[], member: keyof ReleasedOrder) =>
  Object.values(groupBy(orders, (order) => order[member])).map(([order]) => order)

/** An absent filter lets every order pass. */
const fits = (value: Id | undefined, wish?: Id) => wish === undefined || sameId(value, wish)

/**
 * The conditions add up: an order has to pass each one given. Missing `plates` set no limit, while
 * an empty list lets no order through. Note that `normal` keeps the orders that `isAbnormal`
 * accepts.
 */
function stream(world: World, fields: Partial<OrderStreamQuery>, plates?: string[]) {
  const orders = ordersOf(world, fields, { deleted: is(fields.status, -1) }).filter(
    (order) =>
      (!plates || plates.includes(order.car_plate_number)) &&
      fits(order.is_assign, fields.isAssign) &&
      fits(order.manage_out_user_id_FK, fields.userId) &&
      (!fields.normal || isAbnormal(order)) &&
      (!fields.isUpdate || wasChanged(order)),
  )
  // Gathered before the filter by place, so the other places can still be chosen. With 8 orders at
  // 3 places, picking one with 2 orders pages those 2 and still names all 3.
  const places = onePer(orders, 'muckplace').map(({ muckplace, muckplace_id_FK }) => ({
    muckplace,
    muckplace_id_FK,
  }))
  const atPlace = orders.filter((order) => fits(order.muckplace_id_FK, fields.muckPlaceId))
  return { ...pageOf(atPlace, fields), muckplace: places }
}

serve({
  '/api/count/projectOrderCountList': (world, fields) => stream(world, fields),
  /** The stream of one group of trucks names its fields in another way. */
  '/api/carteam/projectOrders': (world, { page_size, car_company_id, ...fields }) => {
    const plates = fleetPlates(world, car_company_id)
    // `page_size` decides the way: without it the full stream with its places answers, with it a
    // page of the fleet's orders alone. The size is passed on under the name that `pageOf` reads.
    if (!page_size) return stream(world, fields, plates)
    return pageOf(withPlates(fleetOrders(world, fields), plates), { page: fields.page, pageSize: page_size })
  },

  '/api/order/orderStatisticsFilterBox': (world, { projectId }) => {
    // Fleets, places and muck types come from the site's settings, managers and hopper sizes from
    // its orders. A manager without an order is therefore not offered.
    const { fleets, muckPlaces, muckTypes } = siteOf(world, projectId)
    const orders = ordersOf(world, { projectId })
    const titled = (rows: { id: Id; title: string }[]) => rows.map(({ id, title }) => ({ id, title }))
    return {
      managerList: onePer(orders, 'manage_out_user_id_FK').map((order) => ({
        user_id_FK: order.manage_out_user_id_FK ?? 0,
        ManagerName: order.manage_out_name,
      })),
      carList: titled(fleets),
      muckPlaceList: [{ id: 0, title: '自倒' }, ...titled(muckPlaces)],
      muckTypeList: titled(muckTypes),
      carhopperList: onePer(orders, 'carhopper').map(({ carhopper }) => ({ carhopper: String(carhopper) })),
    }
  },
  '/api/order/orderStatistics': (world, fields: ListFilter) => {
    const trucks = Object.entries(groupBy(listedOrders(world, fields), (order) => order.car_plate_number))
    return trucks.map(([plateNumber, { length }]) => ({ plateNumber, orderCount: length }))
  },

  '/api/driver/transferOrder': (world, { orderId, mobile }) => {
    // The phone number and the driver role must belong to the same person.
    const driver = world.people.find(
      (person) => person.mobile === mobile && person.roles.includes(Role.driver),
    )
    // Refused before anything is written, so the order keeps its driver.
    if (!driver) return refuse('该手机号不是泥头车司机')
    // The driver is held twice, as a nested `driver` and in flat members. Both have to change
    // together, or views reading one would disagree with views reading the other. The truck's
    // plate isn't touched.
    Object.assign(orderOf(world, orderId), {
      driver: { username: driver.username, mobile },
      driver_name: driver.username,
      driver_mobile: mobile,
      driver_user_id_FK: driver.id,
    })
    return new Reply({ status: 0, errmsg: '转让成功' })
  },
})
