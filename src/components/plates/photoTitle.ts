import { useProjectStore } from '@/store/project'
import { is } from '@/utils/loose'

/** What is written onto a photo of the gate: the site, and what the photo shows. Some sites want nothing. */
export function photoTitle(subject: string) {
  const { title, projectConfig } = useProjectStore().Selected
  return is(projectConfig.in_out.releasePhotoWithoutWatermark, 1) ? undefined : `${title || ''}${subject}`
}

/** "1" where the release draws the site's own watermark onto its photos: their upload waits for it. */
export const notUploadnow = () =>
  is(useProjectStore().Selected.projectConfig.in_out.signCardWatermark?.enable, 1) ? '1' : '0'
