/*
 * Pins down how the stored configuration is read and what is sent back: switches, permission
 * codes, machines per administrator, and whose configuration is meant. Most tests call pure
 * functions with plain values. The last one goes through the stores and relies on what outlives a
 * fresh pinia.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { asker } from '@/store/asker'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { assignmentOf, changedAssignment, withAssistance } from './assignment'
import { grantOf, sentGrant } from './permissions'
import { switchesOf } from './switches'
import { configOwner } from './useSettings'

// The rules differ by switch: editIsApprove is off only for false, so 0 reads as on, while
// stagingType is on only for true, so 1 reads as off. fill simply follows truthiness.
test.each([
  [{}, { fill: false, editIsApprove: true, soilType: true, stagingType: false }],
  [
    { editIsApprove: 0, delIsApprove: false },
    { editIsApprove: true, delIsApprove: false },
  ],
  [
    { fill: 1, stagingType: 1, oftenLoading: true },
    { fill: true, stagingType: false, oftenLoading: true },
  ],
])('the switches of %j', (config, shown) => {
  expect(switchesOf(config)).toMatchObject(shown)
})

// The last administrator with real codes decides, so '3,8' and '5' give 5. An empty string unticks
// its holder, while '-1' keeps him ticked without codes. The usual codes step in only when nobody
// has any.
test.each([
  [['3,8', '', '5'], undefined, { codes: ['5'], ids: [0, 2] }],
  [['3,8', '-1'], '7', { codes: ['3', '8'], ids: [0, 1] }],
  [['-1', null], '7,9', { codes: ['7', '9'], ids: [0] }],
])('administrators with the codes %j', (held, usual, grant) => {
  expect(
    grantOf(
      held.map((permissions, id) => ({ id, permissions })),
      usual,
    ),
  ).toEqual(grant)
})

// The text '-1' is sent only when someone is ticked without codes. Codes are sorted, so the order
// of ticking makes no difference.
test.each([
  [[], [], ''],
  [[], [3014], '-1'],
  [['8', '3'], [3014], '3,8'],
])('the codes %j for %j are sent as "%s"', (codes, ids, permissions) => {
  expect(sentGrant({ codes, ids })).toEqual({ permissions, ids })
})

test('machines are read whatever the spelling of their ids, and the assistance gives or takes all', () => {
  const all = { userIds: [14, 15], machineIds: [701, 702] }
  // The text '702' matches the number 702, and the result keeps the spelling from machineIds.
  // Administrator 15 has no entry and gets an empty list.
  const read = assignmentOf({ assistManage: '1', autoAssign: 1, assignedMachines: { 14: ['702'] } }, all)
  expect(read).toEqual({ assists: true, getsNew: true, machines: { 14: [702], 15: [] } })

  const off = withAssistance(false, read, all)
  expect(off).toEqual({ assists: false, getsNew: false, machines: { 14: [], 15: [] } })
  expect(withAssistance(true, off, all).machines).toEqual({ 14: [701, 702], 15: [701, 702] })
})

test('of the assignment, only what the boss has changed is saved', () => {
  const before = { assists: true, getsNew: false, machines: { 14: [701], 15: [702] } }
  // Meanwhile another phone has given 15 a machine, and let new ones be assigned.
  const newer = { assistManage: 1, autoAssign: 1, assignedMachines: { 14: [701], 15: [702, 703] } }
  // The change is found against `before` but applied to the newer configuration. Without a change
  // there is no function to call, hence the `?.`.
  const saved = (change: object) => changedAssignment(before, { ...before, ...change })?.(newer)

  expect(saved({ machines: { 14: [701], 15: [702] } })).toBeUndefined()
  // The list of 15 was not touched here, so the 703 from the other phone survives.
  expect(saved({ machines: { 14: [], 15: [702] } })).toEqual({ assignedMachines: { 14: [], 15: [702, 703] } })
  expect(saved({ assists: false })).toMatchObject({
    assistManage: 0,
    assignedMachines: newer.assignedMachines,
  })
})

test("an administrator saves his boss's settings also after a reload, and the next user his own", () => {
  const signIn = (id: number) => {
    useUserStore().SET_INFO({ id, token: `token-${id}` })
    useUserStore().SET_SELECTED_ROLE(Role.diggerAdmin)
  }
  signIn(14)
  useDiggerBossStore().MU_SET_BOSSID(13)
  // A fresh pinia plays the reload: the boss's id has to come back from outside the store, and
  // does so as text.
  setActivePinia(createPinia())
  expect(configOwner()).toEqual({ userId: '13', roleId: Role.diggerBoss })

  // Another user id drops the remembered boss, so the owner is the signed-in user again.
  signIn(99)
  expect(configOwner()).toEqual(asker())
})
