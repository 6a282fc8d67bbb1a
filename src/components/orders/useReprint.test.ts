/*
 * Counts print requests and reloads after a reprint, for orders of the server and of the phone,
 * and checks the pause between two tickets. Phone and server are both simulated.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, onTestFinished, test, vi } from 'vitest'
import { useProjectStore } from '@/store/project'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { useReprint } from './useReprint'

function reprinting(printCount = 2) {
  const phone = simulate({ role: Role.siteAdmin })
  phone.on('rePrintBySn', () => ({ status: '0' }))
  // This promise never settles, so a reload that is counted can't have waited for the server's
  // answer.
  const asked = vi.fn<() => Promise<never>>(() => new Promise(() => {}))
  phone.on('/api/order/print', asked)
  useProjectStore().Selected.projectConfig.print.printCount = printCount
  const reload = vi.fn<() => void>()
  return { asked, reload, ...useReprint(reload) }
}

const order = { id: 1, order_sn: 'A', car_plate_number: '粤B1' }

// `isupload` tells the cases apart: absent for the server's order, 0 for an unsent one, 1 for a
// sent one.
test.each([
  ['an order of the server waits for the answer', {}, 2, { requests: 1, reloads: 0 }],
  ['an unsent one is left to the phone', { isupload: '0' }, 2, { requests: 0, reloads: 1 }],
  ['a sent one of the phone is reloaded at once', { isupload: 1 }, 2, { requests: 1, reloads: 1 }],
  ['but not at a site that prints nothing', { isupload: 1 }, 0, { requests: 0, reloads: 0 }],
])('%s', async (_, fields, printCount, counts) => {
  const { asked, reload, reprintOrder } = reprinting(printCount)
  reprintOrder({ ...order, ...fields })
  await flushPromises()
  expect({ requests: asked.mock.calls.length, reloads: reload.mock.calls.length }).toEqual(counts)
})

test('the next ticket is printed ten seconds later at the earliest', () => {
  const { reload, reprintOrder } = reprinting()
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  // The calls fall at 0, 9999 and 10000 ms. Two reloads are expected: the call at 9999 ms is still
  // too early, the one a millisecond later counts.
  for (const wait of [9999, 1, 0]) {
    reprintOrder({ ...order, isupload: 0 })
    vi.advanceTimersByTime(wait)
  }
  expect(reload).toHaveBeenCalledTimes(2)
})
