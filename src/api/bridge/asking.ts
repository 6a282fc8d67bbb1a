import { is } from '@/utils/loose'
import { invoke, type BridgeReply, type NativeMethod } from './methods'
import type { Flag, PlateScan } from './records'

export const succeeded = (reply: { status: number | string } | null | undefined) => is(reply?.status, 0)

const noAnswer: BridgeReply = { status: 'no answer', errmsg: '手机没有响应，请重试', data: undefined }

/** The phone did not answer in time. Treat it as a failure, never as "nothing is stored". */
export const isUnanswered = (reply: unknown) => reply === noAnswer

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
      resolve(noAnswer as Reply)
    }
    const timer = method.deadline && setTimeout(giveUp, method.deadline)
    method(params, (reply) => {
      clearTimeout(timer)
      take?.(reply)
    })
  })
}

/** Like `ask`, but tries up to `tries` times when it times out. The first answer wins, even a late one. */
export function insist<Params, Reply>(method: NativeMethod<Params, Reply>, params: Params, tries = 3) {
  return new Promise<Reply | null>((resolve, reject) => {
    let isAnswered = false
    function take(reply: Reply | null) {
      isAnswered = true
      resolve(reply)
    }
    async function askOn() {
      let reply = await ask(method, params, take)
      while (isUnanswered(reply) && !isAnswered && --tries) reply = await ask(method, params, take)
      take(reply)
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

/** The plate scan as a promise: resolves only for the phone's "0". */
export const scanPlateAsync = (params: { projectName?: string; notUploadnow?: Flag } = {}) =>
  invokeNative<PlateScan>({ url: 'ScanPlate', params })
