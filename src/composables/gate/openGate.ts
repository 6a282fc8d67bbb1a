import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { useProjectStore } from '@/store/project'
import { is, sameId, type Id } from '@/utils/loose'

/** Imported lazily to keep the home page small; `roleWork` has loaded it long before a site is tapped. */
export const orderStore = async () => (await import('@/store/order')).useOrderStore()

async function linkDevices(projectId: Id) {
  const connecting = ask(jsbridge.WagonConnect, { type: 0, projectID: Number(projectId) })
  const [reply, order] = await Promise.all([connecting, orderStore()])
  if (!reply || !sameId(useProjectStore().Selected.id, projectId)) return
  order.MU_get_WagonStatus(reply.status)
  const camera = await ask(jsbridge.WT_isConnectCamera, {})
  if (succeeded(camera) && is(camera?.data, 1)) jsbridge.Scan_Simulation({ projectId })
}

/** Tells the native app which devices the selected site has; it links them itself where the site wants that. */
export function handOverDevices() {
  const { id, projectConfig } = useProjectStore().Selected
  if (is(projectConfig.in_out.isSocket, 1)) linkDevices(id).catch(() => {})
  const { equipConfig } = projectConfig
  jsbridge.getConfigServer({
    projectID: id,
    configServers: equipConfig ? JSON.stringify(equipConfig) : '',
  })
}
