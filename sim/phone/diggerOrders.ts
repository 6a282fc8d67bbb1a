import { ok, type NativeMethods, type Surroundings } from './methods.ts'
import type { Outbox } from './outbox.ts'

type Loading = Record<string, unknown>

const now = () => new Date().toLocaleString('sv')

/** The loadings of an excavator that the phone keeps and uploads. */
export function diggerOrders({ storage }: Surroundings, outbox: Outbox) {
  const all = async () => (await storage.all<Loading>('loading/')).reverse()

  async function keep(record: object) {
    const loading = { create_time: now(), isUpload: 0, ...record }
    await storage.set(`loading/${Date.now()}`, loading)
    await outbox.add('/native/loading', loading)
    return loading
  }

  return {
    async uploadDiggerOrder(record) {
      await keep(record)
    },
    GetDiggerList: async () => ok(await all()),
    DiggerNumber: async () => ok(await all()),
    async DiggerDetailCount({ page, pageSize }) {
      return ok({ page, list: (await all()).slice((page - 1) * pageSize, page * pageSize) })
    },
    async opencamera(record) {
      const { create_time } = await keep(record)
      return ok({ plateNumber: record.plateNumber, create_time })
    },
    upload: () => void outbox.flush(),
  } satisfies Partial<NativeMethods>
}
