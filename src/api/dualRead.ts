import { jsbridge } from './jsbridge'
import { getNativeJSON } from './nativeStore'
import type { ApiReply } from './request'

interface DualRead<Data> {
  /** Where the phone keeps its copy. */
  key: string
  server: () => Promise<ApiReply<Data>>
  /** Called for the phone's copy, for the server's answer, or for both, in this order. */
  apply: (data: Data, from: 'phone' | 'server') => void
  /** False once the answer's site, user or choice is no longer the one shown. */
  isWanted?: () => boolean
}

let questions = 0
/** By key: the number of the latest request that the server has answered. */
const answered = new Map<string, number>()

/**
 * Asks the server, and applies the phone's copy until it answers, so that the gate works without a network.
 * The promise is the server's alone: it resolves with the reply, and rejects when that is refused or lost.
 * Neither a copy nor an older answer replaces what the server has said since.
 */
export async function dualRead<Data>({ key, server, apply, isWanted = () => true }: DualRead<Data>) {
  const question = ++questions
  const lastAnswered = () => answered.get(key) ?? 0

  const asked = server()
  readPhoneCopy<Data>(key, lastAnswered, (copy) => {
    if (isWanted()) apply(copy, 'phone')
  }).catch(() => {})

  const reply = await asked
  if (reply.status !== 0) throw reply
  if (lastAnswered() < question) {
    answered.set(key, question)
    jsbridge.saveData({ key, value: JSON.stringify(reply.data ?? null) })
    if (isWanted()) apply(reply.data, 'server')
  }
  return reply
}

/** Passes the phone's copy to `take`, unless `current()` changed meanwhile. False when the read fails. */
export async function readPhoneCopy<Data>(key: string, current: () => unknown, take: (copy: Data) => void) {
  const before = current()
  const copy = await getNativeJSON<Data>(key, true).catch(() => undefined)
  if (copy !== undefined && copy !== '' && current() === before) take(copy)
  return copy !== undefined
}
