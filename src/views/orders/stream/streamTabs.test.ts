/*
 * Checks at which tab the stream opens for a role, and whether it begins with the user's own
 * orders. Positions count from 1 among the tabs that role sees.
 */
import { expect, test } from 'vitest'
import { Role } from '@/utils/roles'
import { opening, tabsOf } from './streamTabs'

// A car boss has no tab for "abnormal", so that row falls back to the first.
test.each([
  [Role.siteBoss, 'del', '6 of 6', false],
  [Role.siteBoss, 'update', '5 of 6', false],
  [Role.carBoss, 'del', '4 of 4', false],
  [Role.carBoss, 'abnormal', '1 of 4', false],
  [Role.driver, 'myAbnormal', '4 of 5', true],
  [Role.siteAdmin, 'isMe', '1 of 6', true],
  [Role.diggerBoss, undefined, '1 of 5', false],
])('role %s opens the count "%s" at tab %s', (role, type, position, isOwn) => {
  const [tabs, first] = [tabsOf(role), opening(role, type)]
  expect([`${tabs.indexOf(first.tab) + 1} of ${tabs.length}`, first.isOwn]).toEqual([position, isOwn])
})
