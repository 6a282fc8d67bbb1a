/*
 * Checks the patched localStorage against a store that refuses any text longer than `room`. The
 * fake `setItem` must be in place before `outliveFullStore`, which keeps the prototype's methods
 * it finds as the real ones.
 */
import { expect, test } from 'vitest'
import { outliveFullStore } from './fullStore'

test('what a full store has no room for is known until the app is closed, and nothing outdated after it', () => {
  const { setItem } = Storage.prototype
  let room = 1
  Storage.prototype.setItem = function (key, text) {
    if (text.length > room) throw new DOMException('full', 'QuotaExceededError')
    setItem.call(this, key, text)
  }
  const stored = Storage.prototype.getItem
  outliveFullStore()

  localStorage.setItem('site', '7')
  localStorage.setItem('site', '12')
  expect(localStorage.getItem('site')).toBe('12')
  // The refused '12' lives in memory alone. The '7' before it was removed, or it would come back
  // after a restart.
  expect(stored.call(localStorage, 'site')).toBe(null)

  room = 2
  localStorage.setItem('site', '13')
  expect([localStorage.getItem('site'), stored.call(localStorage, 'site')]).toEqual(['13', '13'])

  localStorage.setItem('note', '123')
  localStorage.removeItem('note')
  expect(localStorage.getItem('note')).toBe(null)
  localStorage.setItem('note', '123')
  // The method anew: the test's store has bound its own one already.
  Storage.prototype.clear.call(localStorage)
  expect(localStorage.getItem('note')).toBe(null)
})
