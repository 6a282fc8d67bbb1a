import { insist, isUnanswered, jsbridge, succeeded } from '@/api/jsbridge'

/** The plate check is on until the user or the automatic release switches it off. */
export async function prepareSmartCheck(key: string) {
  const stored = await insist(jsbridge.getData, { key })
  if (stored && !succeeded(stored) && !isUnanswered(stored)) jsbridge.saveData({ key, value: '1' })
}
