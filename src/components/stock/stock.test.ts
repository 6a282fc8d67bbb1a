/*
 * Mounts the stock frame on the simulated platform, taps a tab and counts the `change` events and
 * the calendar calls that follow. A tap on the tab that is already open should bring them only
 * with `reloadsSameTab`.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { simulate } from '../../../sim/testPlatform'
import StockFrame from './StockFrame.vue'

enableAutoUnmount(afterEach)

const router = () => createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
const stock = {
  figures: [],
  quantity: '',
  noun: '',
  // 入库记录 is therefore the open tab in each case.
  save: async () => {},
  tab: 'in' as const,
  days: [new Date(), new Date()],
  amount: '',
  remark: '',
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
    // Mounting may already have made calendar calls, so only those after the tap are counted.
    const before = marks()
    await frame
      .findAll('[role=tab]')
      .find((tab) => tab.text() === name)!
      .trigger('click')
    await flushPromises()
    expect([frame.emitted('change')?.length ?? 0, marks() - before]).toEqual([times, times])
  },
)
