import type { RouteComponent } from 'vue-router'

export interface PageRoute {
  path: string
  name: string
  meta: { title: string }
  load: () => Promise<RouteComponent>
}

/**
 * One route. The title is only for the page-view analytics; pages show their own. A few pages are
 * deliberately reported under the title of another one.
 */
export const page = (path: string, name: string, title: string, load: PageRoute['load']): PageRoute => ({
  path,
  name,
  meta: { title },
  load,
})
