/*
 * Mounts the export page, confirms a period in its calendar and presses the footer button, then
 * looks at the store and the route. A period that is accepted sets `exportingData` and leads to
 * the export records; one that is too long changes neither.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import CalendarBar from '@/components/calendar/bars/CalendarBar.vue'
import { useCommonStore } from '@/store/common'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import ExportDataPage from './ExportDataPage.vue'

enableAutoUnmount(afterEach)

test.each([
  [365, true],
  [366, false],
])('an export whose end lies %i days after its start begins: %s', async (days, begins) => {
  // The server never answers, so that the export stays pending.
  simulate({ role: Role.siteAdmin }).on('/api/count/projectOrderCountList', () => new Promise(() => {}))
  const routes = [{ path: '/:any(.*)', component: {} }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  const page = mount(ExportDataPage, { global: { plugins: [router] } })
  await flushPromises()

  // `Date` carries surplus days over: 1 + 365 in January 2025 is 1 January 2026, the last end
  // accepted, and 1 + 366 is the day after.
  const date = [new Date(2025, 0, 1), new Date(2025, 0, 1 + days)]
  page.findComponent(CalendarBar).vm.$emit('onConfirm', { date })
  await page.get('footer button').trigger('click')
  await flushPromises()
  expect(!!useCommonStore().exportingData).toBe(begins)
  expect(router.currentRoute.value.path).toBe(begins ? '/common/exportRecord' : '/')
})
