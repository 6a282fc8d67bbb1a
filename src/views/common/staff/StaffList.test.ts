/*
 * Checks that the driver counts on the list of a fleet boss follow searches but not filters, even
 * when a filter is sent before the first answer has arrived. The events are emitted straight from
 * the search component, and the counts are read from its paragraph.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import DriverSearch from './DriverSearch.vue'
import { staffKinds } from './kinds'
import StaffList from './StaffList.vue'

const path = '/api/driver/captainDriverList'

test('the drivers are counted whatever the fleet boss filters, and whenever', async () => {
  const { on, hold } = simulate({ role: Role.carBoss })
  // Holds back the answer to the first request until answer() is called; until then the total is a
  // dash.
  const answer = hold(path)
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
  const list = mount(StaffList, {
    props: { kind: staffKinds[Role.carBoss][0], loads: 0 },
    global: { plugins: [router] },
  })
  const search = list.getComponent(DriverSearch)
  const counts = () => search.get('p').text()
  expect(counts()).toContain('合计：-人')

  on(path, () => ({ status: 0, data: [], count: { total: 8, working: 3 } }))
  search.vm.$emit('filter')
  await flushPromises()
  answer()
  await flushPromises()
  expect(counts()).toContain('合计：8人')

  // The same reply, with a total of 1, is ignored after a filter and taken over after a search.
  on(path, () => ({ status: 0, data: [], count: { total: 1, working: 1 } }))
  search.vm.$emit('filter')
  await flushPromises()
  expect(counts()).toContain('合计：8人')
  search.vm.$emit('search')
  await flushPromises()
  expect(counts()).toContain('合计：1人')
})
