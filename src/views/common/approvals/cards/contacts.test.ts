import { expect, test } from 'vitest'
import { Role } from '@/utils/roles'
import { otherSideOf } from './contacts'

const applicant = { username: 'applicant', mobile: '1' }
const boss = { username: 'boss', mobile: '2' }
const owner = { username: 'owner', mobile: '3' }
const join = { id: 1, user: applicant, approval_step: [{ user: boss }], muck_place: { user: owner } }
const change = { user: applicant, auditor: boss }

test.each([
  [Role.siteBoss, applicant, applicant],
  [Role.carBoss, boss, boss],
  [Role.siteAdmin, boss, boss],
  [Role.oilBoss, applicant, applicant],
  [Role.oilAdmin, boss, boss],
  [Role.placeAdmin, owner, applicant],
])('in role %i the phone icon calls the other side', (role, ofJoin, ofChange) => {
  expect(otherSideOf.join(role, join)).toBe(ofJoin)
  expect(otherSideOf.change(role, change)).toBe(ofChange)
})

test('without an approver the applicant is called', () => {
  expect(otherSideOf.join(2, { id: 1, user: applicant })).toBe(applicant)
  expect(otherSideOf.change(4, { user: applicant })).toBe(applicant)
})
