/*
 * Checks which values a site administrator sees masked while his limits are unknown, once they are
 * known, and after a change of role or site. Two simulated endpoints decide this: one names the
 * users who are limited, the other says what is hidden. The tests cut, delay or replace their
 * answers and read the result through the mask functions.
 */
import { expect, test, vi } from 'vitest'
import type { PlaceSeeData } from '@/api/endpoints/place'
import { usePlaceStore } from '@/store/place'
import { usePlaceAdminStore } from '@/store/placeAdmin'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { isMasked, masked } from './masks'

/**
 * User ids: the expected texts below show that 28 is subject to the limits and 8 isn't.
 */
const [FREE, LIMITED] = [8, 28]
const WHO = '/api/user/getSpecialUser'
const WHAT = '/api/place/getConfig'
const batches = { isSeeData: true, isSeeBatch: true }
const siteWith = (id: number) => ({
  id,
  create_user: { id: 7 },
  config: { InAndOutConfig: { plateScan: true } },
})

/** The page has just been loaded anew, with a site that was selected before, where the batches are hidden. */
function reloaded(id: number, role: Role = Role.placeAdmin) {
  const platform = simulate({ id, role })
  localStorage.setItem('selected.placeProjectInfo', JSON.stringify(siteWith(703)))
  Object.assign(useUserStore().info, { id, selectedRole: role })
  const hide = (placeSeeData: PlaceSeeData) =>
    platform.on(WHAT, () => ({ status: 0, data: { placeSeeData } }))
  hide(batches)
  return { ...platform, hide, admin: usePlaceAdminStore() }
}

/**
 * Asked anew at each call, since the mask depends on the stores at that moment.
 */
const batch = () => masked('ticket', 'batch', '007')

test.each([
  [LIMITED, WHO, '****'],
  [LIMITED, WHAT, '****'],
  [FREE, WHO, '007'],
])('after a reload user %i sees the mask until %s has answered, and then %s', async (id, path, shown) => {
  const { admin, cut, on, hide } = reloaded(id)
  expect([batch(), admin.config.plateScan]).toEqual(['****', true])
  cut(path)
  await Promise.all([admin.loadLimits(), admin.loadLimits()])
  // The code isn't among the hidden fields, yet it is masked too: until both answers are there,
  // the state counts as asking and hides whatever is asked for.
  expect([batch(), isMasked('isSeeCode')]).toEqual(['****', true])

  on(WHO, (_, usual) => usual())
  // Each row has cut one of the two paths, so both are set up again before work resumes.
  hide(batches)
  admin.resumeWork()
  await vi.waitFor(() => expect(isMasked('isSeeCode')).toBe(false))
  expect(batch()).toBe(shown)

  // It is known now, also where the network is bad.
  cut(path)
  await admin.loadLimits()
  expect([batch(), isMasked('isSeeCode')]).toEqual([shown, false])
})

test('nothing is hidden from the boss, nor while the limits are off', async () => {
  const { admin, hide } = reloaded(LIMITED, Role.placeBoss)
  expect(batch()).toBe('007')
  useUserStore().info.selectedRole = Role.placeAdmin
  await admin.loadLimits()
  expect(batch()).toBe('****')
  hide({ ...batches, isSeeData: false })
  await admin.loadLimits()
  expect(batch()).toBe('007')
})

// The limits are kept per site. The empty list of ids that arrives late frees site 703, where the
// number shows again in the end, while 702 stays masked.
test('a late answer for the site before lifts no mask here', async () => {
  const { admin, on } = reloaded(LIMITED)
  let answer = () => {}
  const answered = new Promise<void>((resolve) => (answer = resolve))
  on(WHO, () => answered.then(() => ({ status: 0, data: { ids: [] } })))
  const late = admin.loadLimits()
  usePlaceStore().project = siteWith(702)
  on(WHO, (_, usual) => usual())
  await admin.loadLimits()
  answer()
  await late
  expect(batch()).toBe('****')
  usePlaceStore().project = siteWith(703)
  expect(batch()).toBe('007')
})
