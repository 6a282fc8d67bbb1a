import { isOn, sameId, type Id } from '../../../src/utils/loose.ts'
import { camelToSnake } from '../../../src/utils/text.ts'
import { changeOrder, type Changes } from '../../data/orderChange.ts'
import type { Person } from '../../data/people.ts'
import type { ReleasedOrder } from '../../data/orders.ts'
import { newId } from '../../data/sites.ts'
import { refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { siteOf } from '../find.ts'
import { relink } from '../site/loadings.ts'

export function orderOf(world: World, id: Id | undefined) {
  const order = world.orders.find((one) => sameId(one.id, id))
  if (!order) throw refuse('工单不存在')
  return order
}

/** Notes who did what to an order, newest first. */
export function note(order: ReleasedOrder, operation_type: number, user?: Person, more: object = {}) {
  const operation = {
    operation_type,
    operator: { username: user?.username },
    operation_time: timeText(),
    ...more,
  }
  order.operate_related = [operation, ...(order.operate_related ?? [])]
}

/** Fields whose name on an order isn't simply the one of the request in snake case. */
const recordNames: Record<string, string> = {
  plateNumber: 'car_plate_number',
  carCompanyId: 'car_company_id_FK',
  driverId: 'driver_user_id_FK',
  muckType: 'mucktype',
  muckTypeId: 'mucktype_id_FK',
  muckplaceId: 'muckplace_id_FK',
  diggerId: 'digger_id_FK',
  customizedId: 'customizedId',
  customizedTitle: 'customizedTitle',
}

function change(
  world: World,
  order: ReleasedOrder,
  { loadingSn, ...changes }: Changes,
  operation_remark?: string,
  user?: Person,
) {
  const named = Object.entries(changes).map(([key, value]) => [recordNames[key] ?? camelToSnake(key), value])
  const update: Changes = Object.fromEntries(named)
  if (update.muckplace_id_FK === '') update.muckplace_id_FK = 0
  const content = changeOrder(order, update)
  if (typeof loadingSn === 'string') {
    content.before.loadingSn = order.digger_loading?.digger_loading_number
    content.update.loadingSn = loadingSn
    relink(world, order, loadingSn)
  }
  note(order, 3, user, { operation_remark, content })
}

const remove = (order: ReleasedOrder, operation_remark?: string, user?: Person) => {
  order.status = -1
  note(order, 7, user, { operation_remark })
}

const makeNormal = (order: ReleasedOrder, user?: Person) => {
  order.normal = '1'
  note(order, 13, user)
}

interface Update {
  orderId: Id
  remark?: string
  userId?: Id
  operationImage?: string
}

interface Wish {
  orderId: Id
  remark?: string
  /** 1 makes it normal, 2 changes it; else it is to be deleted. */
  type?: Id
  carCompanyId?: Id
  after?: Changes
}

function ask(world: World, { orderId, remark, type = 0, carCompanyId, after }: Wish, user?: Person) {
  const order = orderOf(world, orderId)
  const { order_sn, project_title, abnormal_remark, status } = order
  if (sameId(type, 0)) order.apply_related = { status: 0 }
  else order.updateOrder = { status: 0 }
  world.orderRequests.unshift({
    id: newId(),
    type,
    status: 0,
    user: { username: user?.username, mobile: user?.mobile },
    create_time: timeText(),
    info: { remark },
    order: { order_sn, project_title, abnormal_remark, status },
    after: after && { ...after, carCompanyId },
  })
}

serve({
  '/api/order/deleteOrder': (world, { orderId, remark }, user) =>
    remove(orderOf(world, orderId), remark, user),
  '/api/order/updateOrder': (
    world,
    { orderId, remark, userId: _userId, operationImage, ...changes }: Update,
    user,
  ) => {
    const reason = operationImage ? `${operationImage}||${remark}` : remark
    change(world, orderOf(world, orderId), changes, reason, user)
  },
  '/api/order/orderToNormal': (world, { orderId }, user) => {
    const order = orderOf(world, orderId)
    const { work } = siteOf(world, order.project_id_FK).projectConfig
    if (!isOn(work?.auditAbnormal)) return makeNormal(order, user)
    ask(world, { orderId: order.id, type: 1 }, user)
    return refuse('已提交工地老板审核', -4)
  },

  '/api/order/applyUpdateOrder ': ask,
  '/api/order/applyUpdateOrderList': (world) => world.orderRequests,
  '/api/order/auditUpdateOrder': (world, { auditId, status }, user) => {
    const request = world.orderRequests.find(({ id }) => sameId(id, auditId))
    if (!request) return refuse('申请不存在')
    request.status = status
    const order = world.orders.find(({ order_sn }) => order_sn === request.order?.order_sn)
    if (!order) return
    if (sameId(request.type, 0)) order.apply_related = undefined
    else order.updateOrder = { status }
    if (Number(status) !== 2) return
    if (sameId(request.type, 1)) makeNormal(order, user)
    else if (request.after) change(world, order, request.after, request.info?.remark, user)
    else remove(order, request.info?.remark, user)
  },
})
