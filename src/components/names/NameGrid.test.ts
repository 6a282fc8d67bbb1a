/*
 * Mounts the grid with two rows, taps the second tile in four combinations of modes, and checks
 * which of the two events, `close` or `checked`, comes out and with what payload.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import NameGrid from './NameGrid.vue'

const list = [{ id: 7 }, { id: 8 }]

test.each([
  [{ isEdit: false, wholeTile: true }, undefined, undefined],
  [{ isEdit: true }, undefined, undefined],
  [{ isEdit: true, wholeTile: true }, [[{ item: list[1], index: 1 }]], undefined],
  [{ isEdit: false, isChecked: true }, undefined, [[{ id: 8, index: 1 }]]],
])('a tap on a tile with %o', async (mode, close, checked) => {
  const grid = mount(NameGrid, { props: { list, labelOf: () => '黄土', ...mode } })
  await grid.findAll('li')[1].trigger('click')
  expect([grid.emitted('close'), grid.emitted('checked')]).toEqual([close, checked])
})
