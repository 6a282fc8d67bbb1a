/*
 * Tests the order of sites, the entries of an administrator's menu, and the search on the home
 * page. The first two call plain functions; the last mounts the page with a router in memory and a
 * simulated server.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import DiggerBossHomePage from './DiggerBossHomePage.vue'
import { adminMenu } from './menu'
import { startedFirst } from './sites'

test('the latest start leads, and sites without one keep their order', () => {
  // The ids are positions in this list: 3 (May) precedes 1 (March), while '', null and undefined
  // all compare as '' and so stay in the order 0, 2, 4.
  const starts = ['', '2024-03-01 08:00:00', null, '2024-05-01 07:00:00', undefined]
  const sites = starts.map((startTime, id) => ({ id, startTime }))
  expect(startedFirst(sites).map(({ id }) => id)).toEqual([3, 1, 0, 2, 4])
})

// Codes are trimmed and compared whole: ' 9 ,8' grants the staff entry, but '19' doesn't, although
// it contains a 9.
test.each([
  [undefined, []],
  [{ assistManage: 0, myPermissions: '5,6' }, []],
  [{ assistManage: '1', myPermissions: '19' }, ['挖机管理']],
  [{ myPermissions: ' 9 ,8' }, ['人员管理']],
])('an administrator with %j also gets %j', (rights, granted) => {
  const entries = adminMenu(rights).map(({ text }) => text)
  expect(entries).toEqual(['加入老板', ...granted, '工作配置', '考勤记录', '数据统计'])
})

test('a search that comes before the sites still holds when they arrive', async () => {
  // The list is held back until `answer()` is called, so the search is entered while there is
  // nothing to filter yet.
  const answer = simulate({ role: Role.diggerBoss }).hold('/api/project/list')
  await useUserStore().GetInfo()
  const routes = [{ path: '/:page(.*)', component: DiggerBossHomePage }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/')
  const page = mount(DiggerBossHomePage, { global: { plugins: [router] } })
  await page.find('input').setValue('文化')
  await page.find('input').trigger('keypress', { keyCode: 13 })
  answer()
  await flushPromises()
  expect(page.findAll('article').map((site) => site.find('h3').text())).toEqual(['坪山文化中心基坑工程'])
})
