import { showToast } from 'vant'
import { ask, jsbridge, succeeded, type PickPhotoParams } from '@/api/jsbridge'
import { makeUploadPath, uploadNativeImage } from '@/api/upload'
import { useUserStore } from '@/store/user'
import { listOf } from '@/utils/loose'

export interface CameraPhoto {
  url: string
  isImage: true
  path: string
}

/** A picture from the phone. The phone uploads only what it has given a path, so the rest is handed to it. */
export const photoOf = (url: string, path?: string): CameraPhoto => ({
  url,
  isImage: true,
  path: path || uploadNativeImage(useUserStore().info.id, url, makeUploadPath()),
})

type Picture = { image: string; path?: string }

/** The album answers with a list: of records, or of bare pictures. */
export function firstPicture(list: unknown): Picture | undefined {
  const [first] = listOf(list as (Picture | string)[])
  return typeof first === 'string' ? { image: first } : first
}

/** Takes one photo and sees to its upload. Without a photo it shows a toast, unless `quiet` is set. */
export async function cameraPhoto(
  shot?: Partial<PickPhotoParams>,
  { quiet = false } = {},
): Promise<CameraPhoto | undefined> {
  const reply = await ask(jsbridge.pickPhoto, { source: '1', ...shot })
  if (!reply || !succeeded(reply)) return quiet ? undefined : void showToast('图片拍摄有误，请重试！')
  const { data, path } = reply
  if (!Array.isArray(data)) return photoOf(data as string, path)
  // The album's pictures are never uploaded by the phone itself.
  const picture = firstPicture(data)
  return picture && photoOf(picture.image)
}
