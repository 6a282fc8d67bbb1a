/*
 * Keeps the entries and releases of building sites in the phone's storage and queues them for the
 * server. Each order is stored under its number, and whether it counts as uploaded isn't stored
 * but derived from the outbox at each reading. A release takes over data from the truck's entry
 * and replaces it. Later changes are written into the held order, added to its history and sent
 * separately from the record that was first handed over. The queries all read through the same
 * list, so they agree on order and upload state.
 */
import type { Id } from '../../src/utils/loose.ts'
import { groupBy } from '../endpoints/find.ts'
import { heldOrder, type HandedOver, type HeldOrder } from '../data/handedOver.ts'
import { historyOf, type Changes } from '../data/orderChange.ts'
import { no, ok, type NativeMethods, type Surroundings } from './methods.ts'
import type { Outbox } from './outbox.ts'

/**
 * `changed` gathers all changes made on the phone, so that a repeated upload can send them again
 * after the original record.
 */
type Held = HeldOrder & { history?: object[]; changed?: Changes }

interface Modification {
  order_sn: string
  /** The new values, under the names of the held order. */
  after: Changes
  operationRemark?: string
}

/**
 * The Swedish locale writes local time as 2026-03-12 09:48:05, a form that sorts as text in order
 * of time.
 */
const now = () => new Date().toLocaleString('sv')

/**
 * Returns a copy with the newest operation in front; nothing is stored until the caller saves it.
 */
const noted = (order: Held, operation: object): Held => ({
  ...order,
  history: [operation, ...(order.history ?? [])],
})

/**
 * An order without a finish time, even an empty one, is placed by its creation time.
 */
const newestFirst = (a: Held, b: Held) =>
  String(b.finish_time || b.create_time).localeCompare(String(a.finish_time || a.create_time))

/** The entries and releases that the phone keeps and uploads. */
export function siteOrders({ state, storage, page }: Surroundings, outbox: Outbox) {
  const save = (order: Held) => storage.set(`order/${order.order_sn}`, order)

  async function all() {
    // An order counts as uploaded when nothing that waits in the outbox carries its number.
    const waiting = new Set((await outbox.items()).map(({ data }) => data.orderSn))
    return (await storage.all<Held>('order/')).map((order): Held => {
      const uploaded = waiting.has(order.order_sn) ? 0 : 1
      return { ...order, isupload: uploaded, uploaded }
    })
  }
  const find = async (sn: string) => (await all()).find((order) => order.order_sn === sn)

  const ofSite = async (projectId: Id, plate?: string) =>
    (await all())
      .filter((order) => String(order.project_id_FK) === String(projectId))
      .filter((order) => !plate || order.car_plate_number === plate)
      .sort(newestFirst)

  const uploadChange = (orderSn: string, changed: Changes) =>
    outbox.add('/native/orderChange', { orderSn, changed })

  // The record goes into the outbox before its changes, since a change refers to an order by its
  // number.
  async function upload({ jsonstr = '{}', order_sn, changed }: Held) {
    await outbox.add('/native/order', JSON.parse(jsonstr))
    if (changed) await uploadChange(order_sn, changed)
  }

  return {
    async inOrder(record) {
      const order = heldOrder(record as HandedOver)
      await save(order)
      await upload(order)
    },
    async outOrder(handed) {
      const record = handed as HandedOver
      const [last] = await ofSite(record.projectId, record.plateNumber)
      const order = heldOrder(record)
      // Index 0 marks an entry and 1 a release. Only if the truck's newest order here is an entry
      // does the release continue it; after an earlier release it stands alone.
      if (last?.index === 0) {
        const { create_time, manage_in_name, in_img_path, muckplace, mucktype } = last
        Object.assign(order, { create_time, manage_in_name, in_img_path })
        // The entry's place and soil move to names of their own, because the release has its own
        // `muckplace` and `mucktype`.
        Object.assign(order, { in_muckplace: muckplace, in_mucktype: mucktype })
        // The removal comes before the saving, so a release that bears the same number as its
        // entry isn't deleted again.
        await storage.remove(`order/${last.order_sn}`)
      }
      await save(order)
      await upload(order)
      return ok({ ...record })
    },

    async queryOrderStatus({ plateNumber, projectId }) {
      const [last] = await ofSite(projectId, plateNumber)
      if (last?.index !== 0) return no('没有进场记录')
      const { create_time: createTime, in_weight: inWeight, muckplace } = last
      return ok({ index: 0, orderInfo: { createTime, inWeight, muckplace } })
    },
    async queryLXDOrderOnly({ plateNumber, projectId }) {
      const last = (await ofSite(projectId, plateNumber)).find((order) => order.index === 1)
      return last ? ok({ finishTime: last.finish_time }) : no('没有放行记录')
    },

    carCount: async ({ projectId }) => ok(await ofSite(projectId)),
    // The defaults leave both ends open: every text is at or after '', and a time that begins with
    // a year like 2026 comes before '9'.
    async carCountInfo({ projectId, plate, startTime = '', endTime = '9' }) {
      const orders = await ofSite(projectId, plate)
      const time = (order: Held) => String(order.finish_time || order.create_time)
      return ok(orders.filter((order) => time(order) >= startTime && time(order) <= endTime))
    },
    async carCountByPage({ projectId, page, pageSize }) {
      const trucks = Object.values(groupBy(await ofSite(projectId), (order) => order.car_plate_number))
      // Pages count from 1 and hold trucks, not orders: page 2 with a size of 10 takes the trucks
      // at indexes 10 to 19. The first order of each group stands for its truck.
      const list = trucks.slice((page - 1) * pageSize, page * pageSize).map((orders) => ({
        ...orders[0],
        total: orders.length,
        uploadcount: orders.filter(({ uploaded }) => uploaded).length,
      }))
      return ok({ page, list })
    },
    async carCountInfoFromSn({ sn }) {
      const order = await find(sn)
      return order ? ok(order) : no('没有该工单')
    },

    async rePrintBySn({ sn }) {
      const order = await find(sn)
      if (!order) return no('没有该工单')
      // The page gets the order as it was before this print was noted in its history.
      page('webPrint', order)
      await save(noted(order, { type: 1, printCount: 1, username: state.user?.username, create_time: now() }))
    },
    async modifyOrder(change) {
      const { order_sn, after, operationRemark } = change as Modification
      const order = await find(order_sn)
      if (!order) return no('没有该工单')
      // The custom content stands only in the record that was handed over.
      const record = JSON.parse(order.jsonstr ?? '{}')
      // The page changes the digger as `digger_id_FK`, but the order holds it as `digger_id`. The
      // value comes from the change, else from the record, else from the order itself.
      const {
        customizedId,
        customizedTitle,
        digger_id_FK: digger_id = order.digger_id,
      } = { ...record, ...after }
      const operation = {
        operation_type: 3,
        operator: { username: state.user?.username },
        operation_time: now(),
        operation_remark: operationRemark,
      }
      // The history is computed from the values before the change, so `after` is spread behind it.
      // In the JSON text only the custom content is renewed; the other new values reach a repeated
      // upload through `changed`.
      await save({
        ...noted(order, { ...operation, ...historyOf({ ...record, ...order }, after) }),
        ...after,
        digger_id,
        jsonstr: JSON.stringify({ ...record, customizedId, customizedTitle }),
        changed: { ...order.changed, ...after },
      })
      // Only this change is sent, since earlier ones were queued when they were made.
      await uploadChange(order_sn, after)
    },
    async getOrderHistory({ order_sn }) {
      return ok((await find(order_sn))?.history ?? [])
    },
    async updateLXDIsUpload({ order_sn }) {
      const order = await find(order_sn)
      if (order) await upload(order)
    },
    saveCount() {},
  } satisfies Partial<NativeMethods>
}
