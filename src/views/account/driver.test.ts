/*
 * Feeds both driver checks with the loose shapes that their fields may take: missing, a single
 * value, a list or an object.
 */
import { expect, test } from 'vitest'
import { hasPayee, isCertified } from './driver'

// Only the first record counts. A status that is no number, such as "通过", passes because it is
// neither empty nor 0.
test.each([
  [undefined, false],
  [[], false],
  [{ third_audit_status: '' }, false],
  [{ third_audit_status: '0' }, false],
  [[{ third_audit_status: 0 }, { third_audit_status: 1 }], false],
  [[{ third_audit_status: 1 }], true],
  [{ third_audit_status: '通过' }, true],
])('a driver with %j is certified: %s', (auths, certified) => {
  expect(isCertified({ auths })).toBe(certified)
})

// Any number names a payee, even 0, while blank texts and empty lists or objects do not.
test.each([
  [undefined, false],
  [null, false],
  [false, false],
  [' ', false],
  [[], false],
  [{}, false],
  [0, true],
  ['陈建国', true],
  [[1], true],
  [{ id: 1 }, true],
])('%j names a payee: %s', (payee, named) => {
  expect(hasPayee({ payee })).toBe(named)
})
