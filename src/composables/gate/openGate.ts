import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { getNativeJSON, saveNativeJSON } from '@/api/nativeStore'
import type { BuildingProject } from '@/api/endpoints/project'
import { useProjectStore } from '@/store/project'
import { is, sameId, type Id } from '@/utils/loose'
import { hostedUrl } from '@/utils/page'

interface Logo {
  url?: string
  base64?: string
}

/** Imported lazily to keep the home page small; `roleWork` has loaded it long before a site is tapped. */
export const orderStore = async () => (await import('@/store/order')).useOrderStore()

/** Loads the logo for the site's tickets. The phone's cached copy is used while the URL is unchanged. */
export async function fetchLogo({ id, logo }: BuildingProject) {
  const project = useProjectStore()
  const take = ({ base64 = '' }: Logo) => {
    if (sameId(project.Selected.id, id)) project.MU_set_project_logo_base64(base64)
  }
  if (!logo?.trim()) return take({})

  const key = `logoBase64_${id}`
  const url = hostedUrl(logo)
  const stored = await getNativeJSON<Logo>(key, true).catch(() => null)
  if (stored && stored.url === url) return take(stored)
  if (stored) take({})
  const reply = await ask(jsbridge.downloadBase64, { url })
  if (!reply || !succeeded(reply)) return
  take(reply.data)
  await saveNativeJSON(key, { ...reply.data, url })
}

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
