import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useUserStore } from '@/store/user'
import HomeTitle from './HomeTitle.vue'

test.each([
  [3, 'SiteCarDriverHome', '工地项目列表'],
  [4, 'siteAdminHome', '工地项目列表'],
  [1, 'siteBossHome', '工地项目列表'],
  [2, 'carBossHome', '项目列表'],
  [5, 'oilBossHome', '油站项目列表'],
  [7, 'placeBossHome', '项目列表'],
  [12, 'warehouseAdmin', '项目列表'],
  [13, 'diggerBossHome', '项目列表'],
])('role %i on %s reads %s', async (role, name, title) => {
  useUserStore().SET_SELECTED_ROLE(role)
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/', name, component: HomeTitle }],
  })
  await router.push('/')
  expect(mount(HomeTitle, { global: { plugins: [router] } }).text()).toBe(title)
})
