/*
 * Checks that the first tap on an opened row is swallowed to close it, while the button uncovered
 * by the swipe works at once.
 */
import { mount } from '@vue/test-utils'
import { SwipeCell, type SwipeCellInstance } from 'vant'
import { expect, test, vi } from 'vitest'
import { h, nextTick } from 'vue'
import SwipeFrame from './SwipeFrame.vue'

test('a tap on a swiped row only closes it', async () => {
  const [open, remove] = [vi.fn(), vi.fn()]
  const row = mount(SwipeFrame, {
    slots: { default: () => h('button', { onClick: open }), right: () => h('button', { onClick: remove }) },
  })
  const [content, removal] = row.findAll('button')
  // Opens the cell through its own method, which spares the test a touch gesture.
  const swipe = () => {
    ;(row.getComponent(SwipeCell).vm as unknown as SwipeCellInstance).open('right')
    return nextTick()
  }

  await swipe()
  await content.trigger('click')
  expect(open).not.toHaveBeenCalled()
  // The row is closed by now, so the same tap reaches the content.
  await content.trigger('click')
  expect(open).toHaveBeenCalledOnce()
  await swipe()
  await removal.trigger('click')
  expect(remove).toHaveBeenCalledOnce()
})
