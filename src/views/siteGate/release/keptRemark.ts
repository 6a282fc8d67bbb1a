import { jsbridge } from '@/api/jsbridge'
import { readNativeText } from '@/api/nativeStore'
import { CARD_SIGNING_RELEASE, CARD_SIGNING_RELEASE_RECORD_REMARK } from '@/utils/local_key'
import { is } from '@/utils/loose'

type Id = number | string

const isKept = async (siteId: Id) => is(await readNativeText(`${CARD_SIGNING_RELEASE}_${siteId}`), 1)
const remarkKey = (siteId: Id) => `${CARD_SIGNING_RELEASE_RECORD_REMARK}_${siteId}`

/** The remark of the last release, where the site carries it on; else nothing. */
export const readKeptRemark = async (siteId: Id) =>
  (await isKept(siteId)) ? readNativeText(remarkKey(siteId)) : null

export async function keepRemark(siteId: Id, remark: string) {
  jsbridge.saveData({ key: remarkKey(siteId), value: (await isKept(siteId)) ? remark : '' })
}
