import { expect, test } from 'vitest'
import { saveNativeJSON } from '@/api/nativeStore'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { restoreExcavatorShift } from './excavatorShift'

test('an end of duty that an earlier start has left is sent once the user takes the role', async () => {
  const sim = simulate({ role: Role.siteAdmin, id: 10 })
  const user = useUserStore()
  await user.GetInfo()
  await saveNativeJSON('Dig_Driver_Work_Queue', [{ userId: 10, type: 0, startTime: '' }])
  await restoreExcavatorShift()

  await user.SetSelectRole(Role.diggerDriver)
  await restoreExcavatorShift()
  await expect.poll(() => sim.calls('/api/digger/goOffWork')).toHaveLength(1)
})
