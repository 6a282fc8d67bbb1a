import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { simulate } from '../../../sim/testPlatform'
import type { Booked, Booking } from './booking'
import StockFrame from './StockFrame.vue'

enableAutoUnmount(afterEach)
afterEach(() => void vi.useRealTimers())

const record = (create_time: string, amount = 50): Booked => ({ create_time, amount, remark: '夜间配送' })
const lost = () => Promise.reject(new Error('Network Error'))

const router = () => createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
const stock = {
  about: 'fuel',
  figures: [],
  quantity: '',
  noun: '',
  ledger: { save: lost, read: async () => [] },
  tab: 'in' as const,
  days: [new Date(), new Date()],
  amount: '50',
  remark: '夜间配送',
}

test.each([
  ['入库记录', false, 0],
  ['入库记录', true, 1],
  ['出库记录', true, 1],
])(
  'a tap on %s where the open tab reloads (%s) brings the marks %i times',
  async (name, reloadsSameTab, times) => {
    const { calls } = simulate()
    const frame = mount(StockFrame, {
      global: { plugins: [router()] },
      props: { ...stock, reloadsSameTab, 'onUpdate:tab': (tab) => void frame.setProps({ tab }) },
    })
    const marks = () => calls().filter((call) => /calendar/i.test(call.name)).length
    await flushPromises()
    const before = marks()
    await frame
      .findAll('[role=tab]')
      .find((tab) => tab.text() === name)!
      .trigger('click')
    await flushPromises()
    expect([frame.emitted('change')?.length ?? 0, marks() - before]).toEqual([times, times])
  },
)

/** Whose phone says that it is the 12th of May, 8 o'clock. */
test.each([
  ['the day before', [record('2026-05-11 20:00:00')], []],
  ['the same day', [record('2026-05-12 07:00:00')], [record('2026-05-12 07:00:00')]],
  ['the same day, on a phone that is a day behind', [record('2026-05-13 07:00:00')], []],
  [
    'the day before, though today has others',
    [record('2026-05-12 07:00:00', 8), record('2026-05-11 20:00:00')],
    [record('2026-05-12 07:00:00', 8)],
  ],
])('a retry does not mistake an equal booking of %s for its own', async (_, stored, shown) => {
  vi.useFakeTimers({ now: new Date('2026-05-12 08:00:00') })
  simulate()
  const records = [...stored]
  const save = vi.fn<(booking: Booking) => Promise<unknown>>(lost)
  const frame = mount(StockFrame, {
    global: { plugins: [router()] },
    props: { ...stock, ledger: { save, read: async () => records }, shown, days: [new Date(), new Date()] },
  })
  const button = () => frame.findAll('button').find((one) => one.text() === '确定')!
  for (const tries of [1, 2]) {
    await vi.advanceTimersByTimeAsync(3000)
    await button().trigger('click')
    await flushPromises()
    expect(save).toHaveBeenCalledTimes(tries)
  }
})
