/*
 * Checks how the printer line treats taps while the phone's Bluetooth answer is held back, and
 * after the wait has run out.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, onTestFinished, test, vi } from 'vitest'
import { simulate } from '../../sim/testPlatform'
import PrinterState from './PrinterState.vue'

test('while the phone is being asked, a tap connects nothing; a silent phone is not waited for for ever', async () => {
  const { hold, calls } = simulate()
  hold('getBluetoothState')
  // Only `setTimeout` is faked, so the 5 seconds pass at once.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const line = mount(PrinterState, { props: { waits: true } })
  await flushPromises()
  await line.trigger('click')
  expect(line.text()).toContain('连接中')
  expect(calls('openBluetooth')).toEqual([])

  await vi.advanceTimersByTimeAsync(5000)
  await line.trigger('click')
  // One call in total: the earlier tap was dropped, not queued.
  expect(line.text()).toContain('未连接')
  expect(calls('openBluetooth')).toHaveLength(1)
})
