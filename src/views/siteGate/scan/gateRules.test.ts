/*
 * Tables of cases for two rules that work on their arguments alone: whoKnows, which tells a
 * truck's way or whom to ask, and isTrusted, which decides whether the user has to look at a
 * plate.
 */
import { expect, test } from 'vitest'
import { whoKnows } from './direction'
import { isTrusted } from './plateTrust'

test.each([
  ['a driver releases his own truck', { isOwnTruck: true, scanTimes: 2, camera: 1 }, 'phone'],
  ['one scan, entry camera', { scanTimes: '1', camera: 1 }, 'exit'],
  ['entry camera', { scanTimes: 2, camera: 1 }, 'entry'],
  ['exit camera', { scanTimes: 2, camera: '2' }, 'phone'],
  ['scanned by the phone', { scanTimes: 2 }, 'server'],
])('%s: %o tells the way → %s', (_name, given, answer) => {
  // The default stands before the spread, so a row names only what differs from it.
  expect(whoKnows({ isOwnTruck: false, ...given })).toBe(answer)
})

const plate = '粤B12345'
// The list is compared by whole plates: '粤B1' doesn't let 粤B12345 pass.
test.each([
  ['read', {}, false],
  ['known', { isKnown: true }, true],
  ['read by an automatic gate', { isAutomatic: true }, true],
  ['known and allowed', { isKnown: true, allowed: [plate] }, true],
  ['known but not allowed', { isKnown: true, isAutomatic: true, allowed: ['粤B1'] }, false],
  ['doubtful where a rule is', { isAutomatic: true, allowed: [plate] }, false],
  ['empty', { plate: '', isAutomatic: true }, false],
])('a plate that is %s: taken without a question → %s', (_name, given, taken) => {
  expect(isTrusted({ plate, isKnown: false, isAutomatic: false, ...given })).toBe(taken)
})
