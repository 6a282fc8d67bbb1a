import nprogress from 'nprogress'
import {
  isNavigationFailure,
  NavigationFailureType,
  type RouteLocationNormalized,
  type Router,
} from 'vue-router'
import { jsbridge } from '@/api/jsbridge'
import { goToLogin } from '@/api/session'
import { useProjectStore } from '@/store/project'
import { useUserStore, type Working } from '@/store/user'
import { currentRoute } from '@/utils/currentRoute'
import { parseJson } from '@/utils/json'
import { FROM_STATISTICS } from '@/utils/local_key'
import { sameId } from '@/utils/loose'
import { Role } from '@/utils/roles'
import { withRoleWork } from './lateImports'
import { obstacle } from './obstacle'
import { reportPageView } from './pageView'
import { reopen } from './reopen'

const tabBarRouteNames = new Set([
  'siteAdminHome',
  'siteBossHome',
  'carBossHome',
  'occupation',
  'oilBossHome',
  'oilAdminHome',
  'driverHome',
  'digMachineHome',
  'warehouseBoss',
  'warehouseAdmin',
  'diggerBossHome',
  'diggerAdminHome',
  'userCenter',
])

const publicRouteNames = new Set([
  'login',
  'applyDownLoad',
  'share',
  'chatShare',
  'questionNewDetail',
  'driverCarDispatch',
  'userCenter',
  'setting',
  'accountSecurity',
  'cancelAccount',
  'myInfo',
  'portraitEditor',
  'resetPhone',
  'resetPhoneTwo',
  'resetPassword',
])

/** After a page reload, restores the site where an administrator or truck driver is at work. */
function restoreWork(userId: number) {
  const working = parseJson<Working | null>(localStorage.getItem(`work${userId}`), null)
  if (Number(working?.projectId) > 0) void useUserStore().ToWork(working!)
}

let owner = 0

/** Reloads the app when the user changes: stores and keep-alive pages still hold the previous user's data. */
async function leaveToNextUser() {
  const { id } = useUserStore().info
  owner ||= id
  if (!id || sameId(id, owner)) return
  reopen('/')
  await new Promise(() => {})
}

/** Only the user is awaited: a gate without a network must open at once. */
async function checkUserBeforeRoute(to: RouteLocationNormalized) {
  const user = useUserStore()
  try {
    const { id = 0, mobile = '' } = await user.GetInfo()
    await leaveToNextUser()
    const role = Number(user.info.selectedRole)
    user.AC_getUserConfig({ mobile: String(mobile), roleId: String(role) }).catch(() => {})

    if (to.name === 'occupation') return true
    if (role === Role.driver || role === Role.siteAdmin) {
      restoreWork(id)
      if (to.name !== 'siteAdminHome') {
        const project = useProjectStore()
        project.getProjectList().catch(() => {})
        project.AC_getCustomizedByPro({ roleId: role, userId: id }).catch(() => {})
      }
      return true
    }
    return role ? true : '/occupation'
  } finally {
    withRoleWork((work) => work.restoreExcavatorShift().catch(() => {}))
  }
}

let refused: RouteLocationNormalized | null = null

/** Without a user, a browser gets the login page; the phone shows its own login over the current page. */
function refuse(to: RouteLocationNormalized) {
  if (!window.trv_app) return '/login'
  refused = to
  obstacle.value = { text: '请先登录', button: '登录', act: goToLogin }
  return false
}

/** After a login, continues to the page that was refused without one. */
export async function goOnAfterLogin(router: Router) {
  await leaveToNextUser()
  if (refused) void router.replace(refused.fullPath)
}

const showTabBar = ({ name }: RouteLocationNormalized) =>
  jsbridge.showTabBar({ flag: tabBarRouteNames.has(String(name)) ? '1' : '0' })

/** Prefetches the page's chunk while the user is still being checked. */
function fetchPage({ matched }: RouteLocationNormalized) {
  for (const { components } of matched) {
    const load = components?.default
    if (typeof load === 'function') (load as () => Promise<unknown>)().catch(() => {})
  }
}

function showProgress(isBusy: boolean) {
  document.body.ariaBusy = String(isBusy)
  nprogress[isBusy ? 'start' : 'done']()
}

/** After a failed navigation: hides the progress bar, and restores the current page's tab bar. */
export function stay({ currentRoute: { value: page } }: Router) {
  showProgress(false)
  if (page.name) showTabBar(page)
}

export function installGuards(router: Router) {
  nprogress.configure({ showSpinner: false })

  router.beforeEach((to) => {
    showProgress(true)
    fetchPage(to)
    showTabBar(to)
    return publicRouteNames.has(String(to.name)) || checkUserBeforeRoute(to).catch(() => refuse(to))
  })

  router.afterEach((to, _from, failure) => {
    // Cancelled by a newer navigation, which still needs the progress bar.
    if (isNavigationFailure(failure, NavigationFailureType.cancelled)) return
    if (failure) return stay(router)
    showProgress(false)
    obstacle.value = null
    refused = null
    Object.assign(currentRoute, { name: String(to.name), path: to.path })
    // Back on a home or gate page, order lists must no longer use the custom statistics' filter.
    if (/\/(home|scan)$/.test(to.path)) localStorage.removeItem(FROM_STATISTICS)
    try {
      reportPageView(to)
    } catch {
      // An analytics failure must not break the navigation.
    }
  })
}
