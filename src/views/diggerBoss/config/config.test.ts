import { expect, test } from 'vitest'
import { assignmentOf, savedAssignment, withAssistance } from './assignment'
import { grantOf, sentGrant } from './permissions'
import { switchesOf } from './switches'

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

test.each([
  [[], [], ''],
  [[], [3014], '-1'],
  [['8', '3'], [3014], '3,8'],
])('the codes %j for %j are sent as "%s"', (codes, ids, permissions) => {
  expect(sentGrant({ codes, ids })).toEqual({ permissions, ids })
})

test('machines are read whatever the spelling of their ids, and the assistance gives or takes all', () => {
  const all = { userIds: [14, 15], machineIds: [701, 702] }
  const read = assignmentOf({ assistManage: '1', autoAssign: 1, assignedMachines: { 14: ['702'] } }, all)
  expect(read).toEqual({ assists: true, getsNew: true, machines: { 14: [702], 15: [] } })

  const off = withAssistance(false, read, all)
  expect(savedAssignment(off)).toEqual({
    assistManage: 0,
    autoAssign: 0,
    assignedMachines: { 14: [], 15: [] },
  })
  expect(withAssistance(true, off, all).machines).toEqual({ 14: [701, 702], 15: [701, 702] })
})
