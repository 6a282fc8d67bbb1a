import { ref } from 'vue'
import { invokeNative, jsbridge } from './jsbridge'

let openLoginPage = () => {}

/** The shell knows the router; everything below it only asks for a login. */
export const setLoginPage = (open: () => void) => (openLoginPage = open)

/** The phone shows the native app's login, a browser the page's own. */
export function goToLogin() {
  if (window.trv_app) return jsbridge.needLogin({})
  // With an expired token a server refuses the login, too.
  localStorage.removeItem('TOKEN')
  openLoginPage()
}

/** Signs the user out of the native app. */
export const loginout = (params = {}, isPC = false, active = false) =>
  invokeNative({ url: 'loginout', params, timeout: 3000, isPC, active })

/** Until the user has read it, however many requests noticed it. */
export const loginExpired = ref(false)

export function renewLogin() {
  loginExpired.value = false
  loginout({}, true).catch(() => {})
  goToLogin()
}
