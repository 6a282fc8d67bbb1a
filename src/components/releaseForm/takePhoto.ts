import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { makeUploadPath } from '@/api/upload'
import { notUploadnow, photoTitle } from '@/components/plates/photoTitle'
import { useProjectStore } from '@/store/project'
import type { OrderPhoto } from '@/store/order/releaseOrder'

interface Picture {
  image: string
  path?: string
}

/**
 * Takes a photo with one of the phone's sources; null when there is none. `subject` is written onto it. The
 * site's own watermark comes only onto photos of an exit.
 */
export async function takePhoto(
  subject: string,
  source: string | number,
  isEntry = false,
): Promise<OrderPhoto | null> {
  const isOfSite = source === '0'
  const reply = await ask(jsbridge.pickPhoto, {
    source,
    ...(isOfSite && { max: 1 }),
    watermarkContent: photoTitle(subject),
    projectId: useProjectStore().Selected.id,
    ...(!isEntry && { notUploadnow: notUploadnow() }),
  })
  if (!reply || !succeeded(reply)) return null

  const picture = isOfSite
    ? (reply.data as Picture[] | undefined)?.[0]
    : { image: reply.data as string, path: reply.path }
  return picture ? { url: picture.image, isImage: true, path: picture.path || makeUploadPath() } : null
}
