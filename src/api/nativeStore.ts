import { parseJson } from '@/utils/json'
import { ask, insist, isUnanswered, jsbridge, succeeded, type BridgeReply } from './jsbridge'

function textOf(reply: BridgeReply<{ value?: unknown }> | null) {
  const value = succeeded(reply) ? reply?.data?.value : ''
  return typeof value === 'string' || typeof value === 'number' ? String(value) : ''
}

/**
 * The text that the phone keeps under a key; empty when there is none, or outside the native app.
 * Undefined when the phone doesn't answer in time: something may be stored all the same.
 */
export async function readNativeText(key: string) {
  const reply = await ask(jsbridge.getData, { key })
  return isUnanswered(reply) ? undefined : textOf(reply)
}

export async function saveNativeJSON(key: string, value: unknown) {
  const reply = await ask(jsbridge.saveData, { key, value: JSON.stringify(value) })
  if (!succeeded(reply)) throw reply
  return reply
}

/**
 * Rejects, or with `allowEmpty` gives an empty text, when nothing readable is stored. A phone that stays silent
 * always rejects, so that nobody saves over what it holds.
 */
export async function getNativeJSON<T>(key: string, allowEmpty = false): Promise<T | ''> {
  const reply = await insist(jsbridge.getData, { key })
  if (isUnanswered(reply)) throw reply
  const value = parseJson<T | ''>(textOf(reply), '')
  if (value === '' && !allowEmpty) throw ''
  return value
}

export async function removeNativeKey(key: string) {
  const reply = await ask(jsbridge.removeData, { key })
  if (!succeeded(reply)) throw reply
  return reply
}
