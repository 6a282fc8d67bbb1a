import { showToast } from 'vant'
import type { ApiReply } from '@/api/request'
import { latestOnly } from '@/utils/latestOnly'

interface Outcome<Mutation> {
  /** The statuses that succeed. */
  ok?: number[] | 'any'
  /** The store's mutation that takes the reply's `data`. */
  commit?: Mutation
}

type Endpoint<Req, Reply> = (record: Req) => Promise<Reply>

/** Type check: the action compiles only in a store that has this mutation, with a matching parameter. */
type StoreWith<Mutation extends string, Data> = [Mutation] extends [never]
  ? unknown
  : Record<Mutation, (data: Data) => void>

const mutate = (store: unknown, mutation: string, data: unknown) =>
  (store as Record<string, (data: unknown) => void>)[mutation](data)

/**
 * A store action that only passes a request on, in one line: `AC_getConfig: passThrough(userApi.getConfig)`.
 * Resolves with the reply when its status is 0, rejects with it otherwise.
 */
export function passThrough<Req, Reply extends ApiReply, Mutation extends string = never>(
  endpoint: Endpoint<Req, Reply>,
  { ok = [0], commit }: Outcome<Mutation> = {},
) {
  return async function (this: StoreWith<NoInfer<Mutation>, Reply['data']>, record: Req) {
    const reply = await endpoint(record)
    if (ok !== 'any' && !ok.includes(reply.status)) throw reply
    if (commit) mutate(this, commit, reply.data)
    return reply
  }
}

/** Like `passThrough`, but resolves with the reply's `data` alone. */
export function passData<Req, Data, Mutation extends string = never>(
  endpoint: Endpoint<Req, ApiReply<Data>>,
  outcome?: Outcome<Mutation>,
) {
  const action = passThrough(endpoint, outcome)
  return async function (this: StoreWith<NoInfer<Mutation>, Data>, record: Req) {
    return (await action.call(this, record)).data
  }
}

/** Passes a request on, and gives its answer to a mutation unless a newer request was made since. */
export function passNewest<Req, Reply extends ApiReply, Mutation extends string>(
  endpoint: Endpoint<Req, Reply>,
  mutation: Mutation,
  newest = latestOnly(),
) {
  const ask = passThrough(endpoint)
  return async function (this: StoreWith<Mutation, Reply['data']>, record: Req) {
    const isNewest = newest()
    const reply = await ask(record)
    if (isNewest()) mutate(this, mutation, reply.data)
    return reply
  }
}

/** For "add" requests: the status `known` also resolves, with a message that says why nothing was added. */
export function passAddition<Req, Reply extends ApiReply>(
  endpoint: Endpoint<Req, Reply>,
  { added, known }: { added: string; known: number },
) {
  const add = passThrough(endpoint, { ok: [0, known] })
  return async (record: Req) => {
    const reply = await add(record)
    const message = reply.status === 0 ? added : reply.errmsg
    if (message) showToast(message)
    return reply
  }
}
