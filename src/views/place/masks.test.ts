import { expect, test, vi } from 'vitest'
import type { PlaceSeeData } from '@/api/endpoints/place'
import { usePlaceStore } from '@/store/place'
import { usePlaceAdminStore } from '@/store/placeAdmin'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { isMasked, masked } from './masks'

const [FREE, LIMITED] = [8, 28]
const WHO = '/api/user/getSpecialUser'
const WHAT = '/api/place/getConfig'
const batchHidden = { isSeeData: true, isSeeBatch: true }
const siteWith = (placeSeeData: PlaceSeeData, id = 703) => ({
  id,
  create_user: { id: 7 },
  config: { placeSeeData, InAndOutConfig: { plateScan: true } },
})

/** The page has just been loaded anew, with a site that was selected before. */
function reloaded(id: number, site: object = siteWith(batchHidden), role: Role = Role.placeAdmin) {
  const platform = simulate({ id, role })
  localStorage.setItem('selected.placeProjectInfo', JSON.stringify(site))
  Object.assign(useUserStore().info, { id, selectedRole: role })
  return { ...platform, admin: usePlaceAdminStore() }
}

const batch = () => masked('ticket', 'batch', '007')
const answered = () =>
  vi.waitFor(() => expect(usePlaceAdminStore().seeDataLimit.isSeeDataAdmin).toBeDefined())

function goToWork(site: object) {
  usePlaceStore().project = site
  usePlaceAdminStore().loadSettings()
}

test.each([
  [LIMITED, '****'],
  [FREE, '007'],
])('after a reload user %i sees the mask until the server has answered, and then %s', async (id, shown) => {
  const { admin, cut, on } = reloaded(id)
  expect([batch(), admin.config.plateScan]).toEqual(['****', true])

  cut(WHO)
  admin.resumeWork()
  await vi.waitFor(() => expect([admin.seeDataLimit.hasFailed, isMasked('isSeeCode')]).toEqual([true, false]))
  expect(batch()).toBe('****')

  on(WHO, (_, usual) => usual())
  admin.resumeWork()
  await answered()
  expect(batch()).toBe(shown)
})

test('nothing is hidden from the boss, nor while the limits are off', async () => {
  const { admin } = reloaded(LIMITED, siteWith(batchHidden), Role.placeBoss)
  expect(batch()).toBe('007')
  useUserStore().info.selectedRole = Role.placeAdmin
  await admin.loadLimits()
  expect(batch()).toBe('****')
  usePlaceStore().project = siteWith({ ...batchHidden, isSeeData: false })
  await admin.loadLimits()
  expect(batch()).toBe('007')
})

test('a late answer for the site before lifts no mask here, and its limits hold at no other', async () => {
  const { on } = reloaded(LIMITED)
  on(WHO, () => new Promise((resolve) => setTimeout(resolve, 20, { status: 0, data: { ids: [] } })))
  goToWork(siteWith({}, 702))
  const late = new Promise((resolve) => setTimeout(resolve, 40))
  on(WHO, (_, usual) => usual())
  goToWork(siteWith(batchHidden))
  await late
  expect(batch()).toBe('****')

  on(WHO, () => ({ status: 0, data: null }))
  goToWork(siteWith(batchHidden, 702))
  expect(batch()).toBe('****')
  await answered()
  expect(batch()).toBe('007')
})

test('limits that the boss has set since the site was stored hold before they are read, and after', async () => {
  const { admin, cut, on } = reloaded(LIMITED, siteWith({}))
  cut(WHAT)
  admin.resumeWork()
  await answered()
  await vi.waitFor(() => expect(admin.seeDataLimit.hasFailed).toBe(true))
  expect(batch()).toBe('****')

  on(WHAT, () => ({ status: 0, data: { placeSeeData: batchHidden } }))
  admin.resumeWork()
  await vi.waitFor(() => expect(isMasked('isSeeCode')).toBe(false))
  expect(batch()).toBe('****')
})
