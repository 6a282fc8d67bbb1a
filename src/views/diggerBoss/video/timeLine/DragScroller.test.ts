/*
 * Checks that a scroll event which arrives after unmounting causes no error in the component.
 */
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import DragScroller from './DragScroller.vue'

test('a smooth scroll may still report after the time line is gone', () => {
  const errorHandler = vi.fn()
  const props = { width: 2000, isTurned: false }
  const scroller = mount(DragScroller, { props, global: { config: { errorHandler } } })
  // Taken before unmounting, because the test still needs the element afterwards.
  const area = scroller.get('.area').element
  scroller.unmount()
  area.dispatchEvent(new Event('scroll'))
  expect(errorHandler).not.toHaveBeenCalled()
})
