import { showToast } from 'vant'
import { ask, jsbridge } from '@/api/jsbridge'
import { uploadNativeImage } from '@/api/upload'
import type { TicketOrder } from '@/api/endpoints/order'
import { printOrderTicket, type SitePrinting } from '@/print/printTicket'
import { toNumber, type Id } from '@/utils/loose'
import { nativeOrderToServerOrder } from '@/utils/order'
import type { OrderPhoto, ReleaseOrder } from './releaseOrder'
import type { ReleaseWatermark } from './watermark'

interface Effort {
  orderFinishTimeStart: number
  clickChangePlate: number
  clickPrint: number
}

/** Prints the ticket of an order as the phone has stored it. */
export function printReleaseTicket(
  stored: object,
  { orderInfo, orderLinkdiggerName }: { orderInfo: ReleaseOrder; orderLinkdiggerName: string },
  site: SitePrinting,
) {
  const { diggerLoadingId, minmanageSign } = orderInfo
  try {
    const order = nativeOrderToServerOrder(stored) as unknown as TicketOrder
    if (diggerLoadingId) order.digger_name = orderLinkdiggerName
    if (minmanageSign) order.ext_related = { manageSignBase64: minmanageSign }
    printOrderTicket(order, site)
  } catch {
    showToast('放行成功，打印异常')
  }
}

/** Reports to the analytics how long a release took, and what the user had to correct. */
export function reportRelease(userId: Id, { orderFinishTimeStart, clickChangePlate, clickPrint }: Effort) {
  const { appVersion, webVersion } = window
  const orderFinishTime = ((Date.now() - orderFinishTimeStart) / 1000).toFixed(2)
  const report = { userId, orderFinishTime, clickChangePlate, clickPrint, appVersion, webVersion }
  try {
    jsbridge.saveCount({ data: JSON.stringify(report) })
  } catch {
    // An analytics failure must not affect the release.
  }
}

export type ReleasePhotos = Pick<
  ReleaseOrder,
  'userId' | 'scan_plant_pic' | 'path' | 'extraImgPath' | 'sceneImg'
>

/** 'unstamped entry': the phone has kept the photos back for the site's watermark, which an entry doesn't get. */
type Passage = 'entry' | 'unstamped entry' | 'exit' | 'stamped exit'

/** The photos that the page has to upload itself; which ones depends on the native app's build. */
export function photosToUpload(record: ReleasePhotos, passage: Passage, build: number) {
  const { scan_plant_pic: url = '', path, extraImgPath, sceneImg } = record
  if (passage === 'stamped exit') return build < 198 ? sceneImg : []
  const scan = passage !== 'exit' || build < 115 ? [{ url, path }] : []
  if (passage === 'unstamped entry' || build < 115) return [...scan, ...extraImgPath]
  if (build > 115) return [...scan, ...sceneImg]
  return scan
}

async function nativeBuild() {
  const app = await ask(jsbridge.getVersion, {})
  return toNumber((app?.data ?? window.appInfo)?.version, NaN)
}

function upload({ userId }: ReleasePhotos, photos: OrderPhoto[]) {
  for (const { url, path } of photos) {
    // One without picture data was uploaded when it was taken; a web address comes from the image host.
    if (url && path && !/^https?:/.test(url)) uploadNativeImage(userId, url, path)
  }
}

export async function handOverEntryPhotos(record: ReleaseOrder, hasWatermark: boolean) {
  upload(record, photosToUpload(record, hasWatermark ? 'unstamped entry' : 'entry', await nativeBuild()))
}

function stampPhotos({ path, extraImgPath, sceneImg }: ReleasePhotos, { save, items }: ReleaseWatermark) {
  const paths = [path, ...[...extraImgPath, ...sceneImg].map((photo) => photo.path)]
  const watermarksData = paths.flatMap((ossPic) => (ossPic ? { ossPic, watermarks: items } : []))
  if (watermarksData.length) jsbridge.drawWatermark({ save, watermarksData })
}

export async function handOverExitPhotos(photos: ReleasePhotos, watermark: ReleaseWatermark | null) {
  const build = await nativeBuild()
  if (watermark) stampPhotos(photos, watermark)
  upload(photos, photosToUpload(photos, watermark ? 'stamped exit' : 'exit', build))
}
