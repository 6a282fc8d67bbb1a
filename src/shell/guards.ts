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

/** The site where an administrator or truck driver works, after a reload of the page. */
function restoreWork(userId: number) {
  const working = parseJson<Working | null>(localStorage.getItem(`work${userId}`), null)
  if (Number(working?.projectId) > 0) void useUserStore().ToWork(working!)
}

let owner = 0

/** Stores and hidden pages keep what they have loaded for one user: the next one starts with a new page. */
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

/** On to the page that was asked for without a login. */
export async function goOnAfterLogin(router: Router) {
  await leaveToNextUser()
  if (refused) void router.replace(refused.fullPath)
}

const showTabBar = ({ name }: RouteLocationNormalized) =>
  jsbridge.showTabBar({ flag: tabBarRouteNames.has(String(name)) ? '1' : '0' })

/** The page's file comes while the user is still being checked. */
function fetchPage({ matched }: RouteLocationNormalized) {
  for (const { components } of matched) {
    const load = components?.default
    if (typeof load === 'function') (load as () => Promise<unknown>)().catch(() => {})
  }
}

/** The next page doesn't come: the current one stays, with its tab bar. */
export function stay({ currentRoute: { value: page } }: Router) {
  nprogress.done()
  if (page.name) showTabBar(page)
}

export function installGuards(router: Router) {
  nprogress.configure({ showSpinner: false })

  router.beforeEach((to) => {
    nprogress.start()
    fetchPage(to)
    showTabBar(to)
    return publicRouteNames.has(String(to.name)) || checkUserBeforeRoute(to).catch(() => refuse(to))
  })

  router.afterEach((to, _from, failure) => {
    // A newer navigation goes on with the progress bar.
    if (isNavigationFailure(failure, NavigationFailureType.cancelled)) return
    if (failure) return stay(router)
    nprogress.done()
    obstacle.value = null
    refused = null
    Object.assign(currentRoute, { name: String(to.name), path: to.path })
    // However the custom statistics were left: from here on, order lists are no longer theirs.
    if (/\/(home|scan)$/.test(to.path)) localStorage.removeItem(FROM_STATISTICS)
    try {
      reportPageView(to)
    } catch {
      // Statistics never get in the way of a page.
    }
  })
}
