/*
 * Checks which title a home shows for a role and the name of its route. Each row selects the role
 * in the user store, mounts the title on a router with that one route and compares the whole text.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import HomeTitle from './HomeTitle.vue'

test.each([
  [Role.driver, 'SiteCarDriverHome', '工地项目列表'],
  [Role.siteAdmin, 'siteAdminHome', '工地项目列表'],
  [Role.siteBoss, 'siteBossHome', '工地项目列表'],
  [Role.carBoss, 'carBossHome', '项目列表'],
  [Role.oilBoss, 'oilBossHome', '油站项目列表'],
  [Role.placeBoss, 'placeBossHome', '项目列表'],
  [Role.wareAdmin, 'warehouseAdmin', '项目列表'],
  [Role.diggerBoss, 'diggerBossHome', '项目列表'],
])('role %i on %s reads %s', async (role, name, title) => {
  useUserStore().SET_SELECTED_ROLE(role)
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/', name, component: HomeTitle }],
  })
  // Before this navigation the current route has no name, so a title mounted earlier would have
  // nothing to read.
  await router.push('/')
  expect(mount(HomeTitle, { global: { plugins: [router] } }).text()).toBe(title)
})
