import { jsbridge } from '@/api/jsbridge'
import { readNativeText } from '@/api/nativeStore'
import { CARD_SIGNING_RELEASE, CARD_SIGNING_RELEASE_RECORD_REMARK } from '@/utils/local_key'
import { is, type Id } from '@/utils/loose'

const readSwitch = (siteId: Id) => readNativeText(`${CARD_SIGNING_RELEASE}_${siteId}`)
const remarkKey = (siteId: Id) => `${CARD_SIGNING_RELEASE_RECORD_REMARK}_${siteId}`

/** False while the phone hasn't answered, so that the form lacks the kept remark. */
let isRead = true

/** The remark of the last release, if the site carries remarks over; else nothing. */
export async function readKeptRemark(siteId: Id) {
  isRead = false
  const isKept = await readSwitch(siteId)
  const remark = is(isKept, 1) ? await readNativeText(remarkKey(siteId)) : ''
  isRead = isKept !== undefined && remark !== undefined
  return remark
}

export async function keepRemark(siteId: Id, remark: string) {
  if (!remark && !isRead) return
  const isKept = (await readSwitch(siteId)) ?? 1
  jsbridge.saveData({ key: remarkKey(siteId), value: is(isKept, 1) ? remark : '' })
}
