/*
 * Plays changes of user and role on one phone and checks which stored value each of them sees.
 * Values change places only when one is read, written or removed, so a test first sets the
 * identity with `be` and then touches the value.
 */
import { expect, test, vi } from 'vitest'
import { roleValue, userValue } from './ownValue'

const KEY = 'work_type_pop'

function be(id?: number, role = 4) {
  if (id) localStorage.setItem('USER_ID', String(id))
  else localStorage.removeItem('USER_ID')
  localStorage.setItem('selectedRole', String(role))
}

test.each([
  ['the next user has none', [21, 4], null, null],
  ['the same user in another role keeps his own', [4, 3], '1', null],
  ['nobody has none', [undefined, 4], null, null],
] as const)('%s', (_name, [id, role], ofUser, ofRole) => {
  for (const [value, expected] of [
    [userValue(KEY), ofUser],
    [roleValue(KEY), ofRole],
  ] as const) {
    // Both kinds of value share one key and one owner note, so the second pass must start without
    // those of the first.
    localStorage.clear()
    be(4)
    value.set('1')
    be(id, role)
    expect(value.get()).toBe(expected)
    // The native app finds the same under the plain key.
    expect(localStorage.getItem(KEY)).toBe(expected)

    be(4)
    expect(value.get()).toBe('1')
  }
})

test('what the next user stores or removes leaves the value of the one before', () => {
  const value = userValue(KEY)
  be(4)
  value.set('1')
  be(21)
  value.set('0')
  be(4)
  expect(value.get()).toBe('1')
  be(21)
  value.remove()
  be(4)
  expect(value.get()).toBe('1')
})

test.each([
  ['goes on for the user of that version', 4, '1'],
  ['is not for the next one, although the phone names him first', 21, null],
])('a shift that an older version has stored %s', async (_name, id, expected) => {
  be(4)
  localStorage.setItem(KEY, '1')
  // The module remembers who is signed in while it loads, so it is loaded afresh here, as user 4
  // in role 4, before the user changes.
  vi.resetModules()
  const updated = await import('./ownValue')
  be(id)
  expect(updated.roleValue(KEY).get()).toBe(expected)
  be(4)
  expect(updated.roleValue(KEY).get()).toBe('1')
})
