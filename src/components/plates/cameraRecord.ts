import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { deleteCameraPlateRecord } from '@/store/admin/cameraRecords'
import { useProjectStore } from '@/store/project'
import { SIMULATION_ID } from '@/utils/local_key'
import { is, toNumber } from '@/utils/loose'

/** The record of a site camera from which the truck in hand came; 0 for none. */
export const recordInHand = () => toNumber(localStorage.getItem(SIMULATION_ID), 0)

export async function dropNativeCameraRecord(id = recordInHand()) {
  if (id <= 0) return
  const reply = await ask(jsbridge.deleteCameraData, { id })
  // Meanwhile the next truck's record may be in hand.
  if (succeeded(reply) && is(recordInHand(), id)) localStorage.removeItem(SIMULATION_ID)
}

/** The truck is done with: its record also leaves the push list. */
export async function finishCameraRecord(id = recordInHand(), siteId = useProjectStore().Selected.id) {
  if (id <= 0) return
  const projectId = Number(siteId)
  await Promise.all([deleteCameraPlateRecord({ projectId, id }), dropNativeCameraRecord(id)])
}
