import { sampleScan, type CarInfo } from '@/components/plates/carInfo'
import { notUploadnow } from '@/components/plates/photoTitle'
import { scanPlate } from '@/components/plates/scanPlate'
import { takePhoto } from '@/components/releaseForm/photos/takePhoto'
import type { CameraPlateRecord } from '@/store/admin/cameraRecords'
import { pictureSource } from './pictureSource'

/** The ways to capture a truck at the gate. Each resolves with null when it has captured none. */

/** The phone reads the plate. */
export const readPlate = () => scanPlate({ notUploadnow: notUploadnow() })

/** The user will type the plate. */
export async function photographTruck(): Promise<CarInfo | null> {
  if (!window.trv_app) return { ...sampleScan, plateNumber: '' }
  const photo = await takePhoto('（放行照）', '1')
  return photo && { plateNumber: '', pic: photo.url, image: photo.url, path: photo.path, angle: 45 }
}

/** A camera of the site has read the plate. */
export async function takeOver({ data }: CameraPlateRecord): Promise<CarInfo> {
  return { ...data, pic: data.pic || (await pictureSource(data.path)), isAutoCarame: true }
}
