/*
 * Gives plain released orders a believable history. withStory copies an order and runs over the
 * copy each story whose condition fits its position i, where 0 is the newest. The stories write
 * through note and extend, which put new arrays and objects in place of the old ones.
 * unfinishedOrders and deletedTwins derive further orders from a released one, with ids and
 * numbers of their own.
 */
import dayjs from 'dayjs'
import type { OrderOperation } from '@/api/endpoints/order'
import { timeText } from '../time.ts'
import type { ReleasedOrder } from './orders.ts'
import { newId } from './sites.ts'

/**
 * Changes the given order in place, so it must get a copy whose nested objects are replaced, not
 * edited.
 */
type Story = (order: ReleasedOrder) => void

/** Minutes after the truck has left. */
const at = (order: ReleasedOrder, minutes: number) =>
  timeText(dayjs(order.finish_time).add(minutes, 'minute'))

/**
 * Puts the entry at the front, so callers must add operations in order of time to keep the history
 * newest first. It returns the entry for use in a second list, as reprinted does.
 */
function note(order: ReleasedOrder, minutes: number, operation: OrderOperation) {
  // The operation is spread last so that it can bring its own operator, as the system's deletions
  // do.
  const entry = { operator: { username: '王小敏' }, operation_time: at(order, minutes), ...operation }
  order.operate_related = [entry, ...(order.operate_related ?? [])]
  return entry
}

/**
 * Merges one level deep into a new object. The order's original, which shares the old object after
 * a shallow copy, stays as it was.
 */
const extend = (order: ReleasedOrder, more: ReleasedOrder['ext_related']) =>
  void (order.ext_related = { ...order.ext_related, ...more })

const loaded: Story = (order) => {
  order.digger_loading = {
    digger_loading_number: `ZC${order.order_sn}`,
    status: 1,
    bind_type: 1,
    create_time: at(order, -9),
    car_plate_number: order.car_plate_number,
    car_type_related: { title: '后八轮' },
    digger_related: { number: order.ext_related?.digger_list?.digger_name ?? '卡特320-1号' },
    driver_related: { username: '李铁牛' },
    img_url: 'loading/装车.png',
  }
}

const weighed: Story = (order) => {
  Object.assign(order, { in_weight: 15.2, out_weight: 38.65 })
  extend(order, { in_hopper_status: 1, out_hopper_status: 1 })
}

const signed: Story = (order) =>
  extend(order, {
    img_paths: JSON.stringify({ manageSign: 'uploader/签名.png' }),
    order_remark: '出场前已冲洗轮胎并盖好篷布；司机反映滨河大道施工，改走北环大道，预计晚到二十分钟。',
    label_title: '外运',
  })

const changed: Story = (order) => {
  // The history keeps prices in fen while the order has yuan: a price of 260 is logged as 26000,
  // changed from 24000.
  const fen = Number(order.price) * 100
  // The remark carries a JSON list of photos and the reason, separated by ||. The price change
  // below has a reason only.
  note(order, 4, {
    operation_type: 3,
    operation_remark: `${JSON.stringify(['uploader/现场.png'])}||土类型选错了`,
    content: { before: { mucktype: '混合土' }, update: { mucktype: order.mucktype } },
  })
  note(order, 6, {
    operation_type: 3,
    operation_remark: '按新单价结算',
    content: { before: { price: fen - 2000 }, update: { price: fen } },
  })
}

const reprinted: Story = (order) => {
  order.amount = 2
  // The same entry stands in both lists. printFill must already be set, as releasedOrder does.
  order.printFill = [note(order, 7, { operation_type: 15, content: { printCount: 1 } }), ...order.printFill!]
}

/**
 * Takes the distance from the expected place and returns the story. With 0 metres the driver's
 * report counts as within range.
 */
const unloaded =
  (metresOff: number): Story =>
  (order) => {
    extend(order, { unloading_off: 1, out_range_distance: metresOff })
    order.order_unloading = { create_time: at(order, 38), driver_user: order.driver }
    order.driverReport = {
      create_time: at(order, 38),
      nickname: order.driver_name,
      addr: '广东省深圳市龙岗区沙荷路88号',
      img: 'uploader/卸土.png',
      is_out_range: metresOff ? 1 : 0,
    }
  }

/**
 * The dump confirms at minute 41, three minutes after the driver's unloading report in unloaded.
 */
const received: Story = (order) => {
  const place = { title: order.muckplace, address: '龙岗区沙荷路88号', type: order.mucktype }
  order.muck_place = place
  order.muckplace_related = { type: 0, create_site: 1, address: place.address }
  order.muckplace_unloading = {
    create_time: at(order, 41),
    manager_user: { username: '孙秀英' },
    muck_place: place,
    unloading_area: { place_name: 'A区' },
  }
  extend(order, {
    muckplace_order_related: {
      order_sn: `ZT${order.order_sn}`,
      work_type: '白班',
      finish_time: at(order, 41),
      img_paths: JSON.stringify([`uploader/${order.car_plate_number}.png`]),
    },
  })
}

/** The number of a site's order that has nearly every kind of history. It is the same on every day. */
export const fullOrderSn = (siteId: unknown) => `2600000001${String(siteId)}`

/**
 * The number must be set first, because received builds the dump's order number from it. The
 * stories then run by time, at minutes 4, 6, 7, 38 and 41.
 */
const everything: Story = (order) => {
  order.order_sn = fullOrderSn(order.project_id_FK)
  order.tiandun_car = { ownerName: '深圳市鹏程运输有限公司' }
  order.order_check_ai = [{ id: newId() }]
  for (const story of [signed, changed, reprinted, unloaded(1250), received]) story(order)
}

/** What has happened to the i-th newest order of a site. */
const stories: [happens: (i: number, order: ReleasedOrder) => unknown, Story][] = [
  // Every seventh load has no excavator.
  [(i) => i % 7, loaded],
  [(_, order) => order.in_img_path, weighed],
  [(i) => i === 0, (order) => extend(order, { unloading_off: 1 })],
  [(i) => i === 2, everything],
  [(i) => i > 0 && i % 8 === 0, unloaded(0)],
  [(i) => i % 17 === 5, changed],
  [(i) => i % 19 === 9, reprinted],
  [(i) => i >= 4 * 36, (order) => void (order.finance_done = 1)],
]

/**
 * Several stories may apply: order 22 gets loaded (22 % 7 = 1) and changed (22 % 17 = 5). The copy
 * is shallow, and conditions see what earlier stories have changed.
 */
export function withStory(plain: ReleasedOrder, i: number) {
  const order = { ...plain }
  for (const [happens, story] of stories) if (happens(i, order)) story(order)
  return order
}

/** The number of a site's order that is not out yet (1), awaits a confirmation (3, 5) or was cancelled (-2). */
export const unfinishedOrderSn = (status: number) => `260000009${Math.abs(status)}`

/** One order in each of these states, made from a released one. No list counts them. */
export function unfinishedOrders(released: ReleasedOrder): ReleasedOrder[] {
  const { project_id_FK, project_title, car_plate_number, create_time, work_type, normal } = released
  // A truck that is still inside has only entry data, so nothing about its exit may be carried
  // over. The exit photo serves as its entry photo.
  const entered = {
    ...{ project_id_FK, project_title, car_plate_number, create_time, work_type, normal },
    ...{ manage_in_name: '王小敏', in_img_path: released.out_img_path, in_weight: 15.2 },
  }
  // The new id, number and status come after the spread, or the released order's own would win.
  return [1, 3, 5, -2].map((status) => ({
    ...(status === 1 ? entered : released),
    id: newId(),
    order_sn: unfinishedOrderSn(status),
    status,
  }))
}

/** Now and then a truck was scanned twice, and the second order deleted: by hand, or by the system. */
export function deletedTwins(order: ReleasedOrder, i: number): ReleasedOrder[] {
  // Positions 1, 25, 49 and so on give a deletion by hand, and 8, 32, 56 one by the system.
  if (i % 24 !== 1 && i % 24 !== 8) return []
  // The twin's number is the original's with a 2 appended. note gives the twin a new history
  // array, so the original's history gains no deletion.
  const twin = { ...order, id: newId(), order_sn: `${order.order_sn}2`, status: -1 }
  const byHand = { operation_type: 7, operation_remark: '司机重复扫描，多出一单' }
  note(twin, 5, i % 24 === 1 ? byHand : { operation_type: 9, operator: { username: '系统' } })
  return [twin]
}
