import { createRouter, createWebHashHistory, type RouteRecordRaw } from 'vue-router'
import ComingSoon from '@/components/ComingSoon.vue'
import { useUserStore } from '@/store/user'
import { homeOf } from '@/utils/roles'
import type { PageRoute } from '@/utils/route'
import { installGuards } from './guards'
import { reportMissingPage } from './missingPage'

/** A new page is one line in the `routes.ts` of its area. */
const areas = import.meta.glob<PageRoute[]>('@/views/*/routes.ts', { eager: true, import: 'default' })
export const routes = Object.values(areas).flat()

const record = ({ path, name, meta, load }: PageRoute): RouteRecordRaw =>
  load
    ? { path, name, meta, component: load }
    : { path, name, meta, component: ComingSoon, props: { title: meta.title } }

export function makeRouter() {
  const router = createRouter({
    history: createWebHashHistory(),
    routes: [
      ...routes.map(record),
      { path: '/:unknown(.*)*', redirect: () => homeOf(useUserStore().info.selectedRole) },
    ],
    scrollBehavior: (_to, _from, saved) => saved ?? { top: 0 },
  })
  // These scripts are never cached: one may be missing after a start on a bad network.
  router.beforeEach(() => {
    if (!window.AppBaseConfig || !window.initProjectConifg) throw new Error('The configuration is missing')
  })
  installGuards(router)
  router.onError((_error, to) => reportMissingPage(router, to.fullPath))
  return router
}
