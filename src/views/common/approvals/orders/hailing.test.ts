/*
 * Checks what each side of a hailing application reads, role 1 as site boss and role 2 as fleet
 * boss; undefined marks the side that has to decide.
 */
import { expect, test } from 'vitest'
import { hailingLabel } from './hailing'

const application = { id: 1, task_sn: 'YC1', boss_id_FK: 2 }

// Numbers and numeric strings both occur, so both must match.
test.each([
  ['an application that waits', { from: 0, status: 2 }, undefined, '审核中'],
  ['an invitation that waits', { from: '1', status: '2' }, '审核中', undefined],
  ['one whose order is gone', { from: 0, status: 2, type: 1, order: { status: -1 } }, '已失效', '已失效'],
  ['a refused one', { from: 0, status: 1 }, '已拒绝', '已拒绝'],
  ['an ended one', { from: 1, status: -1 }, '', ''],
])('%s', (_, state, siteBoss, fleetBoss) => {
  expect(hailingLabel({ ...application, ...state }, 1)).toBe(siteBoss)
  expect(hailingLabel({ ...application, ...state }, 2)).toBe(fleetBoss)
})
