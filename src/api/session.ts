import { showDialog } from 'vant'
import { invokeNative, jsbridge } from './jsbridge'

let openLoginPage = () => {}

/** The shell knows the router; everything below it only asks for a login. */
export const setLoginPage = (open: () => void) => (openLoginPage = open)

/** The phone shows the native app's login, a browser the page's own. */
export function goToLogin() {
  if (window.trv_app) jsbridge.needLogin({})
  else openLoginPage()
}

/** Signs the user out of the native app. */
export const loginout = (params = {}, isPC = false, active = false) =>
  invokeNative({ url: 'loginout', params, timeout: 3000, isPC, active })

let expiring = false

/** Several requests notice an expired login at once: the user is told, and signed out, only once. */
export function expireLogin() {
  if (expiring) return
  expiring = true
  const message = '身份信息已过期，请重新登录'
  void showDialog({ title: '提示', message, closeOnPopstate: false }).then(() => {
    expiring = false
    loginout({}, true).catch(() => {})
    goToLogin()
  })
}
