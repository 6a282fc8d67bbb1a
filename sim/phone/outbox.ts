import type { Surroundings } from './methods.ts'

interface Item {
  key: string
  path: string
  data: { orderSn?: string; [member: string]: unknown }
}

/** Whatever the phone has to send waits here until the network is up. */
export function createOutbox({ storage, server }: Surroundings) {
  let count = 0
  let sending: Promise<void> | undefined
  let timer: ReturnType<typeof setTimeout> | undefined

  async function sendAll() {
    for (let [item] = await items(); item; [item] = await items()) {
      await server(item.path, item.data)
      await storage.remove(item.key)
    }
  }
  const items = () => storage.all<Item>('send/')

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
