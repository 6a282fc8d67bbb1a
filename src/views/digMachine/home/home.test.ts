/*
 * Mounts the home page in the app's shell, with a router in memory and the simulated platform
 * behind it, and checks its cards and its search. Both tests load the user before the page opens,
 * and wait for the cards because the list arrives later.
 */
import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useDigMachineStore } from '@/store/digMachine'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { excavatorsOf } from '../../../../sim/data/excavators'
import { simulate } from '../../../../sim/testPlatform'
import DigMachineHomePage from './DigMachineHomePage.vue'

// Without this a page from one test would stay mounted and could react to the next one's store and
// platform.
enableAutoUnmount(afterEach)

async function openHome() {
  const routes = [{ path: '/', name: 'home', component: DigMachineHomePage }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/')
  return mount(RootView, { global: { plugins: [router] } })
}

test("a driver whose machine isn't among the first ten keeps the stages of his shift", async () => {
  const sim = simulate({ role: Role.diggerDriver })
  const { machines } = excavatorsOf(sim.world)
  // Ten machines, 711 to 720, go in front, which pushes those of the simulated world off the first
  // page.
  for (let id = 711; id < 721; id++) machines.unshift({ id, number: `C${id}` })
  // Later pages never get an answer, so the list stays at ten cards and the page can't learn about
  // machine 701 from it.
  sim.on('/diggerapi/digger/workList', (query, usual) =>
    (query as { page: number }).page === 1 ? usual() : new Promise(() => {}),
  )
  await useUserStore().GetInfo()
  const store = useDigMachineStore()
  // The shift on machine 701 and its one stage must be in the store before the page opens, since
  // the test is about what opening does to them.
  store.MU_SET_WORKING({ id: 88, diggerId: 701 })
  Object.assign(store, { stagingType: true, stagingData: [{ workStartTime: 'a' }] })

  const home = await openHome()
  await vi.waitFor(() => expect(home.findAll('article')).toHaveLength(10))
  expect(store.stagingData).toHaveLength(1)
})

test('a machine is found by its number in small letters', async () => {
  simulate({ role: Role.diggerDriver })
  await useUserStore().GetInfo()
  const home = await openHome()
  await vi.waitFor(() => expect(home.findAll('article').length).toBeGreaterThan(1))
  const box = home.get('input')
  await box.trigger('focus')
  await box.setValue('a01')
  expect(home.findAll('li').map((line) => line.text())).toEqual(['A01'])
  // Key code 13 is Enter, which narrows the cards to the machine found.
  await box.trigger('keypress', { keyCode: 13 })
  expect(home.findAll('article')).toHaveLength(1)
  expect(home.get('article').text()).toContain('A01')
})
