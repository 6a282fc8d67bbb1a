import { ref } from 'vue'
import { invokeNative, jsbridge } from './jsbridge'

let openLoginPage = () => {}

/** The shell registers how to open the login page, so that lower layers need not import the router. */
export const setLoginPage = (open: () => void) => (openLoginPage = open)

/** The phone shows the native app's login, a browser the page's own. */
export function goToLogin() {
  if (window.trv_app) return jsbridge.needLogin({})
  // The server would refuse even the login request if it carried the expired token.
  localStorage.removeItem('TOKEN')
  openLoginPage()
}

/** Signs the user out of the native app. Rejects when it refuses, or is silent for 3 seconds. */
export const loginout = () => invokeNative({ url: 'loginout', timeout: 3000, isPC: true, active: true })

/** True until the user dismisses the notice, so that several 401 replies show only one. */
export const loginExpired = ref(false)

export function renewLogin() {
  loginExpired.value = false
  loginout().catch(() => {})
  goToLogin()
}
