/*
 * Reads plate, remark, camera record and input mode of the truck in hand, and returns a function
 * that opens the barrier, announces the release and stores its traces. The caller must create it
 * while the truck is still current and run it after the release.
 */
import { jsbridge } from '@/api/jsbridge'
import { pushReleasedPlateHistory, recordPlateRelease } from '@/api/plateCheck'
import { finishCameraRecord, recordInHand } from '@/components/plates/cameraRecord'
import { plateMode } from '@/components/plates/plateMode'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { keepRemark } from './keptRemark'

/** Captures the current truck for the steps after its release, when the next one may already be current. */
export function followExit() {
  const { id: projectId } = useProjectStore().Selected
  const { plateNumber, remark } = useOrderStore().orderInfo
  const isTyped = plateMode() !== 'scan'
  // Read now and not in the returned function, where it could already be the record of the next
  // truck.
  const record = recordInHand()

  return () => {
    jsbridge.cameraOpen({ projectId })
    jsbridge.speak({ speakContent: `${plateNumber}放行成功` })
    void recordPlateRelease(plateNumber)
    void keepRemark(projectId, remark)
    if (isTyped) void pushReleasedPlateHistory(plateNumber)
    void finishCameraRecord(record, projectId)
  }
}
