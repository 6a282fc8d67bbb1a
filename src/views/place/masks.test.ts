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
const answered = () => vi.waitFor(() => expect(usePlaceAdminStore().limitsKnownFor).toBeTruthy())

test.each([
  [LIMITED, '****'],
  [FREE, '007'],
])('after a reload user %i sees the mask until the server has answered, and then %s', async (id, shown) => {
  const { admin, cut, on } = reloaded(id)
  expect([batch(), admin.config.plateScan]).toEqual(['****', true])

  cut(WHO)
  admin.resumeWork()
  await vi.waitFor(() => expect([admin.limitsAskedFor, isMasked('isSeeCode')]).toEqual(['', false]))
  expect(batch()).toBe('****')

  on(WHO, (_, usual) => usual())
  admin.resumeWork()
  await answered()
  expect(batch()).toBe(shown)
})

test('nothing is hidden from the boss, nor while the limits are off', async () => {
  const { admin } = reloaded(7, siteWith(batchHidden), Role.placeBoss)
  expect(batch()).toBe('007')
  useUserStore().info.selectedRole = Role.placeAdmin
  await admin.AC_PlaceAdmin_placeBossGetConfig({ placeId: 703 })
  expect(batch()).toBe('****')
  usePlaceStore().project = siteWith({ ...batchHidden, isSeeData: false })
  expect(batch()).toBe('007')
})

test('a tap on a site without limits, and a late answer for it, lift no mask here', async () => {
  const { admin, on } = reloaded(LIMITED)
  await admin.AC_PlaceAdmin_placeBossGetConfig({ placeId: 703 })
  on(WHO, () => ({ status: 0, data: { ids: [] } }))
  await admin.loadLimits(siteWith({}, 702))
  expect(batch()).toBe('****')

  on(WHO, () => new Promise((resolve) => setTimeout(resolve, 20, { status: 0, data: { ids: [] } })))
  const late = admin.loadLimits(siteWith({}, 702))
  on(WHO, (_, usual) => usual())
  await Promise.all([admin.loadLimits(siteWith(batchHidden)), late])
  expect(batch()).toBe('****')
})

test('limits that the boss has set since the site was stored hold before they are read, and after', async () => {
  const { admin, cut, on } = reloaded(LIMITED, siteWith({}))
  cut(WHAT)
  admin.resumeWork()
  await answered()
  await vi.waitFor(() => expect(admin.limitsAskedFor).toBe(''))
  expect(batch()).toBe('****')

  on(WHAT, () => ({ status: 0, data: { placeSeeData: batchHidden } }))
  admin.resumeWork()
  await vi.waitFor(() => expect(isMasked('isSeeCode')).toBe(false))
  expect(batch()).toBe('****')
})
