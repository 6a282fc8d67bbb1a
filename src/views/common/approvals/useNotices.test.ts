/*
 * Runs the notices against a simulated platform, with the page's role and the user's selected role
 * kept apart. The tests cover which lists a role sees, how applications are sorted and counted,
 * which role a request carries, and replies that come after the role has changed.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { ref } from 'vue'
import { useUserStore } from '@/store/user'
import { simulate } from '../../../../sim/testPlatform'
import { useNotices } from './useNotices'

interface Visit {
  selected?: number
  query?: Record<string, string>
}

/**
 * The selected role equals the page's role unless a test splits them. It is stored before
 * `useNotices` runs.
 */
async function noticesOf(role: number, { selected = role, query = {} }: Visit = {}) {
  const platform = simulate({ role: selected })
  const user = useUserStore()
  await user.GetInfo()
  await user.SetSelectRole(selected)
  const pageRole = ref(role)
  const notices = useNotices(pageRole, ref(query))
  const load = async () => {
    // Not awaited one by one, so a reply that a test holds back cannot block the others.
    for (const list of notices.shownLists.value) void list.reload({ keep: false })
    await flushPromises()
  }
  return { ...platform, pageRole, notices, load }
}

// With `type` set to 'true', role 13 loses `joins` and keeps only `work`.
test.each([
  [1, false, {}, ['joins', 'changes', 'siteOrders']],
  [1, true, {}, ['joins', 'changes', 'siteOrders', 'hailing']],
  [6, true, {}, ['joins', 'changes', 'fuelOrders']],
  [11, true, {}, ['joins']],
  [13, true, { type: 'true' }, ['work']],
])('role %i sees its lists (trucks for hire: %s, query %o)', async (role, isOnlineCar, query, tabs) => {
  const { notices } = await noticesOf(role, { query })
  window.AppBaseConfig.isOnlineCar = isOnlineCar
  expect(notices.tabs.value).toEqual(tabs)
})

test('a fleet boss finds his own applications among those of his drivers, newest first', async () => {
  const { notices, load } = await noticesOf(2)
  await load()
  const rows = notices.joins.rows.value
  expect(rows.map(({ user }) => user?.username)).toEqual(['黄志强', '刘德福', '马国庆', '徐海涛'])
  expect(notices.badge('joins')).toBe(3)
})

test('a push for another role shows the lists of that role, and asks some of them as the selected one', async () => {
  const { load, calls } = await noticesOf(1, { selected: 4, query: { projectId: '102', roleId: '1' } })
  await load()
  expect(calls('/api/approval/list_new')).toMatchObject([{ params: { roleId: 1, projectId: '102' } }])
  expect(calls('/api/order/applyUpdateOrderList')).toMatchObject([{ params: { roleId: 4, auditorId: 4 } }])
})

test('what a site boss had asked for never shows in a later role', async () => {
  const { notices, load, hold, pageRole } = await noticesOf(1)
  // Held across the change of role, this reply arrives while role 4 is on the page, and its rows
  // must be dropped.
  const answer = hold('/api/approval/getInfoList')
  await load()
  pageRole.value = 4
  await load()
  answer()
  await flushPromises()
  expect(notices.changes.rows.value).toEqual([])
})
