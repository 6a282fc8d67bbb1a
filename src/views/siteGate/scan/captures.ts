import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { sampleScan, type CarInfo } from '@/components/plates/carInfo'
import { photoTitle } from '@/components/plates/photoTitle'
import { takePhoto } from '@/components/releaseForm/takePhoto'
import type { CameraPlateRecord } from '@/store/cameraRecords'
import { useProjectStore } from '@/store/project'
import { is } from '@/utils/loose'
import { pictureSource } from './pictureSource'

/** How a truck gets into the gate's hands. Each gives null when nothing came of it. */

/** The phone reads the plate. */
export async function scanPlate(): Promise<CarInfo | null> {
  if (!window.trv_app) return sampleScan
  const { signCardWatermark } = useProjectStore().Selected.projectConfig.in_out
  const reply = await ask(jsbridge.ScanPlate, {
    projectName: photoTitle('（放行照）'),
    notUploadnow: is(signCardWatermark?.enable, 1) ? '1' : '0',
  })
  return reply && succeeded(reply) ? reply.data : null
}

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
