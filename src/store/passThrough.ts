import type { ApiReply } from '@/api/request'

interface Outcome {
  /** The statuses that succeed. */
  ok?: number[] | 'any'
  /** The store's mutation that takes the reply's `data`. */
  commit?: string
}

type Endpoint<Req, Reply> = (record: Req) => Promise<Reply>
type Mutations = Record<string, (data: unknown) => void>

/**
 * A store action that only passes a request on, in one line: `AC_getConfig: passThrough(userApi.getConfig)`.
 * Resolves with the reply when its status is 0, rejects with it otherwise.
 */
export function passThrough<Req, Reply extends ApiReply>(
  endpoint: Endpoint<Req, Reply>,
  { ok = [0], commit }: Outcome = {},
) {
  return async function (this: unknown, record: Req) {
    const reply = await endpoint(record)
    if (ok !== 'any' && !ok.includes(reply.status)) throw reply
    if (commit) (this as Mutations)[commit](reply.data)
    return reply
  }
}

/** The same for actions that resolve with the reply's `data` alone. */
export function passData<Req, Data>(endpoint: Endpoint<Req, ApiReply<Data>>, outcome?: Outcome) {
  const action = passThrough(endpoint, outcome)
  return async function (this: unknown, record: Req) {
    return (await action.call(this, record)).data
  }
}
