/*
 * Tests that the menu of an order card opens towards the free side of the screen. A tap 100 pixels
 * from the top opens it downwards, one 100 pixels from the bottom upwards.
 */
import { mount } from '@vue/test-utils'
import { Popover } from 'vant'
import { expect, test } from 'vitest'
import type { HailingTask } from '@/api/endpoints/carHailing'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import HailingOrderItem from './HailingOrderItem.vue'
import { siteBossTabs } from './tabs'

test.each([
  [100, 'bottom-end'],
  [innerHeight - 100, 'top-end'],
])('a tap at the height %i opens the menu at %s, where it has room', async (clientY, placement) => {
  simulate({ role: Role.siteBoss })
  // The cast allows a task with nothing but its number.
  const task = { task_sn: 'A' } as HailingTask
  const item = mount(HailingOrderItem, { props: { task, tab: siteBossTabs[0] } })
  await item.get('[aria-label=更多操作]').trigger('click', { clientY })
  expect(item.getComponent(Popover).props()).toMatchObject({ show: true, placement })
})
