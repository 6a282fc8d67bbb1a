/*
 * Mounts a small routed app with two pages bundled in and one fetched on first visit; KeepAlive
 * caches the pages opened, so returning reuses their instances.
 */
import 'vant/lib/index.css'
import { createApp, h, KeepAlive } from 'vue'
import { createRouter, createWebHashHistory, RouterView } from 'vue-router'
import { page } from './page.js'

const router = createRouter({
  history: createWebHashHistory(),
  routes: [
    { path: '/', component: page('First') },
    { path: '/next', component: page('Next') },
    { path: '/far', component: () => import('./far.js') },
  ],
})
const kept = ({ Component }) => h(KeepAlive, [Component])
createApp({ render: () => h(RouterView, kept) })
  .use(router)
  .mount('#app')
