import { is, sameId, type Id } from '../../../src/utils/loose.ts'
import type { ReleasedOrder } from '../../data/orders.ts'
import { unfinishedOrders } from '../../data/orderStories.ts'
import { placePosition } from '../../data/tracks.ts'
import { refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import { perWorld, type World } from '../../world.ts'
import { isAbnormal, ordersOf, type Filter } from '../find.ts'

/** The fields of a request that an order must agree with. */
const criteria = {
  isAssign: (order) => order.is_assign,
  muckPlaceId: (order) => order.muckplace_id_FK,
  muckplaceId: (order) => order.muckplace_id_FK,
  car_company_id: (order) => order.car_company_id_FK,
  carTeamId: (order) => order.car_company_id_FK,
  diggerId: (order) => order.ext_related?.digger_list?.id,
  managerId: (order) => order.manage_out_user_id_FK,
  mucktypeId: (order) => order.mucktype_id_FK,
  carhopper: (order) => order.carhopper,
} satisfies Record<string, (order: ReleasedOrder) => Id | undefined>

export type ListFilter = Filter & { [Name in keyof typeof criteria]?: Id } & {
  carPlateNumber?: string
  startTime?: string
  endTime?: string
  status?: Id[]
}

/** A blank stands for "nothing chosen" too. */
const isGiven = (value?: Id) => String(value ?? '').trim() !== ''

/** The orders that a list or a custom statistic asks for. Site 0 stands for all sites. */
export function listedOrders(world: World, fields: ListFilter) {
  const { startTime, endTime, startDate = startTime, endDate = endTime, workType, status } = fields
  const asked = { projectId: Number(fields.projectId), plateNumber: fields.carPlateNumber }
  const wanted = Object.entries(criteria).flatMap(([name, valueOf]) => {
    const value = fields[name as keyof typeof criteria]
    return isGiven(value) ? [(order: ReleasedOrder) => is(valueOf(order), Number(value))] : []
  })
  return ordersOf(world, { ...asked, startDate, endDate, workType })
    .filter((order) => wanted.every((agrees) => agrees(order)))
    .filter((order) => !status || status.some((one) => sameId(one, order.status)))
}

const unfinishedOf = perWorld((world) => world.orders.slice(0, 1).flatMap(unfinishedOrders))

const bySn = (world: World, orderSn: string) =>
  [...world.orders, ...unfinishedOf(world)].filter(({ order_sn }) => order_sn === orderSn)

function withRequest(world: World, order: ReleasedOrder): ReleasedOrder {
  const request = world.orderRequests.find((one) => one.order?.order_sn === order.order_sn)
  return request ? { ...order, updateOrder: { status: request.status } } : order
}

serve({
  '/api/car/carCountList': (world, { orderSn, ...fields }: ListFilter & { orderSn?: string }) =>
    (orderSn ? bySn(world, orderSn) : listedOrders(world, fields)).map((order) => withRequest(world, order)),
  '/api/car/getNearOrder': (world, { projectId, carPlateNumber, finishTime, near }) => {
    const abnormal = ordersOf(world, { projectId, plateNumber: carPlateNumber }).filter(isAbnormal)
    const nearestFirst =
      near === 'last'
        ? abnormal.filter(({ finish_time = '' }) => finish_time < finishTime)
        : abnormal.filter(({ finish_time = '' }) => finish_time > finishTime).reverse()
    return nearestFirst.slice(0, 1).map((order) => withRequest(world, order))
  },

  '/api/car/unloading': (world, { orderSn }) => {
    const [{ driverReport, muckplace = '', finish_time, ext_related } = {}] = bySn(world, orderSn)
    const { out_range_distance } = ext_related ?? {}
    const trip = { muckplace, finish_time, out_range_distance, ...placePosition(muckplace) }
    return driverReport ? { ...trip, ...driverReport } : null
  },
  '/api/muckorder/unloading': (world, { orderSn, addr, lat, lng, img }, user) => {
    const [order] = bySn(world, orderSn)
    if (!order) return refuse('工单不存在')
    if (order.order_unloading) return refuse('该工单已卸土')
    const create_time = timeText()
    order.order_unloading = { create_time, driver_user: { username: user?.username } }
    order.driverReport = { create_time, nickname: user?.username, addr, lat, lng, img, is_out_range: 0 }
  },
  '/api/pushnotify': () => null,
})
