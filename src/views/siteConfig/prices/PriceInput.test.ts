/*
 * Tests where the page scrolls when a price input is left: to the top, or nowhere if another price
 * is opened next.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import PriceInput from './PriceInput.vue'

enableAutoUnmount(afterEach)

const price = () =>
  mount(PriceInput, { props: { price: '5', label: '价格', onDone() {} }, attachTo: document.body })

test.each([
  ['for good goes to the top', false, [[0, 0]]],
  ['for another keeps the place', true, []],
])('leaving a price %s', async (_, goesOn, calls) => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const scrollTo = vi.spyOn(window, 'scrollTo')
  const [first, second] = [price(), price()]

  await first.trigger('click')
  await flushPromises()
  await first.trigger('keydown.enter')
  // The second input opens before any timer has run, so a scroll still waiting can be called off.
  // Running the timers afterwards shows whether it was.
  if (goesOn) await second.trigger('click')
  await flushPromises()
  vi.runAllTimers()
  expect(scrollTo.mock.calls).toEqual(calls)
})
