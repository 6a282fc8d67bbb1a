/*
 * Checks how long a chosen night shift holds when nobody goes off duty, both for an order at the
 * gate and for the duty at a yard. Only the clock moves between choosing and reading.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { useWareAdminStore } from '@/store/wareAdmin'
import { chosenShift } from '@/utils/chosenShift'
import { simulate } from '../../sim/testPlatform'

afterEach(() => void vi.useRealTimers())

test.each([
  ['in that duty', '2026-03-03T09:30', ['1', '1']],
  ['in the next one, by day', '2026-03-03T12:30', [undefined, '0']],
  ['in the next one, by night', '2026-03-03T20:30', [undefined, '1']],
])('the night shift that was chosen at 18:00, without going off duty: %s', (_name, now, shifts) => {
  simulate()
  vi.setSystemTime('2026-03-02T18:00')
  useProjectStore().Selected.projectConfig.work.showWorkType = 1
  useWareAdminStore().MU_Ware_WORKPROJECT({ id: 601, workType: '1' })
  chosenShift.set('1')

  // The choice of 18:00 still holds at 09:30 but has lapsed by 12:30. The order then has no shift,
  // while the yard's follows the hour.
  vi.setSystemTime(now)
  useOrderStore().setOrderInfoByScan({ plateNumber: '粤B12345' })
  expect([useOrderStore().orderInfo.workType, useWareAdminStore().shift()]).toEqual(shifts)
  useWareAdminStore().MU_Ware_WORKPROJECT({})
  chosenShift.remove()
  expect(useWareAdminStore().shift()).toBe('')
})
