import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useOrderStore } from '@/store/order'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { takeOverHiddenScan } from './hiddenScan'

beforeEach(() => {
  vi.useFakeTimers()
  window.location.hash = '#/siteAdmin/scanOut'
})
afterEach(() => void vi.useRealTimers())

/** The phone keeps one scan, and never forgets it. */
function phoneWithScan(plateNumber: string) {
  const { on } = simulate({ role: Role.siteAdmin })
  on('getData', (params, usual) =>
    (params as { key: string }).key === 'ios_plate'
      ? { status: '0', data: { value: { data: { plateNumber, path: `${plateNumber}.png` } } } }
      : usual(),
  )
}

/** Fires two `pageshow` events, and gives the current order's plate a while later. */
async function show(meanwhile: () => void = () => {}) {
  const handOver = [takeOverHiddenScan(), takeOverHiddenScan()]
  await vi.advanceTimersByTimeAsync(500)
  meanwhile()
  await vi.advanceTimersByTimeAsync(1000)
  await Promise.all(handOver)
  return useOrderStore().orderInfo.plateNumber
}

test('a truck scanned while the page was hidden is taken over, and never again', async () => {
  phoneWithScan('粤B11111')
  expect(await show()).toBe('粤B11111')
  useOrderStore().setOrderInfoByScan({ plateNumber: '粤B22222' })
  expect(await show()).toBe('粤B22222')
  localStorage.clear()
  expect(await show()).toBe('粤B22222')
})

test('a truck scanned meanwhile waits for a user who leaves the form', async () => {
  phoneWithScan('粤B11111')
  expect(await show(() => (window.location.hash = '#/userCenter'))).toBeFalsy()
  window.location.hash = '#/siteAdmin/scanOut'
  expect(await show()).toBe('粤B11111')
})
