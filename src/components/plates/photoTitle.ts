import { useProjectStore } from '@/store/project'
import { is } from '@/utils/loose'

/** The caption on a gate photo: the site, and what the photo shows. Empty for sites that want none. */
export function photoTitle(subject: string) {
  const { title, projectConfig } = useProjectStore().Selected
  return is(projectConfig.in_out.releasePhotoWithoutWatermark, 1) ? undefined : `${title || ''}${subject}`
}

/** "1" when the site's watermark is drawn at the release, so the phone must not upload the photo yet. */
export const notUploadnow = () =>
  is(useProjectStore().Selected.projectConfig.in_out.signCardWatermark?.enable, 1) ? '1' : '0'
