import { showToast } from 'vant'
import { ask, jsbridge, succeeded, type PickPhotoParams } from '@/api/jsbridge'
import { makeUploadPath } from '@/api/upload'

export interface CameraPhoto {
  url: string
  isImage: true
  path: string
  /** The phone has given it no path, and so hasn't uploaded it. */
  needsUpload: boolean
}

/** Takes one photo with the phone's camera. Without a photo it shows a toast, unless `quiet` is set. */
export async function cameraPhoto(
  shot?: Partial<PickPhotoParams>,
  { quiet = false } = {},
): Promise<CameraPhoto | undefined> {
  const reply = await ask(jsbridge.pickPhoto, { source: '1', ...shot })
  if (!reply || !succeeded(reply)) return quiet ? undefined : void showToast('图片拍摄有误，请重试！')
  const { data, path } = reply
  // The album answers with a list.
  const url: string = Array.isArray(data) ? data[0]?.image : data
  return { url, isImage: true, path: path || makeUploadPath(), needsUpload: !path }
}
