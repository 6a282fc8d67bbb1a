import { jsbridge } from '@/api/jsbridge'
import { scanPlate } from '@/components/plates/scanPlate'
import { useWareAdminStore } from '@/store/wareAdmin'

/** The phone reads a truck's plate, and says it aloud. Null when it has found none. */
export async function readPlate() {
  const carInfo = await scanPlate({ projectName: useWareAdminStore().project.title ?? '' })
  if (!carInfo?.plateNumber) return null
  jsbridge.speak({ speakContent: carInfo.plateNumber })
  return carInfo
}
