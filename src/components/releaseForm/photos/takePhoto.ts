import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { notUploadnow, photoTitle } from '@/components/plates/photoTitle'
import { firstPicture, photoOf } from '@/composables/cameraPhoto'
import { useProjectStore } from '@/store/project'
import type { OrderPhoto } from '@/store/order/releaseOrder'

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

  const picture = isOfSite ? firstPicture(reply.data) : { image: reply.data as string, path: reply.path }
  return picture ? photoOf(picture.image, picture.path) : null
}

/** A photo at the gate. `subject` is written onto it; the site's own watermark comes only onto those of an exit. */
export const takePhoto = (subject: string, source: Shot['source'], isEntry = false) =>
  pickPhoto({
    source,
    watermarkContent: photoTitle(subject),
    ...(!isEntry && { notUploadnow: notUploadnow() }),
  })
