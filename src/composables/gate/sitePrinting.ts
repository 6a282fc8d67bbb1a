import type { SitePrinting } from '@/print/printTicket'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'

/** What the signed-in user prints the selected site's tickets with. */
export function sitePrinting(): SitePrinting {
  const { logoBase64, Selected } = useProjectStore()
  return {
    siteConfig: Selected.projectConfig,
    logoBase64,
    operatorName: useUserStore().info.name,
    siteCreator: Selected.create_user,
  }
}
