import { ask, jsbridge } from './jsbridge'

/** Somebody from the phone's contacts, without blanks and country prefix in his number; null without one. */
export async function pickContact() {
  const reply = await ask(jsbridge.GetStaffList, { flag: 1 })
  const { mobile, name = '' } = reply?.data?.[0] ?? {}
  const number = String(mobile ?? '')
    .replace('+86', '')
    .replace(/\s/g, '')
  return number ? { mobile: number, name } : null
}
