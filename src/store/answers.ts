import { showToast } from 'vant'
import type { ApiReply } from '@/api/request'
import { latestOnly } from '@/utils/latestOnly'
import { passThrough } from './passThrough'

type Endpoint<Req, Reply> = (record: Req) => Promise<Reply>
type Mutations = Record<string, (data: unknown) => void>

/** Passes a request on, and gives its answer to a mutation unless something newer has been asked since. */
export function passNewest<Req, Reply extends ApiReply>(
  endpoint: Endpoint<Req, Reply>,
  mutation: string,
  newest = latestOnly(),
) {
  const ask = passThrough(endpoint)
  return async function (this: unknown, record: Req) {
    const isNewest = newest()
    const reply = await ask(record)
    if (isNewest()) (this as Mutations)[mutation](reply.data)
    return reply
  }
}

/** Adds something. The status `known` succeeds too: the server then says why nothing was added. */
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
