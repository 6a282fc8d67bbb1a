/*
 * Feeds the handlers for the native app's reports with sample messages and checks what reaches the
 * stores: weights, plates from photos and speech, and the arm's movement. The handlers return
 * nothing of use, so the tests read store state, the toast or the timers. Numbers and their text
 * forms are mixed on purpose, as both must work.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { useDigMachineStore } from '@/store/digMachine'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useOrderStore } from '@/store/order'
import { usePlaceStore } from '@/store/place'
import { useWareAdminStore } from '@/store/wareAdmin'
import { currentRoute } from '@/utils/currentRoute'
import { picToText, voiceToText } from './plateFound'
import { getWeight } from './scales'
import { appActivity, noteActivityTime } from './tiltSensor'

beforeEach(() => {
  currentRoute.name = 'scanOut'
})

// Kilograms end up as tons with two decimals: 1500 as 1.5, 12345 as 12.35. A weight of 0 sets only
// the link, and type 5 has no entry, so it is ignored.
test('each scale reports to its own place; a text frame is read like the scale meant it', () => {
  getWeight({ type: 2, connect: 0, weight: '\u0002+0008505' })
  getWeight({ type: '1', connect: 0, weight: 9000 })
  getWeight({ type: 3, connect: 0, weight: 1500 })
  getWeight({ type: '4', connect: 0, weight: 0 })
  getWeight({ type: '7', connect: 1, weight: 12345 })
  getWeight({ type: 5, connect: 0, weight: 99 })
  getWeight(undefined)

  const order = useOrderStore()
  expect([order.WagonStatus, order.orderInfo.out_weight]).toEqual([0, 0.85])
  expect(order.orderInfo.in_weight).toBeFalsy()
  expect(useWareAdminStore().$state).toMatchObject({
    WagonStatus: { in: 0, out: 0 },
    orderInfo: { weightIn: 1.5, weightOut: '' },
  })
  expect(usePlaceStore().$state).toMatchObject({ newWagonStatus: 0, newcarWeight: 12.35, carWeight: '' })
})

// The speed sign is no plate, and the dot is dropped from the next text. The second photo comes
// while a plate is held, so it changes nothing.
test('the first plate in a photo counts, until it is used', () => {
  const store = useDigMachineStore()
  picToText({ status: '0', data: { words_result: [{ words: '限速20' }, { words: '粤B·12345' }] } })
  picToText({ status: 0, data: '{"words_result":[{"words":"粤A11111"}]}' })
  expect(store.picToPlate.plate).toBe('粤B12345')
})

// Columns: the speech, the plate taken, the text kept as heard, the toast. 粤b一二三 becomes 粤B123,
// which is too short for a plate.
test.each([
  ['粤B 一二三四五。', '粤B12345', '', ''],
  ['嗯 粤b一二三', '', '粤B123', '未识别到车牌：嗯 粤b一二三'],
  ['你好。', '', '', '未识别到车牌：你好。'],
])('%s is heard as a plate or shown as heard', async (data, plate, heard, message) => {
  voiceToText({ status: '0', data })
  const store = useDigMachineStore()
  expect([store.picToPlate.plate ?? '', store.voiceToPlate.data ?? '']).toEqual([plate, heard])
  await vi.waitFor(() => expect(document.querySelector('.van-toast')?.textContent ?? '').toBe(message))
})

test('times of movement within a minute are one', () => {
  const times: number[] = []
  // 59 s after 0 replaces it; 119 s is exactly 60 s after 59 s, so both stay.
  for (const now of [0, 59_000, 119_000]) noteActivityTime(times, now)
  expect(times).toEqual([59_000, 119_000])
})

test('the arm is sampled each minute, only on duty', () => {
  vi.useFakeTimers()
  const digMachine = useDigMachineStore()
  useDiggerBossStore().config = { workHourType: '2' }
  digMachine.AC_driverRaces = vi.fn(async () => ({ status: 0, data: null }))

  appActivity(10)
  vi.advanceTimersByTime(60_000)
  expect(digMachine.workStatus).toEqual([])

  digMachine.WorkingInfo = { id: 1, start_time: '2026-12-26 08:00:00' }
  // The first sample has none before it, so its status is empty and nothing is sent. Then 12
  // differs from 11, which makes it `work` and sends one report.
  appActivity(11)
  vi.advanceTimersByTime(60_000)
  appActivity(12)
  vi.advanceTimersByTime(60_000)
  expect(digMachine.workStatus).toEqual([
    { angel: 11, status: '' },
    { angel: 12, status: 'work' },
  ])
  expect(digMachine.AC_driverRaces).toHaveBeenCalledOnce()

  // Once the shift is over, the next angle clears the samples and the timer.
  digMachine.WorkingInfo = {}
  appActivity(12)
  expect(digMachine.workStatus).toEqual([])
  expect(vi.getTimerCount()).toBe(0)
  vi.useRealTimers()
})
