/*
 * Checks when `startOrder` keeps the form of an unanswered order: the same truck on the same day
 * finds its 80 litres, while another truck or another day starts empty.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, expect, test, vi } from 'vitest'
import { useOilStore } from '@/store/oil'
import { startOrder } from './startOrder'

afterEach(() => void vi.useRealTimers())

test.each([
  ['the same truck that evening', '粤B1', '2026-05-12 21:00:00', '80'],
  ['another truck', '粤B2', '2026-05-12 21:00:00', ''],
  ['the same truck the next morning', '粤B1', '2026-05-13 07:00:00', ''],
])('after an unanswered order %s finds %4$j litres', (_, plateNumber, time, litres) => {
  // The clock must stand before the first order begins, because its time is later compared with
  // the current day.
  vi.useFakeTimers({ now: new Date('2026-05-12 20:50:00') })
  setActivePinia(createPinia())
  const oil = useOilStore()
  startOrder('scan', { plateNumber: '粤B1' })
  oil.oilOrder.form.oil_amount = '80'
  oil.oilOrder.outcome = 'unanswered'
  vi.setSystemTime(new Date(time))
  startOrder('scan', { plateNumber })
  expect(oil.oilOrder).toMatchObject({ plateNumber, form: { oil_amount: litres } })
})
