/*
 * Checks that the site boss is offered the AI check for an order with a finish time, and no button
 * at all while the truck is still on its site.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import AiButtons from './AiButtons.vue'

test.each([
  ['a truck that has left', '2024-05-01 10:00:00', ['AI检测分析']],
  ['a truck that is still on its site', undefined, []],
])('a check of %s: %s', async (_truck, finish_time, offered) => {
  simulate({ role: Role.siteBoss })
  // The user and the chosen role are in the store before the component mounts, so its first render
  // already has them.
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.siteBoss)
  const order = { id: 1, order_sn: 'SN1', car_plate_number: '粤B12345', finish_time }
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/', component: AiButtons }],
  })
  const buttons = mount(AiButtons, { props: { order }, global: { plugins: [router] } }).findAll('button')
  expect(buttons.map((button) => button.text())).toEqual(offered)
})
