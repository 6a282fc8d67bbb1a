import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { makeUploadPath } from '@/api/upload'
import { photoTitle } from '@/components/plates/photoTitle'
import { useProjectStore } from '@/store/project'
import type { OrderPhoto } from '@/store/releaseOrder'
import { is } from '@/utils/loose'

interface Picture {
  image: string
  path?: string
}

/**
 * Takes a photo with one of the phone's sources; null when there is none. `subject` is written onto it. Only at
 * exit the site's watermark is drawn later, and the upload waits for it.
 */
export async function takePhoto(
  subject: string,
  source: string | number,
  isEntry = false,
): Promise<OrderPhoto | null> {
  const { id: projectId, projectConfig } = useProjectStore().Selected
  const isOfSite = source === '0'
  const isMarkedLater = is(projectConfig.in_out.signCardWatermark?.enable, 1)
  const reply = await ask(jsbridge.pickPhoto, {
    source,
    ...(isOfSite && { max: 1 }),
    watermarkContent: photoTitle(subject),
    projectId,
    ...(!isEntry && { notUploadnow: isMarkedLater ? '1' : '0' }),
  })
  if (!reply || !succeeded(reply)) return null

  const picture = isOfSite
    ? (reply.data as Picture[] | undefined)?.[0]
    : { image: reply.data as string, path: reply.path }
  return picture ? { url: picture.image, isImage: true, path: picture.path || makeUploadPath() } : null
}
