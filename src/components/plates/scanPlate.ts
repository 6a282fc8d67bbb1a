import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { photoOf } from '@/composables/cameraPhoto'
import { sampleScan, type CarInfo } from './carInfo'
import { photoTitle } from './photoTitle'

/**
 * The phone reads the plate of a truck; null when it can't. It uploads the photo, unless `notUploadnow` is "1".
 */
export async function scanPlate(
  more: { notUploadnow?: '0' | '1'; projectName?: string } = {},
): Promise<CarInfo | null> {
  if (!window.trv_app) return sampleScan
  const reply = await ask(jsbridge.ScanPlate, {
    projectName: photoTitle('（放行照）'),
    notUploadnow: '0',
    ...more,
  })
  if (!succeeded(reply) || !reply?.data) return null
  const { data } = reply
  return data.pic ? { ...data, path: photoOf(data.pic, data.path).path } : data
}
