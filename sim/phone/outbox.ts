import type { Surroundings } from './methods.ts'

interface Item {
  key: string
  path: string
  data: { orderSn?: string; [member: string]: unknown }
}

const orderPaths = ['/native/order', '/native/yardOrder', '/native/loading']

/** Whatever the phone has to send waits here until the network is up. */
export function createOutbox({ storage, server, change }: Surroundings) {
  let count = 0
  let sending: Promise<void> | undefined
  let timer: ReturnType<typeof setTimeout> | undefined

  async function sendAll() {
    for (let item = await next(); item; item = await next()) {
      await server(item.path, item.data)
      await storage.remove(item.key)
    }
  }
  const items = () => storage.all<Item>('send/')

  /** Also tells the panel how many orders are waiting. */
  async function next() {
    const waiting = await items()
    change({ unsentOrders: waiting.filter(({ path }) => orderPaths.includes(path)).length })
    return waiting[0]
  }

  /** One at a time and in order; tries again every three seconds. */
  function flush() {
    clearTimeout(timer)
    sending ??= sendAll()
      .catch(() => void (timer = setTimeout(() => void flush(), 3000)))
      .finally(() => (sending = undefined))
    return sending
  }

  return {
    flush,
    items,
    async add(path: string, data: Item['data']) {
      const key = `send/${Date.now()} ${String(++count).padStart(6, '0')}`
      await storage.set(key, { key, path, data })
      void flush()
    },
  }
}

export type Outbox = ReturnType<typeof createOutbox>
