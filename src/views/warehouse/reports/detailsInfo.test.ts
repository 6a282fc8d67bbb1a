/*
 * Mounts the report page for a boss, once with the project list loaded beforehand and once
 * without, and checks that both ways lead to a single request per direction.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { asker } from '@/store/asker'
import { useWareBossStore } from '@/store/wareBoss'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import BosswarehouseDetailsInfoPage from './BosswarehouseDetailsInfoPage.vue'

test.each(['his home', 'a link'])('opened from %s, the page asks for each report once', async (origin) => {
  const { calls } = simulate({ role: Role.wareBoss })
  if (origin === 'his home') await useWareBossStore().AC_Ware_Boss_materialProjectlist(asker())
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
  await router.push('/')
  const page = mount(BosswarehouseDetailsInfoPage, { global: { plugins: [router] } })
  // The material's name shows that a report is drawn; flushing afterwards gives a surplus request
  // time to appear.
  await vi.waitFor(() => expect(page.text()).toContain('石渣'))
  await flushPromises()
  // toMatchObject also compares the length of an array, so a second call would fail the test.
  for (const direction of ['in', 'out'])
    expect(calls(`/api/${direction}Order/getDetailCountByDate`)).toMatchObject([
      { params: { weightType: '' } },
    ])
  page.unmount()
})
