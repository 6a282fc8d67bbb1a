import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { makeUploadPath } from '@/api/upload'
import { notUploadnow, photoTitle } from '@/components/plates/photoTitle'
import { useProjectStore } from '@/store/project'
import type { OrderPhoto } from '@/store/order/releaseOrder'

interface Picture {
  image: string
  path?: string
}

interface Shot {
  source: string | number
  watermarkContent?: string
  notUploadnow?: '0' | '1'
}

/** Takes a photo for the selected site with one of the phone's sources; null when there is none. */
export async function pickPhoto(shot: Shot): Promise<OrderPhoto | null> {
  const isOfSite = shot.source === '0'
  const projectId = useProjectStore().Selected.id
  const reply = await ask(jsbridge.pickPhoto, { ...shot, ...(isOfSite && { max: 1 }), projectId })
  if (!reply || !succeeded(reply)) return null

  const picture = isOfSite
    ? (reply.data as Picture[] | undefined)?.[0]
    : { image: reply.data as string, path: reply.path }
  return picture ? { url: picture.image, isImage: true, path: picture.path || makeUploadPath() } : null
}

/** A photo at the gate. `subject` is written onto it; the site's own watermark comes only onto those of an exit. */
export const takePhoto = (subject: string, source: Shot['source'], isEntry = false) =>
  pickPhoto({
    source,
    watermarkContent: photoTitle(subject),
    ...(!isEntry && { notUploadnow: notUploadnow() }),
  })
