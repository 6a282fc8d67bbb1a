/*
 * Runs the notification lists without a page, with the role and the query as plain refs. The
 * helper noticesOf lets the page's role differ from the selected one, which is what a push message
 * for another role brings about. Its load function reloads just the lists that the current role
 * shows.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { ref } from 'vue'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../../sim/testPlatform'
import { useNotices } from './useNotices'

interface Visit {
  /**
   * Left out, the selected role is the same as the page's.
   */
  selected?: number
  query?: Record<string, string>
}

async function noticesOf(role: number, { selected = role, query = {} }: Visit = {}) {
  const platform = simulate({ role: selected })
  const user = useUserStore()
  await user.GetInfo()
  await user.SetSelectRole(selected)
  const pageRole = ref(role)
  const notices = useNotices(pageRole, ref(query))
  // The reloads are started without being awaited, since a reply that a test holds back would
  // otherwise block load itself.
  const load = async () => {
    for (const list of notices.shownLists.value) void list.reload()
    await flushPromises()
  }
  return { ...platform, pageRole, notices, load }
}

// Without trucks for hire the hailing tab goes, and a type in the query removes the applications.
test.each([
  [Role.siteBoss, false, {}, ['joins', 'changes', 'siteOrders']],
  [Role.siteBoss, true, {}, ['joins', 'changes', 'siteOrders', 'hailing']],
  [Role.oilAdmin, true, {}, ['joins', 'changes', 'fuelOrders']],
  [Role.wareBoss, true, {}, ['joins']],
  [Role.diggerBoss, true, { type: 'true' }, ['work']],
])('role %i sees its lists (trucks for hire: %s, query %o)', async (role, isOnlineCar, query, tabs) => {
  const { notices } = await noticesOf(role, { query })
  // The tabs are computed when first read, so setting the switch here is early enough.
  window.AppBaseConfig.isOnlineCar = isOnlineCar
  expect(notices.tabs.value).toEqual(tabs)
})

test('a fleet boss finds his own applications among those of his drivers, newest first', async () => {
  const { notices, load } = await noticesOf(Role.carBoss)
  await load()
  const rows = notices.joins.data.value
  expect(rows.map(({ user }) => user?.username)).toEqual(['黄志强', '刘德福', '马国庆', '徐海涛'])
  // Four rows are shown but three counted: the badge leaves out what the user applied for himself.
  expect(notices.badge('joins')).toBe(3)
})

test('a push for another role shows the lists of that role, and asks some of them as the selected one', async () => {
  const { load, calls } = await noticesOf(Role.siteBoss, {
    selected: Role.siteAdmin,
    query: { projectId: '102', roleId: `${Role.siteBoss}` },
  })
  await load()
  expect(calls('/api/approval/list_new')).toMatchObject([
    { params: { roleId: Role.siteBoss, projectId: '102' } },
  ])
  // The role sent is the selected siteAdmin, but the user goes as auditorId, because the page's
  // role decides.
  expect(calls('/api/order/applyUpdateOrderList')).toMatchObject([
    { params: { roleId: Role.siteAdmin, auditorId: 4 } },
  ])
})

test('what a site boss had asked for never shows in a later role', async () => {
  const { notices, load, hold, pageRole } = await noticesOf(Role.siteBoss)
  // The reply to the boss's request is held until the next role has loaded its own list, so it
  // arrives last and must be dropped.
  const answer = hold('/api/approval/getInfoList')
  await load()
  pageRole.value = Role.siteAdmin
  await load()
  answer()
  await flushPromises()
  expect(notices.changes.rows.value).toEqual([])
})

test.each([
  [Role.siteBoss, 'changes', '网络信号差!'],
  [Role.siteAdmin, 'changes', '网络信号差'],
  [Role.siteAdmin, 'joins', '网络信号差'],
  [Role.carBoss, 'joins', '网络信号差!'],
] as const)('role %i is told of a lost network in its %s as "%s"', async (role, list, text) => {
  const { notices, cut } = await noticesOf(role)
  // The applications of others use list_new, which still answers; for a carBoss the failure of his
  // own list is enough to fail the whole.
  for (const path of ['listByUserNew', 'getInfoList', 'getInfoListByUser']) cut(`/api/approval/${path}`)
  expect(await notices[list].reload()).toBe(false)
  expect(notices[list].failure.value).toBe(text)
})
