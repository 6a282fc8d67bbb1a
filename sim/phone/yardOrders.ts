/*
 * Keeps the weighings of a material yard on the phone and queues each for upload. All four kinds
 * are stored by the same function and differ only in their type number. The list of orders shows
 * just those that still wait in the outbox, matched by ID.
 */
import type { Id } from '../../src/utils/loose.ts'
import { no, ok, type NativeMethods, type Surroundings } from './methods.ts'
import type { Outbox } from './outbox.ts'

interface Held {
  ID: number
  /** 1 in, 2 out, 3 and 4 their second weighings */
  type: number
  /** The whole record as JSON text. */
  date: string
  isUpload: 0 | 1
}

/** The weighings of a material yard that the phone keeps and uploads. */
export function yardOrders({ storage }: Surroundings, outbox: Outbox) {
  const find = (id: Id) => storage.get<Held>(`yard/${id}`)
  const save = (held: Held) => storage.set(`yard/${held.ID}`, held)

  const keep = (type: number) => async (record: object) => {
    // The time in milliseconds serves as storage key and as the link between the held order and
    // its item in the outbox.
    const ID = Date.now()
    // The held text gets a status of 1, while the outbox gets the record as the page sent it.
    await save({ ID, type, date: JSON.stringify({ ...record, status: 1 }), isUpload: 0 })
    await outbox.add('/native/yardOrder', { ID, type, record })
    return ok({ ...record })
  }

  return {
    sgInOrder: keep(1),
    sgOutOrder: keep(2),
    sgInSupplyInfo: keep(3),
    sgOutSupplyInfo: keep(4),
    async GetSupplyList() {
      const waiting = new Set((await outbox.items()).map(({ data }) => data.ID))
      return ok((await storage.all<Held>('yard/')).filter(({ ID }) => waiting.has(ID)))
    },
    async GetSupplybyid({ id }) {
      const held = await find(id)
      // The record is returned as the JSON text in which it is held, not as an object.
      return held ? ok(held.date) : no('没有该工单')
    },
    async updateSupplyByid({ id, data }) {
      const held = await find(id)
      if (!held) return no('没有该工单')
      await save({ ...held, date: data })
      return ok(data)
    },
  } satisfies Partial<NativeMethods>
}
