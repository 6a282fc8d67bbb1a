import { is } from '@/utils/loose'
import { invoke, type BridgeReply, type NativeMethod } from './methods'

export const succeeded = (reply: { status: number | string } | null | undefined) => is(reply?.status, 0)

const NO_ANSWER = 'no answer'

/** The phone did not answer in time. Treat it as a failure, never as "nothing is stored". */
export const isUnanswered = (reply: unknown) => (reply as BridgeReply | null)?.status === NO_ANSWER

/**
 * The reply as a promise. Outside the native app, where none would ever come, it is null at once.
 * A reply that misses the method's deadline goes to `onLate`.
 */
export function ask<Params, Reply>(
  method: NativeMethod<Params, Reply>,
  params: Params,
  onLate?: (reply: Reply) => void,
) {
  return new Promise<Reply | null>((resolve) => {
    if (!window.trv_app) return resolve(null)
    let take: typeof onLate = resolve
    function giveUp() {
      take = onLate
      // A new record each time: a failure is shown only once.
      resolve({ status: NO_ANSWER, errmsg: '手机没有响应，请重试', data: undefined } as Reply)
    }
    const timer = method.deadline && setTimeout(giveUp, method.deadline)
    method(params, (reply) => {
      clearTimeout(timer)
      take?.(reply)
    })
  })
}

/** Like `ask`, but tries up to three times when it times out. The first answer wins, even a late one. */
export function insist<Params, Reply>(
  method: NativeMethod<Params, Reply>,
  params: Params,
  onLate?: (reply: Reply) => void,
) {
  return new Promise<Reply | null>((resolve, reject) => {
    let isAnswered = false
    let hasGivenUp = false
    function take(reply: Reply | null) {
      if (isAnswered) return
      isAnswered = true
      if (hasGivenUp && reply) onLate?.(reply)
      else resolve(reply)
    }
    async function askOn() {
      let reply = await ask(method, params, take)
      for (let tries = 2; isUnanswered(reply) && !isAnswered && tries; tries--)
        reply = await ask(method, params, take)
      if (!isUnanswered(reply)) return take(reply)
      hasGivenUp = true
      resolve(reply)
    }
    askOn().catch(reject)
  })
}

/** One native call that rejects unless the phone answers "0". Outside the app it settles only with `isPC`. */
export function invokeNative<Data = unknown>({
  url,
  params = {},
  sysType = 'system',
  timeout = 6000,
  isPC = false,
  active = false,
}: {
  url: string
  params?: object
  sysType?: string
  timeout?: number
  isPC?: boolean
  /** Give up after `timeout`. */
  active?: boolean
}) {
  return new Promise<BridgeReply<Data>>((resolve, reject) => {
    if (!window.trv_app) {
      if (isPC) resolve({ status: 'pc', errmsg: 'pc端请求', data: undefined as Data })
      return
    }
    const timer = active
      ? setTimeout(() => reject({ status: 500, errmsg: '接口超时', data: params }), timeout)
      : undefined
    invoke(sysType, url, params, (reply: BridgeReply<Data>) => {
      clearTimeout(timer)
      if (reply.status === '0') resolve(reply)
      else reject(reply)
    })
  })
}
