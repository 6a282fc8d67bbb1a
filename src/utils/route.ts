import type { RouteComponent } from 'vue-router'

export interface PageRoute {
  path: string
  name: string
  meta: { title: string }
  load: () => Promise<RouteComponent>
}

/**
 * One page of the app. The title names it in the page-view events; pages show their own. A few pages are
 * reported under the title of another one: leave these as they are.
 */
export const page = (path: string, name: string, title: string, load: PageRoute['load']): PageRoute => ({
  path,
  name,
  meta: { title },
  load,
})
