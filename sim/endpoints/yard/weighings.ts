/*
 * Takes in the weighings that the phone sends and serves what it needs around them: order numbers,
 * a truck's open order and the print count. A weighed order comes in two steps: register stores
 * the first weighing with status 3, and complete adds the second, sets status 1 and books the
 * stock. Both find the order by its sn, and both ignore a repeated record. Orders live in the
 * shared list of yardsOf, newest first.
 */
import dayjs from 'dayjs'
import type { YardOrder, YardPhotos, YardSupplement } from '@/api/endpoints/ware'
import { yardRecordToServerOrder } from '../../../src/print/otherTickets/yardRecord.ts'
import { parseJson } from '../../../src/utils/json.ts'
import { is, toNumber, type Id } from '../../../src/utils/loose.ts'
import { Unit, type Direction } from '../../../src/utils/yard.ts'
import type { Person } from '../../data/people.ts'
import { newId } from '../../data/sites.ts'
import { firstWeighingOf } from '../../data/yards.ts'
import { refuse } from '../../server/reply.ts'
import { serveNativeApp, serveYard } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { bookYardOrder, yardOf, yardOrderOf, yardOrdersOf, yardsOf, type YardFilter } from './world.ts'

/** The phone may send a record twice: keep only one. */
function register(world: World, direction: Direction, record: YardOrder, user?: Person) {
  const { orders } = yardsOf(world)
  if (orders.some(({ sn }) => sn === record.sn)) return
  // Fields after the spread win over those of the converted record. The project id becomes a
  // number because the opening bookings compare it strictly with the yard's id.
  const order = firstWeighingOf({
    ...yardRecordToServerOrder(record),
    id: newId(),
    direction,
    project_id_FK: Number(record.projectId),
    car_plate_number: record.plateNumber,
    create_time: record.createTime,
    status: 3,
    managerId: user?.id ?? 12,
    checkout: toNumber(record.checkOut, 0),
    muck_order_sn: record.muckOrderSn || '0',
    print_count: 1,
    operate_related: [],
  })
  // What isn't weighed is complete at once.
  orders.unshift(is(record.unitId, Unit.tonnes) ? order : { ...order, status: 1 })
}

function complete(world: World, direction: Direction, record: YardSupplement, user?: Person) {
  const order = yardsOf(world).orders.find(({ sn }) => sn === record.sn)
  // An order with both times has had its second weighing; going on would book its tonnes again. An
  // unknown or deleted order is passed over without an error.
  if (!order || order.status === -1 || (order.weight_load_time && order.weight_empty_time)) return
  const manager = { username: user?.username ?? order.manager_out?.username }
  // Photos of the second weighing replace those under the same key, but the extra ones are joined:
  // ['a'] and ['b'] become ['a', 'b'].
  const [first, second] = [order, record].map(({ img }) => parseJson<YardPhotos>(img, {}))
  const extraImgPath = [...(first.extraImgPath ?? []), ...(second.extraImgPath ?? [])]
  // An incoming truck arrives loaded, so its second weighing is the empty one; an outgoing truck
  // is the other way round.
  Object.assign(
    order,
    direction === 'in'
      ? {
          weight_empty: record.weightEmpty || 0,
          weight_empty_time: record.weightEmptyTime,
          manager_empty: manager,
        }
      : {
          weight_load: record.weightLoad || 0,
          weight_load_time: record.weightLoadTime,
          manager_load: manager,
        },
    {
      status: 1,
      update_time: record.weightEmptyTime ?? record.weightLoadTime,
      img: JSON.stringify({ ...first, ...second, extraImgPath }),
    },
  )
  // Must follow the assignment, since the booking reads both weights and update_time from the
  // order.
  bookYardOrder(yardOf(world, order.project_id_FK), order)
}

serveNativeApp({
  /** `type`: 1 in, 2 out, 3 and 4 their second weighings */
  '/native/yardOrder': (world, { type, record }: { type: number; record: YardOrder }, user) =>
    (type > 2 ? complete : register)(world, type % 2 ? 'in' : 'out', record, user),
})

/**
 * The date and a padded id follow the letters: id 1234 on 2 May 2024 gives RL2405020001234.
 */
const numberWith = (letters: string) => () =>
  `${letters}${dayjs().format('YYMMDD')}${String(newId()).padStart(7, '0')}`

/**
 * Takes the newest order of exactly this plate that lacks one of its two weighing times.
 */
const openOrder = (direction: Direction) => (world: World, truck: YardFilter) =>
  yardOrdersOf(world, direction, truck).find(
    (order) =>
      order.car_plate_number === truck.plateNumber && !(order.weight_load_time && order.weight_empty_time),
  ) ?? refuse('该车辆没有待补充重量的工单')

/** Answers with the count of the earlier prints. */
const print =
  (direction: Direction) =>
  (world: World, { id }: { id?: Id }) => {
    const order = yardOrderOf(world, direction, { id })
    // Copied before the count goes up: with a stored 1 the answer says 1 and the order then holds
    // 2.
    const before = { ...order }
    order.print_count = toNumber(order.print_count, 0) + 1
    return before
  }

// A muck order counts as used only through an incoming order that isn't deleted and whose yard
// isn't in the recycle bin, so deleting the order frees it.
serveYard({
  '/api/inOrder/genSn': numberWith('RL'),
  '/api/outOrder/genSn': numberWith('CL'),
  '/api/inOrder/getOrderByParams': openOrder('in'),
  '/api/outOrder/getOrderByParams': openOrder('out'),
  '/api/inOrder/print': print('in'),
  '/api/outOrder/print': print('out'),
  '/api/inOrder/checkMuckOrderUsed': (world, { sn }) =>
    yardOrdersOf(world, 'in', {}).some((order) => order.muck_order_sn === sn)
      ? refuse('工单已被关联', -2)
      : null,
})
