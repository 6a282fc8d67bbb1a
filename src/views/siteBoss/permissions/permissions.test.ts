/*
 * Covers the administrators' permissions in three steps: how settings are completed before they
 * are stored, how the data range is read and written, and how the page for choosing administrators
 * loads and saves. The page test runs through the real router and stores, with only the server
 * simulated.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import type { Authority } from '@/api/endpoints/user'
import RootView from '@/shell/RootView.vue'
import { usePlaceStore } from '@/store/place'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import ConfigPage from './ConfigPage.vue'
import { dataRange } from './dataRange'
import { wholeAuthority } from './permissions'

// Otherwise a page from one case would stay mounted during the next.
enableAutoUnmount(afterEach)

const usual = {
  approve: false,
  createProject: false,
  modifyNeedImg: false,
  limitSeeData: false,
  limitModify: false,
  limitExportData: false,
  allowReleaseConfig: false,
  limitTime: 30,
  limitModifyTime: 30,
  not_data: 1,
}
/**
 * The limits are filled in but no switch is on, so the second row stores the usual values instead.
 * Each switch brings back only its own limits, with the text "3" turned into a number.
 */
const limits = { limitTime: 7, not_data: -1, limitModifyTime: '3' }

test.each<[Authority, Authority]>([
  [{}, {}],
  [limits, {}],
  [
    { ...limits, limitSeeData: true },
    { limitSeeData: true, limitTime: 7, not_data: -1 },
  ],
  [
    { ...limits, limitModify: true },
    { limitModify: true, limitModifyTime: 3 },
  ],
  [{ limitSeeData: true, limitTime: 0, not_data: 0 }, { limitSeeData: true }],
])('%o is stored as the usual settings with %o', (authority, stored) => {
  expect(wholeAuthority(authority)).toEqual({ ...usual, ...stored })
})

// Choosing the ban leaves the days as they were, 30 if none were set; choosing a number of days
// lifts it.
test.each<[Authority, number, number, Authority]>([
  [{}, 30, -1, { limitTime: 30, not_data: -1 }],
  [{ limitTime: '7', not_data: 1 }, 7, -1, { limitTime: 7, not_data: -1 }],
  [{ limitTime: 7, not_data: '-1' }, -1, 30, { limitTime: 30, not_data: 1 }],
])('the range of %o is %i; choosing %i stores %o', (authority, shown, chosen, stored) => {
  expect(dataRange.read(authority)).toBe(shown)
  expect(dataRange.write(chosen, authority)).toEqual(stored)
})

const staff = { bossId: 1, roleId: '4' }

// `switchType` takes precedence over `type` when saving. In the second row the ticks are reversed:
// the stored id 21 is the unticked one, and the tap adds 4 by unticking it. In the last row no box
// is ticked, yet the stored 21 is sent along with the new 8, so ids that aren't on show survive.
test.each([
  ['type=1', Role.siteBoss, staff, ['false', 'true'], { type: 1, childIds: [21, 4] }],
  ['type=3&switchType=7', Role.siteBoss, staff, ['true', 'false'], { type: 7, childIds: [4, 21] }],
  [
    'type=1&switchType=4',
    Role.placeBoss,
    { muckPlaceId: 301, roleId: '8' },
    ['false', 'false'],
    { type: 4, childIds: ['21', 8] },
  ],
])('%s: a tap on the first administrator', async (query, role, asked, ticks, saved) => {
  const { on, calls } = simulate({ role })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(role)
  usePlaceStore().project = { id: 301 }
  on('/api/user/getSpecialUser', () => ({ status: 0, data: { ids: ['21'] } }))
  const routes = [{ path: '/', name: 'choice', component: ConfigPage }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  // The page takes its kind of permission from the address, which therefore has to be set before
  // mounting.
  await router.push(`/?${query}`)
  const page = mount(RootView, { global: { plugins: [router] } })
  await flushPromises()

  const boxes = page.findAll('[role=checkbox]')
  expect(calls('/api/user/userList')[0].params).toMatchObject(asked)
  expect(boxes.map((box) => box.attributes('aria-checked'))).toEqual(ticks)
  await boxes[0].trigger('click')
  await flushPromises()
  // A single tap saves at once, and the whole list of ids is sent rather than the change.
  expect(calls('/api/user/setSpecialUser')[0].params).toMatchObject({
    ...saved,
    userId: role,
    roleId: `${role}`,
  })
})
