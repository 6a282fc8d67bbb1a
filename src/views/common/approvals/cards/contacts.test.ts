/*
 * Tests whom a request's phone icon calls and who decides about an application. The user's own
 * number in the store is changed between checks, so the same two people are seen by the applicant,
 * the approver and a third person.
 */
import { expect, test } from 'vitest'
import { approverOf } from '@/composables/boss/useJoining'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../../sim/testPlatform'
import { otherSide } from './contacts'

const applicant = { username: 'applicant', mobile: '13900000001' }
const boss = { username: 'boss', mobile: '13900000002' }
const owner = { username: 'owner', mobile: '13900000003' }

test.each([Role.carBoss, Role.placeAdmin, Role.wareAdmin, Role.diggerBoss])(
  'in role %i the phone icon never calls the user himself',
  (role) => {
    simulate({ role })
    const { info } = useUserStore()
    // `otherSide` reads the number from the store on each call, so this makes the user the
    // applicant.
    info.mobile = applicant.mobile
    expect(otherSide(applicant, boss)).toBe(boss)
    expect(otherSide(applicant)).toBeUndefined()
    info.mobile = boss.mobile
    expect(otherSide(applicant, boss)).toBe(applicant)
    // A boss can ask himself, in another of his roles.
    expect(otherSide({ ...boss }, boss)).toBeUndefined()
    // To a third person both could be called, and the applicant comes first.
    info.mobile = owner.mobile
    expect(otherSide(applicant, boss)).toBe(applicant)
  },
)

test('the owner of a dumping site decides about its staff, else the boss who is asked', () => {
  const application = { id: 1, user: applicant, approval_step: [{ user: boss }] }
  expect(approverOf(application)).toBe(boss)
  // The owner takes precedence even though an approval step names the boss.
  expect(approverOf({ ...application, muck_place: { user: owner } })).toBe(owner)
})
