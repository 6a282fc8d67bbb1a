import type { LoadedTruck } from '@/api/endpoints/digMachine'
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { useDigMachineStore } from '@/store/digMachine'
import { useUserStore } from '@/store/user'
import { listOf } from '@/utils/loose'

/** The machine and site that these lists are about: the chosen ones, unless the store names others. */
export function machineOnSite() {
  const { diggerId, projectInfo, diggerInfo } = useDigMachineStore()
  return {
    diggerId: diggerId ?? diggerInfo.digger_id ?? 0,
    projectId: projectInfo.id ?? diggerInfo.buildingproject_related?.id ?? 0,
  }
}

export const driverOnSite = () => ({ ...machineOnSite(), userId: useUserStore().info.id })

/** The loadings that the phone has yet to upload. */
export async function readUnsent(): Promise<LoadedTruck[]> {
  const { diggerId, projectId } = machineOnSite()
  const reply = await ask(jsbridge.GetDiggerList, {
    diggerId: Number(diggerId),
    projectId: Number(projectId),
  })
  if (reply && !succeeded(reply)) throw reply
  return listOf(reply?.data)
}
