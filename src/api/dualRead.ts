import { isUnanswered, jsbridge } from './jsbridge'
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
  /** Whether the phone's copy, or its absence, may settle the promise. */
  copySettles?: boolean
  /** Inside the app, a failed request doesn't reject: the phone's copy settles the promise. */
  copyDecides?: boolean
  /** A missing copy doesn't reject: the server's reply settles the promise. */
  copyOptional?: boolean
}

let questions = 0
/** By key: the number of the latest request that the server has answered. */
const answered = new Map<string, number>()

/**
 * Asks the server and the phone's store at the same time, so that the gate works without a network.
 * Resolves with the server's reply, or with nothing when the phone was first. Neither a copy nor an older
 * answer replaces what the server has said since.
 */
export function dualRead<Data>({
  key,
  server,
  apply,
  isWanted = () => true,
  copySettles = true,
  copyDecides = false,
  copyOptional = false,
}: DualRead<Data>) {
  return new Promise<ApiReply<Data> | undefined>((resolve, reject) => {
    const question = ++questions
    const lastAnswered = () => answered.get(key) ?? 0
    const before = lastAnswered()

    const asked = server()
    asked
      .then(
        (reply) => {
          if (reply.status !== 0) return reject(reply)
          if (lastAnswered() > question) return resolve(reply)
          answered.set(key, question)
          jsbridge.saveData({ key, value: JSON.stringify(reply.data ?? null) })
          if (isWanted()) apply(reply.data, 'server')
          resolve(reply)
        },
        (error) => {
          if (!copyDecides || !window.trv_app) reject(error)
        },
      )
      .catch(reject)

    if (!window.trv_app) return
    getNativeJSON<Data>(key).then(
      (copy) => {
        if (lastAnswered() === before && isWanted()) apply(copy as Data, 'phone')
        if (copySettles) resolve(undefined)
      },
      (failure) => {
        if (copyOptional || isUnanswered(failure)) asked.catch(reject)
        else if (copySettles) reject(new Error(`nothing stored under ${key}`))
      },
    )
  })
}

/** Passes the phone's copy to `take`, unless `current()` changed meanwhile. False when the read fails. */
export async function readPhoneCopy<Data>(key: string, current: () => unknown, take: (copy: Data) => void) {
  const before = current()
  const copy = await getNativeJSON<Data>(key, true).catch(() => undefined)
  if (copy !== undefined && copy !== '' && current() === before) take(copy)
  return copy !== undefined
}
