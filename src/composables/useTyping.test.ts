/*
 * Focuses each kind of form element under an Android user agent and checks which ones `useTyping`
 * scrolls.
 */
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useTyping } from './useTyping'

test('on Android only a field that is typed into is scrolled to the middle', async () => {
  vi.useFakeTimers()
  // Set before mounting, because `useTyping` reads the platform once, during setup.
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android')
  const scroll = vi.spyOn(Element.prototype, 'scrollIntoView')
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
  const form = mount(
    {
      setup: () => useTyping(),
      template: '<div @focusin="reveal"><input><input readonly><textarea /><button /></div>',
    },
    { global: { plugins: [router] } },
  )
  for (const element of form.findAll('input, textarea, button')) await element.trigger('focusin')
  // Scrolling waits 100 ms after the focus, so nothing has been scrolled before this.
  vi.runAllTimers()
  // The contexts are the elements that the method was called on, in order.
  expect(scroll.mock.contexts).toEqual([form.get('input').element, form.get('textarea').element])
  vi.useRealTimers()
})
