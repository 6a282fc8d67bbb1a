/*
 * Keeps each loading in the phone's storage and queues a copy in the outbox for the server.
 * Whether a loading is uploaded isn't stored: held compares the stored loadings with those still
 * in the outbox. The lists that the page asks for all come from held, filtered or cut into pages.
 */
import type { HeldLoading } from '@/api/endpoints/digMachine'
import { sameId, type Id } from '../../src/utils/loose.ts'
import { ok, type NativeMethods, type Surroundings } from './methods.ts'
import type { Outbox } from './outbox.ts'

/**
 * The Swedish locale writes year-month-day and a 24-hour time, which also sorts as text.
 */
const now = () => new Date().toLocaleString('sv')

/** The loadings of an excavator that the phone keeps and uploads. */
export function diggerOrders({ state, storage }: Surroundings, outbox: Outbox) {
  let lastNumber = 0

  /** Newest first. */
  async function held({ diggerId }: { diggerId: Id }) {
    const [loadings, unsent] = await Promise.all([storage.all<HeldLoading>('loading/'), outbox.items()])
    const waiting = new Set(unsent.map(({ data }) => data.loading_sn))
    return loadings
      .filter((loading) => sameId(loading.diggerId, diggerId))
      .map((loading) => ({ ...loading, isUpload: waiting.has(loading.loading_sn) ? 0 : 1 }))
      .reverse()
  }

  async function keep(record: object) {
    // Keeps numbers unique and rising, even for two loadings in one millisecond: if both read
    // 5000, the second gets 5001.
    lastNumber = Math.max(lastNumber + 1, Date.now())
    // A record may bring its own create_time, but the number always comes from here.
    const loading = { create_time: now(), ...record, loading_sn: `ZC${lastNumber}` }
    await storage.set(`loading/${loading.loading_sn}`, loading)
    await outbox.add('/native/loading', loading)
    return loading
  }

  return {
    async uploadDiggerOrder(record) {
      await keep(record)
    },
    GetDiggerList: async (machine) => ok((await held(machine)).filter(({ isUpload }) => !isUpload)),
    DiggerNumber: async (machine) => ok(await held(machine)),
    async DiggerDetailCount({ page, pageSize, ...machine }) {
      // Pages count from 1: page 2 of size 10 takes the items from 10 up to, but not including,
      // 20.
      return ok({ page, list: (await held(machine)).slice((page - 1) * pageSize, page * pageSize) })
    },
    async opencamera(record) {
      const { plateNumber, inImg } = record
      const imgUrl = `loading/${Date.now()}.png`
      const { create_time } = await keep({
        ...record,
        car_plate_number: plateNumber,
        userId: state.user?.id,
        diggerDriverName: state.user?.username,
        imgUrl,
        image: [inImg, imgUrl],
      })
      return ok({ plateNumber, create_time })
    },
    upload: () => void outbox.flush(),
  } satisfies Partial<NativeMethods>
}
