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

enableAutoUnmount(afterEach)

test("a driver whose machine isn't among the first ten keeps the stages of his shift", async () => {
  const sim = simulate({ role: Role.diggerDriver })
  const { machines } = excavatorsOf(sim.world)
  for (let id = 711; id < 721; id++) machines.unshift({ id, number: `C${id}` })
  sim.on('/diggerapi/digger/workList', (query, usual) =>
    (query as { page: number }).page === 1 ? usual() : new Promise(() => {}),
  )
  await useUserStore().GetInfo()
  const store = useDigMachineStore()
  store.MU_SET_WORKING({ id: 88, diggerId: 701 })
  Object.assign(store, { stagingType: true, stagingData: [{ workStartTime: 'a' }] })

  const routes = [{ path: '/', name: 'home', component: DigMachineHomePage }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/')
  const home = mount(RootView, { global: { plugins: [router] } })
  await vi.waitFor(() => expect(home.findAll('article')).toHaveLength(10))
  expect(store.stagingData).toHaveLength(1)
})
