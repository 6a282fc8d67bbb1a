/*
 * Tests how seconds are shown in both display modes and which machines have live video. The mode
 * is stubbed as a global, because the formatter reads it at each call.
 */
import { expect, test, vi } from 'vitest'
import { formatWorkTime, hasLiveVideo } from './cardFigures'

// 59 seconds are 1.6 hundredths of an hour and are cut to 0.01. Text that isn't a number counts as
// 0.
test.each([
  [3725, '1.03', '1时2分'],
  [3600, '1.00', '1时'],
  [1044, '0.29', '17分'],
  [59, '0.01', '0'],
  [undefined, '0.00', '0'],
  ['soon', '0.00', '0'],
])('%s seconds are %s or %s', (seconds, decimal, toTheMinute) => {
  vi.stubGlobal('effectiveTime', false)
  expect(formatWorkTime(seconds)).toBe(decimal)
  vi.stubGlobal('effectiveTime', true)
  expect(formatWorkTime(seconds)).toBe(toTheMinute)
})

// Platform 2 needs the machine's id, 3 the camera's; 5 has no video even with both.
test.each([
  [{ plateform: 2, machine_uuid: 'T' }, true],
  [{ plateform: 2, cameral_device_serial: 'C' }, false],
  [{ plateform: '3', cameral_device_serial: 'C' }, true],
  [{ plateform: 5, machine_uuid: 'T', cameral_device_serial: 'C' }, false],
])('%o has live video: %s', (machine, expected) => {
  expect(hasLiveVideo({ id: 1, ...machine })).toBe(expected)
})
