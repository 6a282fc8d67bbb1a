import { jsbridge } from '@/api/jsbridge'
import { useUserStore } from '@/store/user'

export function isSignedIn() {
  const { id, token } = useUserStore().info
  return !!(id || token || localStorage.getItem('TOKEN'))
}

/** The address of a page of the information site, which is a system of its own. */
export const infoUrl = (path: string) => (window.AppBaseConfig.infoUrl ?? '') + path

export function openInfoPage(path: string) {
  const url = infoUrl(path)
  if (window.trv_app) jsbridge.openNewWebview({ url })
  else window.location.href = url
}
