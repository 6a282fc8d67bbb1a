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
  /** Whether the phone's copy, or its absence, may settle the promise. */
  copySettles?: boolean
  /** A lost network rejects nothing as long as the phone may still answer. */
  copyDecides?: boolean
}

/**
 * Asks the server and the phone's store at the same time, so that the gate works without a network.
 * Resolves with the server's reply, or with nothing when the phone was first. A copy never replaces
 * what the server has already answered.
 */
export function dualRead<Data>({
  key,
  server,
  apply,
  isWanted = () => true,
  copySettles = true,
  copyDecides = false,
}: DualRead<Data>) {
  return new Promise<ApiReply<Data> | undefined>((resolve, reject) => {
    let fresh = false

    server()
      .then(
        (reply) => {
          if (reply.status !== 0) return reject(reply)
          fresh = true
          jsbridge.saveData({ key, value: JSON.stringify(reply.data) })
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
        if (fresh) return
        if (isWanted()) apply(copy as Data, 'phone')
        if (copySettles) resolve(undefined)
      },
      () => copySettles && reject(new Error(`nothing stored under ${key}`)),
    )
  })
}
