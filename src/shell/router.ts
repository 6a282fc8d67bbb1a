import { createRouter, createWebHashHistory } from 'vue-router'
import { useUserStore } from '@/store/user'
import { homeOf } from '@/utils/roles'
import type { PageRoute } from '@/utils/route'
import { installGuards } from './guards'
import { reportMissingPage } from './missingPage'

/** A new page is one line in the `routes.ts` of its area. */
const areas = import.meta.glob<PageRoute[]>('@/views/*/routes.ts', { eager: true, import: 'default' })
export const routes = Object.values(areas).flat()

export function makeRouter() {
  const router = createRouter({
    history: createWebHashHistory(),
    routes: [
      ...routes.map(({ load, ...route }) => ({ ...route, component: load })),
      { path: '/:unknown(.*)*', redirect: () => homeOf(useUserStore().info.selectedRole) },
    ],
    scrollBehavior: (_to, _from, saved) => saved ?? { top: 0 },
  })
  // The configuration scripts are never cached, so one may be missing after a start on a bad network.
  router.beforeEach(() => {
    if (!window.AppBaseConfig || !window.initProjectConifg) throw new Error('The configuration is missing')
  })
  installGuards(router)
  router.onError((_error, to) => reportMissingPage(router, to.fullPath))
  return router
}
