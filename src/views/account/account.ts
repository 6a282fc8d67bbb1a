import { ask, isUnanswered, jsbridge, succeeded } from '@/api/jsbridge'
import { loginout } from '@/api/session'
import { useUserStore } from '@/store/user'

export function isSignedIn() {
  const { id, token } = useUserStore().info
  return !!(id || token || localStorage.getItem('TOKEN'))
}

/** Rejects while the phone keeps the user signed in: it would only name him again. */
export async function signOut() {
  const hasAgreed = await loginout().then(
    () => true,
    () => false,
  )
  // A phone may refuse, or say nothing, because he is signed out there already.
  const reply = !hasAgreed && (await ask(jsbridge.GetApplyTokenInfo, {}))
  if (isUnanswered(reply) || (reply && succeeded(reply))) throw { errmsg: '手机未能退出登录，请重试' }
  useUserStore().CLEAR_INFO()
}

/** The address of a page of the information site, which is a system of its own. */
export const infoUrl = (path: string) => (window.AppBaseConfig.infoUrl ?? '') + path

export function openInfoPage(path: string) {
  const url = infoUrl(path)
  if (window.trv_app) jsbridge.openNewWebview({ url })
  else window.location.href = url
}
