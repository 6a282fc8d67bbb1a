/*
 * Checks the period for which the detail page asks for the truck's route. It begins when the truck
 * left the building site and ends a minute before its unloading was recorded: 08:59 for a record
 * of 09:00.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { usePlaceStore } from '@/store/place'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import XpDetailPage from './XpDetailPage.vue'

enableAutoUnmount(afterEach)

test("a truck's way ends where it has unloaded", async () => {
  const { calls } = simulate({ role: Role.placeAdmin })
  // The order is put into the store before the page is mounted, since the address carries no id.
  usePlaceStore().MU_Place_get_orderDetail({
    muckorder: { id: 1, order_sn: '1', car_plate_number: '粤B12345', finish_time: '2026-05-01 08:00:00' },
    create_time: '2026-05-01 09:00:00',
  })
  const routes = [{ path: '/', component: XpDetailPage }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  mount(XpDetailPage, { global: { plugins: [router] } })
  await flushPromises()
  expect(calls('/api/car/getCarHistoryNew')).toMatchObject([
    { params: { qryBtm: '2026-05-01 08:00:00', qryEtm: '2026-05-01 08:59:00' } },
  ])
})
