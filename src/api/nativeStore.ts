import { parseJson } from '@/utils/json'
import { ask, jsbridge, succeeded } from './jsbridge'

/** The text that the phone keeps under a key; empty when there is none, or outside the native app. */
export async function readNativeText(key: string) {
  const reply = await ask(jsbridge.getData, { key })
  const value = succeeded(reply) ? reply?.data?.value : ''
  return typeof value === 'string' || typeof value === 'number' ? String(value) : ''
}

export async function saveNativeJSON(key: string, value: unknown) {
  const reply = await ask(jsbridge.saveData, { key, value: JSON.stringify(value) })
  if (!succeeded(reply)) throw reply
  return reply
}

/** Rejects, or with `allowEmpty` gives an empty text, when nothing readable is stored. */
export async function getNativeJSON<T>(key: string, allowEmpty = false): Promise<T | ''> {
  const value = parseJson<T | ''>(await readNativeText(key), '')
  if (value === '' && !allowEmpty) throw ''
  return value
}

export async function removeNativeKey(key: string) {
  const reply = await ask(jsbridge.removeData, { key })
  if (!succeeded(reply)) throw reply
  return reply
}
