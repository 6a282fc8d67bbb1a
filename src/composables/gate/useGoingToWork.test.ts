/*
 * Mounts a bare home page, taps sites on it and judges `goToWork` by what it leaves behind: the
 * route, the stores and the calls that reached the simulated phone. `open` builds the setting for
 * one test and returns the platform's controls next to `go`, which plays a tap. Tests about timing
 * hold back an answer, tap again and then let the answer through. Tests about rights replace the
 * server's answers before the tap, because the tap is what triggers the requests.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { jsbridge } from '@/api/jsbridge'
import type { BuildingProject } from '@/api/endpoints/project'
import RootView from '@/shell/RootView.vue'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { useGoingToWork } from './useGoingToWork'

/** The home of a site administrator, or of a truck driver who acts for sites. */
async function open(role: Role = Role.siteAdmin) {
  const platform = simulate({ role })
  const user = useUserStore()
  await user.GetInfo()
  await user.SetSelectRole(role)

  // The composable needs a component's setup, so it is captured there; `work` has no value until
  // the home page has rendered.
  let work!: ReturnType<typeof useGoingToWork>
  // `gateFamily` ignores case, so this spelling still selects the driver's family.
  const home = role === Role.driver ? '/SiteCarDriver/home' : '/siteAdmin/home'
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: home, name: 'home', component: { setup: () => ((work = useGoingToWork()), () => null) } },
      { path: '/:gate(.*)', name: 'gate', component: { setup: () => () => null } },
    ],
  })
  // Home must be the current route before the mount, because `useGateFamily` reads the path once,
  // during setup.
  await router.push(home)
  mount(RootView, { global: { plugins: [router] } })
  await flushPromises()

  const go = (site: BuildingProject, agrees = true) => work.goToWork(site, async () => agrees)
  return { ...platform, project: useProjectStore(), user, router, work, go }
}

/**
 * `isLimited` parses the boss's settings from a JSON string. Without `not_data` in it, the limit
 * is not asked about.
 */
const boss = (id: number, authority = {}) => ({ id, config: JSON.stringify({ authority }) })
const site = (id: number, more: Partial<BuildingProject> = {}): BuildingProject => ({
  id,
  title: `工地${id}`,
  create_user: boss(id * 10),
  ...more,
})

// Site 1's boss sets `not_data`, so that tap waits for the held answer while site 2 goes straight
// through. Once the answer comes, `isNewest()` is false for the first tap, and neither `takeBoss`
// nor `start` runs for it.
test('the newest tap wins: an answer about another site opens no gate', async () => {
  const { hold, go, user, project, router } = await open()
  const answer = hold('/api/user/getSpecialUser')
  const first = go(site(1, { create_user: boss(10, { not_data: -1 }) }))
  await go(site(2))
  answer()
  await first
  expect(user.working.projectId).toBe(2)
  expect(project.create_user.id).toBe(20)
  expect(router.currentRoute.value.path).toBe('/siteAdmin/scan')
})

test('who declines to work at another site keeps what the boss of his own has set', async () => {
  const { on, go, project, work } = await open()
  const plateConfigList = { plateConfig: 1, plateList: ['粤B'] }
  await go(site(1, { projectConfig: { plateConfigList } }))
  on('/api/user/getSpecialUser', () => ({ status: 0, data: { ids: [4] } }))
  await go(site(2, { create_user: boss(20, { not_data: -1 }) }), false)
  expect(project).toMatchObject({ create_user: { id: 10 }, plateConfigList })
  // The list names this user, so taking over site 2 would have set `TRV_SCAN_PAGE` to true.
  // `opening` has to be cleared too, or another tap on site 2 would be ignored.
  expect([window.TRV_SCAN_PAGE, work.opening.value]).toEqual([false, undefined])
})

// The signed-in administrator has id 4. With `not_data` 0 the list is not consulted, so even a
// named user gets the ordinary scan page.
test.each([
  ['named', -1, [4], '/siteAdmin/scanFullMap'],
  ['not named', -1, ['5'], '/siteAdmin/scan'],
  ['named, but without that limit', 0, [4], '/siteAdmin/scan'],
])('an administrator who is %s sees the right gate', async (_, not_data, ids, path) => {
  const { on, go, router } = await open()
  on('/api/user/getSpecialUser', () => ({ status: 0, data: { ids } }))
  await go(site(1, { create_user: boss(10, { not_data }) }))
  expect(router.currentRoute.value.path).toBe(path)
})

test('without an answer about the limit, the gate opens without figures until the next tap', async () => {
  const { cut, on, go, router } = await open()
  const limited = site(1, { create_user: boss(10, { not_data: '-1' }) })
  // `isLimited` catches the failed request and counts the user as limited. The boss's '-1' is a
  // string here and must match like the number.
  cut('/api/user/getSpecialUser')
  await go(limited)
  expect(router.currentRoute.value.path).toBe('/siteAdmin/scanFullMap')

  on('/api/user/getSpecialUser', () => ({ status: 0, data: { ids: [] } }))
  await router.push({ name: 'home' })
  await go(limited)
  expect(router.currentRoute.value.path).toBe('/siteAdmin/scan')
})

// The lists belong to types 3, 7 and 8, the expected rights to export, image and release. The
// middle right runs the other way round: an empty list turns it on and being named turns it off. A
// null list grants nothing, and the id '4' counts like 4.
test.each([
  [Role.siteAdmin, { 3: [4], 7: [4], 8: ['4'] }, [true, false, true]],
  [Role.siteAdmin, { 3: [], 7: [], 8: [] }, [false, true, false]],
  [Role.siteAdmin, { 3: null, 7: null, 8: null }, [false, false, false]],
  // Drivers only ever learn whether they may export.
  [Role.driver, { 3: [3], 7: [], 8: [3] }, [true, false, false]],
] as const)("role %i takes its rights from the boss's lists %o", async (role, lists, rights) => {
  const { on, go, project } = await open(role)
  const authority = { limitExportData: 1, modifyNeedImg: 1, allowReleaseConfig: 1 }
  on('/api/user/getConfig', () => ({ status: 0, data: { authority } }))
  on('/api/user/getSpecialUser', (query) => {
    const { type } = query as { type: 3 | 7 | 8 }
    return { status: 0, data: { ids: lists[type] } }
  })
  await go(site(1))
  // `goToWork` waits for the navigation but not for the requests about rights, so these need time
  // to finish.
  await flushPromises()
  const { showExportBtn, modifyNeedImg, showReleaseConfig } = project
  expect([showExportBtn, modifyNeedImg, showReleaseConfig]).toEqual(rights)
})

test('the logo comes from the phone while its address is the same, and never from another site', async () => {
  const { go, project, calls, hold, router } = await open(Role.driver)
  const stored = { url: `${window.AppBaseConfig.imgUrl}a.png`, base64: 'stored' }
  jsbridge.saveData({ key: 'logoBase64_1', value: JSON.stringify(stored) })
  await go(site(1, { logo: 'a.png' }))
  await vi.waitFor(() => expect(project.logoBase64).toBe('stored'))
  expect(calls('downloadBase64')).toEqual([])

  // Site 1 now has another logo address, so the stored copy no longer fits and a download starts.
  // It is held until site 2, whose logo is blank, has been chosen.
  const answer = hold('downloadBase64')
  await router.push({ name: 'home' })
  await go(site(1, { logo: 'b.png' }))
  await vi.waitFor(() => expect(calls('downloadBase64')).toHaveLength(1))
  await router.push({ name: 'home' })
  await go(site(2, { logo: ' ' }))
  answer()
  const copy = { key: 'logoBase64_1', value: expect.stringContaining('b.png') }
  // The late download is still saved under site 1's key. Waiting for that first makes the next
  // check meaningful, as the answer has then been dealt with.
  await vi.waitFor(() => expect(calls('saveData').map(({ params }) => params)).toContainEqual(copy))
  expect(project.logoBase64).toBe('')
})

test('the distance of his arrival counts as long as he works at that site, also after a new start', async () => {
  const { go, project } = await open()
  await go(site(1))
  project.MU_set_deviant(30)
  await go(site(1))
  expect(project.deviant).toBe(30)
  // A fresh Pinia has no state in memory, so the 30 must come from what was stored outside it.
  setActivePinia(createPinia())
  expect(useProjectStore().deviant).toBe(30)
  // `go` and `project` still use the stores from before the new start. Site 2 differs from
  // `working.projectId`, which is what resets the distance to 0.
  await go(site(2))
  expect(project.deviant).toBe(0)
})

const camera = { mode: 'exitCamera', IP: '10.0.0.8' } as const

// With `isSocket` 1, `WagonConnect` goes out first and `getConfigServer` follows without waiting
// for its reply; the camera calls come after that reply. Without `equipConfig` the phone gets an
// empty string.
test.each([
  [1, [camera], ['WagonConnect', 'getConfigServer', 'WT_isConnectCamera', 'Scan_Simulation']],
  [0, undefined, ['getConfigServer']],
])('with isSocket %i the native app gets the devices', async (isSocket, equipConfig, names) => {
  const { go, calls } = await open(Role.driver)
  await go(site(1, { projectConfig: { in_out: { isSocket }, equipConfig } }))
  const made = () => calls().filter(({ name }) => names.includes(name))
  await vi.waitFor(() => expect(made().map(({ name }) => name)).toEqual(names))
  const configServers = equipConfig ? JSON.stringify(equipConfig) : ''
  expect(calls('getConfigServer')[0].params).toEqual({ projectID: 1, configServers })
})
