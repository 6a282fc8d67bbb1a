import { afterEach, expect, test, vi } from 'vitest'
import type { DutyRecord } from '@/api/endpoints/digMachine'
import { getNativeJSON, saveNativeJSON } from '@/api/nativeStore'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { useUserStore } from '@/store/user'
import { createWorkQueue } from './workQueue'

afterEach(() => void vi.useRealTimers())

test('what an earlier start has left goes first, failures wait, and a stranger’s record stays', async () => {
  const sim = simulate({ role: Role.diggerDriver })
  const duty = (userId: number, type: 0 | 1): DutyRecord => ({ userId, type, startTime: '' })
  await useUserStore().GetInfo()
  await saveNativeJSON('Dig_Driver_Work_Queue', [duty(31, 0), duty(10, 1)])
  const sent: string[] = []
  const statuses = [-1, -1, -3, 0]
  for (const name of ['goToWork', 'goOffWork'])
    sim.on(`/api/digger/${name}`, () => {
      sent.push(name)
      return { status: statuses.shift() }
    })

  vi.useFakeTimers()
  createWorkQueue().add(duty(10, 0))
  await vi.advanceTimersByTimeAsync(14_000)
  expect(sent).toEqual(['goToWork', 'goToWork'])
  await vi.advanceTimersByTimeAsync(60_000)
  expect(sent).toEqual(['goToWork', 'goToWork', 'goToWork', 'goOffWork'])
  vi.useRealTimers()
  expect(await getNativeJSON('Dig_Driver_Work_Queue')).toEqual([duty(31, 0)])
})
