/*
 * Checks what `restoreExcavatorShift` does with work left in the phone's store and with the
 * server's answer about the current shift. The tests replace that answer with a failure, a refusal
 * or a slow reply, move a fake clock, and look at the upload timer and the shift in the machine
 * store.
 */
import { expect, test, vi } from 'vitest'
import { saveNativeJSON } from '@/api/nativeStore'
import { useDigMachineStore } from '@/store/digMachine'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { restoreExcavatorShift } from './excavatorShift'

const ATTENDANCE = '/diggerapi/digger/getUserAttendanceStatus'
const shift = { id: 9, digger_id_FK: 701, start_time: new Date().toISOString() }

test('an end of duty that an earlier start has left is sent once the user takes the role', async () => {
  const sim = simulate({ role: Role.siteAdmin, id: 10 })
  const user = useUserStore()
  await user.GetInfo()
  // The entry is saved while the user is still a site administrator; the end of duty is expected
  // once he has changed his role and the restore runs again.
  await saveNativeJSON('Dig_Driver_Work_Queue', [{ userId: 10, type: 0, startTime: '' }])
  await restoreExcavatorShift()

  await user.SetSelectRole(Role.diggerDriver)
  await restoreExcavatorShift()
  await expect.poll(() => sim.calls('/api/digger/goOffWork')).toHaveLength(1)
})

const pass = (minutes: number) => vi.advanceTimersByTimeAsync(minutes * 60_000)

async function restoredShift(answer: Parameters<ReturnType<typeof simulate>['on']>[1]) {
  const sim = simulate({ role: Role.diggerDriver })
  sim.on(ATTENDANCE, answer)
  // The clock must move while the restore is awaited, or an answer that waits for a faked timer
  // would never come.
  await Promise.all([useUserStore().GetInfo().then(restoreExcavatorShift), pass(0.1)])
  return { sim, machines: useDigMachineStore() }
}

test('a lost question is asked again until the upload runs', async () => {
  vi.useFakeTimers()
  const { sim, machines } = await restoredShift(() => Promise.reject(new Error('Network Error')))
  await pass(1)
  expect(machines.timer).toBeUndefined()
  const answer = vi.fn(() => ({ status: 0, data: shift }))
  sim.on(ATTENDANCE, answer)
  await pass(1)
  expect(machines.timer).toBeDefined()
  await pass(3)
  // Three more minutes bring no further question: one answer is enough, and the upload timer runs
  // on without asking.
  expect(answer).toHaveBeenCalledOnce()
  // Stops the upload timer, which would otherwise outlast this test in the store.
  machines.clearTime()
  vi.useRealTimers()
})

test('a refused question is not asked again', async () => {
  vi.useFakeTimers()
  // A negative status is still an answer from the server, unlike the network error above, so it
  // must not start the retries.
  const refuse = vi.fn(() => ({ status: -1 }))
  await restoredShift(refuse)
  await pass(3)
  expect(refuse).toHaveBeenCalledOnce()
  vi.useRealTimers()
})

test.each([
  ['end the shift that has begun', undefined, shift, null],
  ['bring back the shift that has ended', shift, undefined, shift],
])('a slow answer does not %s meanwhile', async (_, before, after, data) => {
  vi.useFakeTimers()
  useDigMachineStore().AC_Dig_workingStatus(before && { ...before, diggerId: 701 })
  const { machines } = await restoredShift(() => {
    // Changes the shift after the question has left and before its answer arrives. In the first
    // case the answer says null though shift 9 has begun, in the second it names shift 9 though
    // that has ended; the store's newer state must win both times.
    useDigMachineStore().AC_Dig_workingStatus(after && { ...after, diggerId: 701 })
    return { status: 0, data }
  })
  expect(machines.WorkingInfo.id).toBe(after?.id)
  machines.clearTime()
  vi.useRealTimers()
})
