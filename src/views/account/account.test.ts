/*
 * Plays through the ways in which a phone can react to a sign-out and checks that the outcome
 * reported to the user agrees with the state that remains. Time is faked, so a phone that hangs
 * costs no real waiting: each test starts an action and then moves the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { isSignedIn, signOut } from './account'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

type Platform = ReturnType<typeof simulate>
const refuse = () => ({ status: '1', errmsg: '' })

test.each<[string, (platform: Platform) => unknown, 'out' | 'in']>([
  ['signs him out', () => {}, 'out'],
  ['signs him out without a word', ({ world }) => (world.phone.late = { loginout: 'never' }), 'out'],
  [
    'has signed him out already',
    ({ on, world }) => (on('loginout', refuse), (world.phone.user = null)),
    'out',
  ],
  ['refuses', ({ on }) => on('loginout', refuse), 'in'],
  ['hangs', ({ hold }) => hold('loginout'), 'in'],
  ['says nothing at all', ({ hold }) => (hold('loginout'), hold('GetApplyTokenInfo')), 'in'],
])('a phone that %s: the user is told what holds', async (_name, behave, expected) => {
  const platform = simulate({ role: Role.siteAdmin })
  const user = useUserStore()
  const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
  await Promise.all([user.GetInfo(), pass(1)])
  behave(platform)

  // Both handlers are attached before the clock moves, so a rejection in the meantime is not
  // reported as unhandled.
  const outcome = signOut().then(
    () => 'out',
    () => 'in',
  )
  // Awaiting the outcome first would hang, since faked timers stand still until they are advanced.
  await pass(7)
  expect(await outcome).toBe(expected)
  // The user centre asks the phone at once.
  void user.GetInfo({ silent: true }).catch(() => {})
  await pass(12)
  // Asked only after the refresh has had its time: it must neither bring back a user who was
  // signed out nor drop one whom the phone kept.
  expect(isSignedIn()).toBe(expected === 'in')
})
