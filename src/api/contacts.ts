import { ask, jsbridge } from './jsbridge'

/** Lets the user pick a phone contact. The number has no spaces or country prefix; null without a number. */
export async function pickContact() {
  const reply = await ask(jsbridge.GetStaffList, { flag: 1 })
  const { mobile, name = '' } = reply?.data?.[0] ?? {}
  const number = String(mobile ?? '')
    .replace('+86', '')
    .replace(/\s/g, '')
  return number ? { mobile: number, name } : null
}
