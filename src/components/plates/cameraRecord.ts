import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { deleteCameraPlateRecord } from '@/store/admin/cameraRecords'
import { useProjectStore } from '@/store/project'
import { SIMULATION_ID } from '@/utils/local_key'
import { is, toNumber } from '@/utils/loose'

/** The id of the site camera's record that the current truck came from; 0 for none. */
export const recordInHand = () => toNumber(localStorage.getItem(SIMULATION_ID), 0)

export async function dropNativeCameraRecord(id = recordInHand()) {
  if (id <= 0) return
  const reply = await ask(jsbridge.deleteCameraData, { id })
  // The current record may have become the next truck's while the request ran.
  if (succeeded(reply) && is(recordInHand(), id)) localStorage.removeItem(SIMULATION_ID)
}

/** Marks the truck's camera record as handled, and removes it from the push list. */
export async function finishCameraRecord(id = recordInHand(), siteId = useProjectStore().Selected.id) {
  if (id <= 0) return
  const projectId = Number(siteId)
  await Promise.all([deleteCameraPlateRecord({ projectId, id }), dropNativeCameraRecord(id)])
}
