type Field = 'errmsg' | 'msg' | 'message'

/** A page's own failure messages. A plain string is the `fallback`. */
export type Wording =
  | string
  | {
      /** When the failure carries no text. */
      fallback?: string
      /** When the network is lost. */
      lost?: string
      /** The members of the failure that may hold its text, in their order. */
      fields?: Field[]
    }

/** Shows the server's message, or else this text, which also serves for a lost network. */
export const serverWordsOr = (text: string): Wording => ({ fallback: text, lost: text })

/** How the browsers and the request layer name a lost network. */
const LOST_NETWORK = /^(Network Error|timeout of \d+ms exceeded|Failed to fetch|Load failed)$/

const textsOf = (failure: unknown) => (failure ?? {}) as Partial<Record<Field, string>>

export const isLostNetwork = (failure: unknown) => LOST_NETWORK.test(textsOf(failure).message ?? '')

/** A request's failure has one of these; anything else has failed before or after it. */
interface FailedRequest {
  /** The server's refusal. */
  status?: unknown
  /** An HTTP error. */
  reply?: { code: number }
  neverLeft?: boolean
}

/**
 * What became of a request: refused by the server, or unanswered, and then it may have arrived all the same.
 * Undefined if none has left the phone.
 */
export function outcomeOf(failure: unknown) {
  const { status, reply, neverLeft } = (failure ?? {}) as FailedRequest
  if (neverLeft) return
  if (isLostNetwork(failure) || (reply && reply.code >= 500)) return 'unanswered'
  return reply || status !== undefined ? 'refused' : undefined
}

/** What to tell the user about a failure: the lost network first, then the first text that it carries. */
export function failureText(failure: unknown, wording: Wording = {}) {
  const {
    fallback = '操作失败，请重试',
    lost = '网络信号差，请检查!',
    fields = ['errmsg', 'msg'],
  } = typeof wording === 'string' ? { fallback: wording } : wording
  if (isLostNetwork(failure)) return lost
  const texts = fields.map((field) => textsOf(failure)[field])
  return texts.find((text) => text && typeof text === 'string') ?? fallback
}
