import nprogress from 'nprogress'
import { watch } from 'vue'
import {
  isNavigationFailure,
  NavigationFailureType,
  type RouteLocationNormalized,
  type Router,
} from 'vue-router'
import { isUnanswered, jsbridge } from '@/api/jsbridge'
import { goToLogin } from '@/api/session'
import { tellFailure } from '@/api/tellFailure'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { currentRoute } from '@/utils/currentRoute'
import { FROM_STATISTICS } from '@/utils/local_key'
import { sameId } from '@/utils/loose'
import { Role } from '@/utils/roles'
import { withRoleWork } from './withRoleWork'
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
const isPublic = ({ name }: RouteLocationNormalized) => publicRouteNames.has(String(name))

/** The page that was asked for last, and whether it was refused because no user was known. */
let asked: RouteLocationNormalized
let isRefused = false

/** The user whose data the stores and the keep-alive pages hold. */
let owner = 0

/** Reloads the app when the user has changed. The next one keeps only a page that is open to all. */
async function leaveToNextUser() {
  const { id } = useUserStore().info
  if (!id || !owner || sameId(id, owner)) return
  reopen(isPublic(asked) ? asked.fullPath : '/')
  await new Promise(() => {})
}

/** Only the user is awaited: a gate without a network must open at once. */
async function checkUserBeforeRoute(to: RouteLocationNormalized) {
  const user = useUserStore()
  try {
    await user.GetInfo()
    await leaveToNextUser()
    return Number(user.info.selectedRole) || to.name === 'occupation' ? true : '/occupation'
  } finally {
    withRoleWork((work) => work.restoreExcavatorShift().catch(() => {}))
  }
}

/** What may have changed since the page before. Each page reads the rest itself. */
function refresh(page: RouteLocationNormalized) {
  const { info, actsAs, AC_getUserConfig } = useUserStore()
  const { id: userId, mobile, selectedRole: roleId } = info
  if (isPublic(page)) return
  AC_getUserConfig({ mobile: String(mobile), roleId: String(roleId) }).catch(() => {})
  if (['occupation', 'siteAdminHome', 'siteBossHome', 'carBossHome'].includes(String(page.name))) return
  const project = useProjectStore()
  const { id, title } = project.Selected
  if (actsAs(Role.siteBoss, Role.carBoss) && id && !title) project.readSite().catch(() => {})
  if (!actsAs(Role.driver, Role.siteAdmin)) return
  project.getProjectList().catch(() => {})
  project.AC_getCustomizedByPro({ roleId, userId }).catch(() => {})
}

/** Without a user, a browser gets the login page; the phone shows its own login over the current page. */
function refuse(to: RouteLocationNormalized, failure: unknown, router: Router) {
  if (!window.trv_app) return '/login'
  isRefused = true
  if (isUnanswered(failure)) {
    obstacle.value = {
      text: '手机没有响应，请稍候',
      button: '重试',
      act: () => void router.replace(to.fullPath),
    }
    if (router.currentRoute.value.name) tellFailure(failure)
  } else obstacle.value = { text: '请先登录', button: '登录', act: goToLogin }
  return false
}

/** Once the phone names its user, after a login or only late, opens the page that he was refused. */
function goOnWithUser(router: Router) {
  const user = useUserStore()
  watch(
    () => user.isConfirmed && user.info.id,
    async (id) => {
      if (!id) return
      await leaveToNextUser()
      if (isRefused) await router.replace(asked.fullPath)
    },
  )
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

let bar: ReturnType<typeof setTimeout> | undefined

/** The bar shows only when a page takes long: drawing it would delay the others. */
function showProgress(isBusy: boolean) {
  document.body.ariaBusy = String(isBusy)
  clearTimeout(bar)
  if (isBusy) bar = setTimeout(() => nprogress.start(), 300)
  else nprogress.done()
}

/** After a failed navigation: hides the progress bar, and restores the current page's tab bar. */
export function stay({ currentRoute: { value: page } }: Router) {
  showProgress(false)
  if (page.name) showTabBar(page)
}

export function installGuards(router: Router) {
  nprogress.configure({ showSpinner: false })
  goOnWithUser(router)

  router.beforeEach((to) => {
    asked = to
    isRefused = false
    showProgress(true)
    fetchPage(to)
    showTabBar(to)
    return isPublic(to) || checkUserBeforeRoute(to).catch((failure) => refuse(to, failure, router))
  })

  router.afterEach((to, _from, failure) => {
    // Cancelled by a newer navigation, which still needs the progress bar.
    if (isNavigationFailure(failure, NavigationFailureType.cancelled)) return
    if (failure) return stay(router)
    showProgress(false)
    obstacle.value = null
    owner ||= useUserStore().info.id
    Object.assign(currentRoute, { name: String(to.name), path: to.path })
    // In a timer, so that the page is drawn first.
    setTimeout(refresh, 0, to)
    // Back on a home or gate page, order lists must no longer use the custom statistics' filter.
    if (/\/(home|scan)$/.test(to.path)) localStorage.removeItem(FROM_STATISTICS)
    try {
      reportPageView(to)
    } catch {
      // An analytics failure must not break the navigation.
    }
  })
}
