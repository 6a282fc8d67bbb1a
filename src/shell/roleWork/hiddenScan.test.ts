/*
 * Plays out what happens when a phone scans a truck while the page is hidden, and checks whose
 * plate the order form holds once `takeOverHiddenScan` has run. `openGate` sets up a simulated
 * phone with a queue of plates, and `show` runs the takeover, with room for something to happen in
 * the middle. A typical test puts a truck in hand by `release` or `type`, lets `scanUnheard` keep
 * a newer scan on the phone, then calls `show`. Time is faked, so nothing moves on until `pass` is
 * called.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ask, jsbridge } from '@/api/jsbridge'
import { useOrderStore } from '@/store/order'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { takeOverHiddenScan } from './hiddenScan'

const [first, second, third] = ['粤B11111', '粤B22222', '粤B33333']

beforeEach(() => {
  // The takeover sleeps for a second and leaves at once on a page without a form, hence the fake
  // clock and this address.
  vi.useFakeTimers()
  window.location.hash = '#/siteAdmin/scanOut'
})
afterEach(() => void vi.useRealTimers())

const pass = (milliseconds = 100) => vi.advanceTimersByTimeAsync(milliseconds)
const plateInForm = () => useOrderStore().orderInfo.plateNumber

/** A gate whose phone scans these trucks, and keeps each scan for ever. */
function openGate(...plates: string[]) {
  const platform = simulate({ role: Role.siteAdmin, plates })
  const order = useOrderStore()
  async function scan() {
    // Asked before the time passes and awaited after it: under the fake clock, awaiting at once
    // could wait for ever.
    const reply = ask(jsbridge.ScanPlate, {})
    await pass()
    return (await reply)!.data
  }
  return {
    ...platform,
    order,
    scan,
    async release() {
      order.setOrderInfoByScan(await scan())
      await pass()
    },
    /** The truck's plate is typed from a photo. */
    async type(plateNumber: string) {
      order.setOrderInfoByScan({ plateNumber, path: 'photo.png' })
      await pass()
    },
    /** The phone scans the next truck; its answer comes when the function that this returns is called. */
    async scanUnheard() {
      let answer = () => {}
      const released = new Promise<void>((resolve) => (answer = resolve))
      platform.on('ScanPlate', async (_params, usual) => {
        // The usual handler runs first, so the phone has the scan although its answer is held
        // back.
        const reply = await usual()
        await released
        return reply
      })
      void ask(jsbridge.ScanPlate, {})
      await pass()
      return answer
    },
  }
}

type Gate = ReturnType<typeof openGate>

/** Fires `pageshow`, and gives the current order's plate a while later. */
async function show(meanwhile: () => unknown = () => {}) {
  // Not awaited yet: 500 ms later the takeover is still in its wait of 1000 ms, so `meanwhile`
  // happens before its last checks.
  const takenOver = takeOverHiddenScan()
  await pass(500)
  await meanwhile()
  await pass(5000)
  await takenOver
  return plateInForm()
}

// `release` uses up the first plate, so the next scan gives the third. Only a scan that was never
// answered may replace the typed second one.
test.each<[string, string, (gate: Gate) => unknown]>([
  ['a scan whose answer was lost', third, (gate) => gate.scanUnheard()],
  [
    'a scan whose answer was lost with the whole page',
    third,
    async (gate) => {
      await gate.scanUnheard()
      gate.order.$reset()
    },
  ],
  ['a photo of the hopper', second, () => {}],
  ['a scan that was answered, and whose plate the user refused', second, (gate) => gate.scan()],
  [
    'a scan that was answered before the page was shown',
    second,
    async (gate) => {
      const answer = await gate.scanUnheard()
      answer()
      await pass()
    },
  ],
])('after %s the form holds %s', async (_name, plate, hide) => {
  const gate = openGate(first, third)
  await gate.release()
  await gate.type(second)
  await hide(gate)
  expect(await show()).toBe(plate)
  // Showing the page once more must change nothing, whether the scan was taken over or refused.
  expect(await show()).toBe(plate)
})

test.each(['#/siteAdmin/scanIn', '#/siteCarDriver/scanOut'])('it is taken over at %s too', async (form) => {
  window.location.hash = form
  const gate = openGate(first)
  await gate.type(second)
  await gate.scanUnheard()
  expect(await show()).toBe(first)
})

test("a truck's own scan never starts its form anew", async () => {
  const gate = openGate(first, second)
  await gate.release()
  gate.order.SET_ORDER_REMARK('左后轮')
  await show()
  expect(gate.order.orderInfo.remark).toBe('左后轮')

  await gate.scanUnheard()
  // Both calls wait through the same second, and neither may leave the scan looking new, or the
  // next `show` would wipe the remark.
  await Promise.all([show(), show()])
  gate.order.SET_ORDER_REMARK('右后轮')
  expect(await show()).toBe(second)
  expect(gate.order.orderInfo.remark).toBe('右后轮')
})

test('an answer that comes at the last moment makes the kept scan old', async () => {
  const gate = openGate(first)
  await gate.type(second)
  const answer = await gate.scanUnheard()
  // The answer comes after 500 ms, within the wait, so the check after it finds that the scan is
  // no longer new.
  expect(await show(answer)).toBe(second)
})

test('a truck that was scanned for an earlier order stays away', async () => {
  const gate = openGate(first)
  await gate.scanUnheard()
  // The order of these steps matters: typing a plate after the scan makes the scan belong to the
  // past.
  await gate.type(second)
  expect(await show()).toBe(second)
})

test('a late word of the last truck leaves the next one alone', async () => {
  const gate = openGate(first, third)
  await gate.release()
  await gate.type(second)
  // The third truck is released while the phone's answer is still out, so `isInHand`, taken before
  // the first wait, no longer holds.
  gate.world.phone.late = { getData: 2500 }
  const next = async () => {
    gate.world.phone.late = {}
    await gate.release()
  }
  expect(await show(next)).toBe(third)
})

test('nothing is taken over while it is not known what the phone kept before', async () => {
  const gate = openGate(first, third)
  await gate.release()
  gate.world.phone.late = { getData: 'never' }
  await gate.type(second)
  await pass(3000)
  gate.world.phone.late = {}
  localStorage.removeItem('receivedPlateScan')
  expect(await show()).toBe(second)
  await gate.type(second)
  localStorage.clear()
  expect(await show()).toBe(second)
})

test('a truck scanned meanwhile waits for a user who leaves the form', async () => {
  const gate = openGate(first)
  await gate.type(second)
  await gate.scanUnheard()
  // The address changes during the wait, and the second `isOnForm` check gives up without using
  // the scan. So it can still be taken over later.
  expect(await show(() => (window.location.hash = '#/userCenter'))).toBe(second)
  window.location.hash = '#/siteAdmin/scanOut'
  expect(await show()).toBe(first)
})

test('of a truck that is taken over at the exit it is known when it last left, and what it weighed on entry', async () => {
  const gate = openGate(first)
  gate.on('/api/order/carInOutStatus', () => ({ status: 0, data: { in_weight: 12.5 } }))
  gate.on('/api/order/latestTime', () => ({ status: 0, data: { time: '2026-01-02 03:04:05' } }))
  await gate.type(second)
  await gate.scanUnheard()
  // The takeover doesn't await these two lookups; the 5000 ms in `show` leave them time to fill in
  // the order.
  expect(await show()).toBe(first)
  expect(gate.order.orderInfo).toMatchObject({ lastReleaseTime: '2026-01-02 03:04:05', in_weight: 12.5 })
})
