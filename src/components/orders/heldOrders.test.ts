/*
 * Feeds the readers of held orders and held history through a simulated phone and compares their
 * results with the shape that the cards and the server's history use. The last case covers a phone
 * that stays silent.
 */
import { expect, test, vi } from 'vitest'
import { simulate } from '../../../sim/testPlatform'
import { readHeldHistory, readHeldOrders } from './heldOrders'

function phoneAnswers(method: string, data: unknown) {
  simulate().on(method, () => ({ status: '0', data }))
}

test("the phone's rows become what the cards read", async () => {
  const loading = { img_url: 'a.png', muckplace_related: { type: 1 } }
  phoneAnswers('carCountInfo', [
    { index: 0, mucktype: '', muckplace: '隧道', diggerLoadingInfo: '' },
    null,
    { index: 1, muckplace: '码头', diggerLoadingInfo: JSON.stringify(loading) },
    { index: 1, diggerLoadingInfo: '{"cut' },
  ])
  // The null row is dropped, and cut-off JSON leaves the order without loading info instead of
  // failing the whole list. `toEqual` ignores keys whose value is undefined, so `in_mucktype`
  // needn't be listed for the first row.
  expect(await readHeldOrders(101)).toEqual([
    { index: 0, mucktype: '', muckplace: '隧道', in_muckplace: '隧道' },
    { index: 1, muckplace: '码头', diggerLoadingInfo: loading, muckplace_related: { type: 1 } },
    { index: 1 },
  ])
})

test("its history becomes the server's", async () => {
  phoneAnswers('getOrderHistory', [
    { type: 1, printCount: 2, username: '王', create_time: '08:00' },
    { operation_type: 3, update: { price: 2 }, before: { price: 1 } },
  ])
  expect(await readHeldHistory('A')).toEqual([
    { type: 1, content: { printCount: 2 }, operator: { username: '王' }, operation_time: '08:00' },
    { operation_type: 3, content: { update: { price: 2 }, before: { price: 1 } } },
  ])
})

test("a phone that doesn't answer is not taken for one without orders", async () => {
  vi.useFakeTimers()
  simulate().hold('carCountInfo')
  // The catch is attached before the clock moves, so the rejection is already handled when it
  // comes.
  const outcome = readHeldOrders(101).catch(({ errmsg }) => errmsg)
  await vi.advanceTimersByTimeAsync(3000)
  expect(await outcome).toBe('手机没有响应，请重试')
  vi.useRealTimers()
})
