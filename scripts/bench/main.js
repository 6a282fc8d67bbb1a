import 'vant/lib/index.css'
import { Cell, CellGroup, NavBar } from 'vant'
import { createApp, h } from 'vue'
import { createRouter, createWebHashHistory, RouterView } from 'vue-router'

const page = (title) => ({
  render: () =>
    h('div', [
      h(NavBar, { title }),
      h(CellGroup, () => Array.from({ length: 20 }, (_, i) => h(Cell, { title: i }))),
    ]),
})

const router = createRouter({
  history: createWebHashHistory(),
  routes: [
    { path: '/', component: page('First') },
    { path: '/next', component: page('Next') },
  ],
})
createApp({ render: () => h(RouterView) })
  .use(router)
  .mount('#app')
